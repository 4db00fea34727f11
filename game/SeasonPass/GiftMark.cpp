#include "game/SeasonPass/GiftMark.h"

#include <cmath>

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Element.h"
#include "game/Sound/SoundManager.h"
#include "game/Wardrobe/WardrobeManager.h"

REGISTER(Game::Scripts::Davaroz::GiftMark, VavezeviMark)

namespace Game::Scripts::Davaroz {
namespace {

/// Not "Take" or "Open", because the thing in the box still costs an advert.
std::string WaitingText() { return Translations::Get("Road/gift_waits", "What's inside?"); }

}  // namespace

std::string GiftMark::ItemId() const {
    const WardrobeReward* gift = dynamic_cast<const WardrobeReward*>(reward.Get());
    return gift ? gift->Item : "";
}

void GiftMark::Init(int newScore, int newCurrScore, Ref<Reward> newReward) {
    VavezeviMark::Init(newScore, newCurrScore, newReward);
    shown.reset();
}

std::string GiftMark::TitleText() const {
    const WardrobeItem* item = WardrobeManager::Instance()->TryGetWardrobeItem(ItemId());
    const std::string* term = item ? itemLocKeys.Find(item->Type) : nullptr;
    return term ? Translations::Get(*term) : "";
}

/// The language may have changed while the window was closed.
void GiftMark::OnEnabled() {
    if (shown == Content::Waiting) Get<Card>()->label = WaitingText();
}

void GiftMark::UpdateScore(float currentScore, bool isForce) {
    VavezeviMark::UpdateScore(currentScore, isForce);
    if (!NeedsRefresh(currentScore, isForce)) return;
    const Content next = !IsReached(currentScore)           ? Content::Closed
                         : state <= MarkState::CanBeClaimed ? Content::Waiting
                         : state == MarkState::Done         ? Content::Taken
                                                            : Content::Offered;
    if (shown != next) SetContent(next, !shown);
}

void GiftMark::SetContent(Content next, bool isFirst) {
    shown = next;
    const bool isOpen = next == Content::Offered || next == Content::Taken;
    ShowPicture(isOpen ? ItemId() : "gift");
    if (icon) icon->GetEntity().SetLocalRotation(NO_TURN);
    if (rays) rays->SetActive(next == Content::Waiting);
    if (next != Content::Offered) StopOffer();
    switch (next) {
        case Content::Closed: Show(CardState::Locked); break;
        case Content::Waiting:
            Show(CardState::Get, WaitingText());
            if (btnClaim) btnClaim->interactable = true;
            if (!isFirst) SoundManager::Instance()->PlayUiSound(AudioClipID::window_tooltip_open);
            break;
        case Content::Offered:
            SetItemStatus(WardrobeItemStatus::LockedByAd);
            OfferForAd("rew_petpass_gift", "");
            break;
        case Content::Taken:
            SetItemStatus(WardrobeItemStatus::Opened);
            Show(CardState::Done);
            break;
    }
    PlaceButton(next == Content::Waiting);
    if (isOpen && !isFirst && icon) {  // the thing jumps out of its box
        icon->GetEntity().SetLocalScale(Vec3(0.3f));
        Tween::Scale(icon->EntityRef(), Vec3(1), 0.35f).With(Ease::OutBack).OnRealTime();
    }
}

/// The closed box stands under its button, the thing from it above the price: whoever taps "What's inside?" once more
/// must not pay.
void GiftMark::PlaceButton(bool isOnTop) const {
    if (!btnClaim || !icon) return;
    const float height = Get<Element>()->Size().y;
    const Ref<Element> button = btnClaim->Get<Element>(), picture = icon->Get<Element>();
    const float fromEdge = button->Size().y / 2 + 12;
    button->position.y = isOnTop ? -fromEdge : fromEdge - height;
    if (isOnTop) picture->position.y = -height - picture->position.y;
}

void GiftMark::SetItemStatus(WardrobeItemStatus status) const {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    // Never takes away what the player has already.
    if (wardrobe->GetWardrobeItemStatus(ItemId()) != WardrobeItemStatus::Opened)
        wardrobe->SetItemStatus(ItemId(), status);
}

void GiftMark::Claim() {
    if (btnClaim && !btnClaim->interactable) return;
    VavezeviMark::Claim();
    SoundManager::Instance()->PlayUiSound(AudioClipID::gift_open_davaroz);
    if (icon) Tween::PunchScale(icon->EntityRef(), Vec3(0.25f), 0.7f, 4).OnRealTime();
}

/// Lets a closed box wiggle every two seconds.
void GiftMark::OnFrame() {
    if (shown != Content::Waiting || !icon) return;
    constexpr float degrees = 8, swings = 3, swingSeconds = 0.2f, every = 2, turn = 6.2831853f;
    const float passed = float(std::fmod(Time::RealNow(), double(every)));
    const float angle = passed < swings * swingSeconds ? degrees * std::sin(passed / swingSeconds * turn) : 0;
    icon->GetEntity().SetLocalEuler({0, 0, angle});
}

void GiftMark::UpdateVisibility(bool visible) {
    VavezeviMark::UpdateVisibility(visible);
    SetEnabled(visible);
}

}  // namespace Game::Scripts::Davaroz
