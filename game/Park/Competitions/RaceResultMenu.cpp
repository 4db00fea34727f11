#include "game/Park/Competitions/RaceResultMenu.h"

#include "engine/ui/Arrival.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Effects/FlyingCoins.h"
#include "game/Saving/Saved.h"
#include "game/Scenes/Joystics.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/WindowKeys.h"

REGISTER(RaceResultLine)
REGISTER(RaceResultMenu)
REGISTER(CurrencyReward)

// ---- one line ----

template <class T> Ref<T> RaceResultLine::Part(const char* name) const {
    const Ref<Entity> part = GetEntity().FindDeep(name);
    return part ? part->Get<T>() : nullptr;
}

void RaceResultLine::Set(int place, const std::string& name, int reward, bool player) {
    constexpr int MEDALS = 3;
    const auto write = [&](const char* label, const std::string& text) {
        if (const Ref<Label> found = Part<Label>(label)) found->text = text;
    };
    const auto paint = [&](const char* part, Color color) {
        if (const Ref<Image> found = Part<Image>(part)) found->color = color;
    };
    const auto show = [&](const char* part, bool on) {
        if (const Ref<Entity> found = GetEntity().FindDeep(part)) found->SetActive(on);
    };
    write("lblName", name);
    write("lblPlace", std::to_string(place + 1));
    write("lblReward", std::to_string(reward));
    paint("background", player ? playerBGColor : normalBGColor);
    paint("outline", player ? playerOutlineColor : normalOutlineColor);
    paint("leftSide", player ? playerOutlineColor : normalLeftColor);
    paint("rightSide", player ? playerRewColor : normalRewColor);
    show("medal", place < MEDALS);
    show("circle", place >= MEDALS);
    show("lblPlace", place >= MEDALS);
}

// ---- the window ----

static Saved<int> WaitingPrize() { return {"CompetitionPrizeWaiting"}; }

void RaceResultMenu::GiveWaitingPrize() {
    const int prize = WaitingPrize().Get();
    if (prize <= 0) return;
    WaitingPrize().Set(0);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Coin, float(prize));
}

void RaceResultMenu::OnCreated() {
    adButton = AdButton::On(*this, "adButton", placement);
    if (adButton) adButton->OnClick().Add(this, &RaceResultMenu::ClaimAd);
    const Ref<Entity> claim = GetEntity().FindDeep("btnClaim");
    if (const Ref<Button> button = claim ? claim->Get<Button>() : nullptr)
        button->onClick.Add(this, &RaceResultMenu::ClaimNormal);
}

void RaceResultMenu::Show() {
    if (IsShown()) return;
    GetEntity().SetActive(true);
    SoundManager::Instance()->PlayUiSound(AudioClipID::window_opened);
}

// This window is not one of `UIManager`'s, so it has to hear the keys and lock the controls itself. It does the latter
// in every frame, because another window that closes above it unlocks them.

void RaceResultMenu::OnEnabled() {
    if (playEmoji) playEmoji->AddForbidder(this);
}

void RaceResultMenu::OnFrame() {
    if (const Ref<Joystics> sticks = Joystics::Instance()) sticks->SetLock(true);
}

void RaceResultMenu::OnLateFrame() { WindowKeys::Answer(GetEntity()); }

void RaceResultMenu::OnDisabled() {
    if (playEmoji) playEmoji->RemoveForbidder(this);
    if (Application::Quitting()) return;
    if (const Ref<Joystics> sticks = Joystics::Instance()) sticks->SetLock(false);
}

void RaceResultMenu::SetResults(int place, const std::string& name, bool player) {
    if (place < 0 || place >= int(lines.size())) return;
    const int r = rewardTable[size_t(place)]->val;
    lines[size_t(place)]->Set(place, name, r, player);
    if (!player) return;
    reward = r;
    WaitingPrize().Set(r);
    const auto write = [&](const char* label, int amount) {
        const Ref<Entity> found = GetEntity().FindDeep(label);
        if (const Ref<Label> text = found ? found->Get<Label>() : nullptr) text->text = std::to_string(amount);
    };
    write("lblNormalReward", r);
    write("lblAdReward", adMultiplier->val * r);
}

/// Pays only while the window is open: an advert may end after the player has taken the plain reward.
void RaceResultMenu::Claim(int r) {
    if (!IsShown()) return;
    WaitingPrize().Set(0);
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Coin, float(r));
    FlyingCoinsManager::Instance()->FlyCoins();
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    Close();
}

void RaceResultMenu::Close() {
    GetEntity().SetActive(false);
    onClose();
}

void CurrencyReward::Claim() { CurrencyManager::Instance()->AddCurrencyValue(type, float(amount->val)); }
