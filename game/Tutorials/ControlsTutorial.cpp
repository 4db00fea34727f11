#include "game/Tutorials/ControlsTutorial.h"

#include "engine/input/Input.h"
#include "engine/tween/Tween.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Player/FirstPersonController.h"
#include "game/Saving/SaveHolder.h"
#include "game/Sound/SoundManager.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(ControlsTutorial)

namespace {

void Tell(const char* what) {
    using namespace Corvale::Master;
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "tutorial_controls", what);
}

}  // namespace

bool ControlsTutorial::IsControlsTutorDone() {
    return SaveHolder::SaveService()->GetInt(StringConstants::FIRST_TUTORIAL_KEY, 0) == 1;
}

bool ControlsTutorial::IsHeld(const Ref<Thumbstick>& stick, bool keysToo) {
    if (stick && (stick->IsPressed() || stick->Direction() != Vec2(0))) return true;
    using Body = FirstPersonController;
    return keysToo && (Input::Axis(Body::horizontalAxisName) != 0 || Input::Axis(Body::verticalAxisName) != 0);
}

bool ControlsTutorial::RotateIsDown() const { return Input::IsMouseCaptured() || IsHeld(rotateJoystick, false); }

void ControlsTutorial::Show(const std::vector<Ref<Entity>>& list, bool isOn) {
    for (const Ref<Entity>& one : list)
        if (one) one->SetActive(isOn);
}
void ControlsTutorial::ShowHud(bool isOn) const {
    for (const std::string& name : toHide) UIManager::Instance()->SetButtonState(name, isOn);
}

/// Shows the stick for walking, and allows walking. That must be forbidden, too, because keys work without the stick.
void ControlsTutorial::LetWalk(bool isAllowed) {
    if (moveJoystick) moveJoystick->GetEntity().SetActive(isAllowed);
    if (const Ref<GameActionsManager> actions = GameActionsManager::Present())
        GameAction::Forbid({actions->playerMovement}, this, !isAllowed);
}

// ---- start and end ----

void ControlsTutorial::StartTutorial() {
    if (IsControlsTutorDone()) return Destroy(EntityRef());
    rotateJoystick = SceneObject::Find<Thumbstick>("Look");
    moveJoystick = SceneObject::Find<Thumbstick>("Movement");
    Show(onAnyJoystickDownHide, true);
    Show(onMoveOnlyJoystickDownShow, false);
    LetWalk(false);
    sendAnalytics0 = SaveHolder::SaveService()->HasKey(analyticsSaveKey);
    ShowHud(false);
    step = 0;
    step1Hint->SetActive(true);
    Slide(step1Hint, {SLIDE, 0});
    SoundManager::Instance()->PlayUiSound(AudioClipID::capybara_calling_cute);
    cam = SceneObject::Find<Entity>("PlayerCamera");
    if (!cam) return;
    prevRot = cam->Rotation();
    prevPos = cam->Parent()->Position();
}

void ControlsTutorial::StopTutorial() {
    ShowHud(true);
    LetWalk(true);
    for (const Ref<Entity>& hint : {step1Hint, step2Hint})
        if (hint) hint->SetActive(false);
}

void ControlsTutorial::Skip() {
    SaveHolder::SaveService()->SetInt(StringConstants::FIRST_TUTORIAL_KEY, 1);
    if (cam) StopTutorial();
    cam = nullptr;
    Destroy(EntityRef());
}

void ControlsTutorial::Slide(const Ref<Entity>& hint, Vec2 way) const {
    const Ref<Entity> paw = hint->FindChild("Paw");
    const Ref<Element> element = paw ? paw->Get<Element>() : nullptr;
    if (!element) return;
    element->position -= way / 2.0f;
    Tween::To(element, &Element::position, element->position + way, 0.9f)
        .With(Ease::InOutSine)
        .OnRealTime()
        .Repeat(-1, true);
}

// ---- every frame ----

void ControlsTutorial::OnFrame() {
    if (!cam) return;
    SticksChanged();
    if (step == 0) CountTurn();
    if (step == 1) CountWay();
}

void ControlsTutorial::SticksChanged() {
    const bool isRotateDown = RotateIsDown(), isMoveDown = MoveIsDown();
    if (isRotateDown == wasRotateDown && isMoveDown == wasMoveDown) return;
    Show(onAnyJoystickDownHide, !isRotateDown && !isMoveDown);
    if (isMoveDown != wasMoveDown) {
        Show(onMoveOnlyJoystickDownHide, !isMoveDown);
        Show(onMoveOnlyJoystickDownShow, isMoveDown);
    }
    wasRotateDown = isRotateDown;
    wasMoveDown = isMoveDown;
}

void ControlsTutorial::CountTurn() {
    if (const float turned = DegreesBetween(cam->Rotation(), prevRot); turned > LEAST_TURN) {
        deltaRot += turned;
        prevRot = cam->Rotation();
    }
    const auto saves = SaveHolder::SaveService();
    if (!std::exchange(sendAnalytics0, true)) {
        Tell("camera_rotate_show");
        saves->SetInt(analyticsSaveKey, 1);
    }
    if (deltaRot <= TURN) return;
    step1Hint->SetActive(false);
    Tell("camera_rotate_complete");
    step2Hint->SetActive(true);
    Slide(step2Hint, {0, SLIDE});
    step = 1;
    saves->SetInt(StringConstants::FIRST_TUTORIAL_KEY, 1);
    LetWalk(true);
    hintSeen = Time::RealNow() + TO_READ;
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    SoundManager::Instance()->PlayUiSound(AudioClipID::capybara_calling_cute);
}

void ControlsTutorial::CountWay() {
    const Vec3 place = cam->Parent()->Position();
    if (const float gone = glm::distance(place, prevPos); gone > LEAST_WAY) {
        deltaPos += gone;
        prevPos = place;
    }
    if (!std::exchange(sendAnalytics2, true)) Tell("joystick_move_show");
    // The hint stays long enough to be read, even if the player is walking already.
    if (deltaPos <= WAY || Time::RealNow() < hintSeen) return;
    step2Hint->SetActive(false);
    Tell("joystick_move_complete");
    SoundManager::Instance()->PlayUiSound(AudioClipID::points_collect);
    ShowHud(true);
    Show(onMoveOnlyJoystickDownShow, true);
    cam = nullptr;
    Destroy(EntityRef());
}
