#include "game/SeasonPass/KeyMark.h"

#include "engine/platform/Translations.h"
#include "game/SeasonPass/LevelUpFinishMenu.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"

REGISTER(Game::Scripts::Davaroz::KeyMark, VavezeviMark)
REGISTER(Game::Scripts::Davaroz::FinishMark, VavezeviMark)

namespace Game::Scripts::Davaroz {

// ---- a room ----

void KeyMark::Init(int newScore, int newCurrScore, Ref<Reward> newReward) {
    isOpen = newScore <= newCurrScore;
    wasUpdated = false;
    VavezeviMark::Init(newScore, newCurrScore, newReward);
    if (Key()) ShowPicture(Key()->icon);
    Show(isOpen ? CardState::Done : CardState::Locked);
}

void KeyMark::OnTranslate() {
    VavezeviMark::OnTranslate();
    if (lblHint && Key()) lblHint->text = Translations::Get(isOpen ? Key()->reachedKey : Key()->notReachedKey);
}

std::string KeyMark::TitleText() const { return Key() ? Translations::Get(Key()->roomKey) : ""; }

void KeyMark::UpdateScore(float currentScore, bool isForce) {
    VavezeviMark::UpdateScore(currentScore, isForce);
    if (!wasUpdated && IsReached(currentScore)) Reached();
    wasUpdated = true;
}

void KeyMark::Reached() {
    isOpen = true;
    Show(CardState::Done);
    OnTranslate();
}

void KeyMark::Claim() {
    SoundManager::Instance()->PlayUiSound(AudioClipID::gift_open_davaroz);
    InvokeClaimPressed();
}

void KeyMark::ApplyState(MarkState newState, bool init) {
    VavezeviMark::ApplyState(newState, init);
    if (newState != MarkState::Reached) return;
    Reached();
    Claim();
}

// ---- the end ----

std::string FinishMark::TitleText() const { return Translations::Get("VavezeviMenu/finishMark", "You did it!"); }

void FinishMark::UpdateScore(float currentScore, bool isForce) {
    VavezeviMark::UpdateScore(currentScore, isForce);
    if (NeedsRefresh(currentScore, isForce)) Show(IsReached(currentScore) ? CardState::Done : CardState::Locked);
}

void FinishMark::ApplyState(MarkState newState, bool init) {
    VavezeviMark::ApplyState(newState, init);
    if (newState != MarkState::Reached) return;
    const Ref<UIManager> views = UIManager::Instance();
    views->Show<Menu>(false, "VavezeviEndless");
    views->ShowOverlay<LevelUpFinishMenu>();  // under it, so that the player sees the endless road afterwards
}

}  // namespace Game::Scripts::Davaroz
