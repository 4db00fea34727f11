#include "game/SeasonPass/LevelUpFinishMenu.h"

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/SeasonPass/Vavezevi.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"

REGISTER(LevelUpFinishMenu, Menu)
REGISTER(LevelUpRavidoduz, Menu)

// ---- both ----

void LevelUpWindow::Show(Turn turn) {
    _canBeHidden = wasOpened = closing = false;
    Menu::Show(turn);
    SoundManager::Instance()->PlayUiSound(AudioClipID::level_up_appear);
    clip.Stop();
    clip = StartRoutine(Open());
}

Routine LevelUpWindow::Open() {
    ring.Lift(progressUI, progressBarParent, GetEntity().FindDeep("RingPlace"));
    AWAIT(RealSeconds(0.55));
    OnAnimationEvent("LevelUp");
    AWAIT(RealSeconds(0.65));
    OnAnimationEvent("Opened");
}

void LevelUpWindow::Close() {
    if (closing) return;
    closing = true;
    clip.Stop();
    Closing();
    clip = StartRoutine(CloseClip());
}

Routine LevelUpWindow::CloseClip() {
    OnAnimationEvent("Closing");
    AWAIT(RealSeconds(CLOSE_SECONDS));
    Closed();
}

void LevelUpWindow::Closed() {
    ring.Release();
    _canBeHidden = true;
    wasOpened = closing = false;
    UIManager::Instance()->RemoveFromHistory(this);
    UIManager::Instance()->Hide(Ref<View>(this));
    Events<GameEvents>::Invoke(GameEvents::OnMenuClosed, viewID);
}

// ---- the end of the road ----

void LevelUpFinishMenu::Initialize() { OnClick("buttonContinue", &LevelUpFinishMenu::ButtonContinue); }

void LevelUpFinishMenu::OnAnimationEvent(const std::string& evnt) {
    if (evnt == "LevelUp") ring.ShowLevel();
    if (evnt == "Opened") Opened();
}

void LevelUpFinishMenu::Opened() {
    if (wasOpened) return;
    wasOpened = true;
    if (const Ref<Vavezevi> road = Vavezevi::Instance()) road->OpenAllUnboxedGifts();
}

// ---- the park ----

void LevelUpRavidoduz::Initialize() {
    for (const char* button : {"buttonClose", "Close"})
        if (GetEntity().FindDeep(button)) OnClick(button, &LevelUpRavidoduz::Close);
}

void LevelUpRavidoduz::OnAnimationEvent(const std::string& evnt) {
    if (evnt == "Opened") wasOpened = true;
    if (evnt == "Closing") ring.PutBack();
}

void LevelUpRavidoduz::Closing() {
    wasOpened = true;
    uiSoundWindowComponent.DeliveryStartSoundPlay();
}
