#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Element.h"
#include "engine/ui/Thumbstick.h"

/// The first minute: a cat asks the player to look around, then to come along. Nothing else is on the screen meanwhile.
/// Goes with its entity as soon as both are done.
class ControlsTutorial final : public Component {
public:
    /// From the moment on in which the player has looked around.
    static bool IsControlsTutorDone();
    /// Also while the mouse is captured: nobody lets go of it, and no stick is seen at which a paw could point.
    bool RotateIsDown() const;
    bool MoveIsDown() const { return IsHeld(moveJoystick, true); }

    void StartTutorial();
    /// The scene ends: the HUD is everybody's again.
    void StopTutorial();
    METHODS(StartTutorial)
    /// As if it had been played.
    void Skip();

    void OnFrame() override;

    // Set in the scene.
    std::vector<std::string> toHide;  // elements of the HUD, as the UIManager names them
    Ref<Entity> step1Hint, step2Hint;
    std::vector<Ref<Entity>> onAnyJoystickDownHide, onMoveOnlyJoystickDownHide, onMoveOnlyJoystickDownShow;
    std::string analyticsSaveKey = "Send_camera_rotate_show";
    FIELDS(toHide, step1Hint, step2Hint, onAnyJoystickDownHide, onMoveOnlyJoystickDownHide, onMoveOnlyJoystickDownShow,
           analyticsSaveKey)

private:
    static bool IsHeld(const Ref<Thumbstick>& stick, bool keysToo);
    static void Show(const std::vector<Ref<Entity>>& list, bool isOn);
    void ShowHud(bool isOn) const;
    /// The paw goes to and fro where the thumb should.
    void Slide(const Ref<Entity>& hint, Vec2 way) const;
    void LetWalk(bool isAllowed);
    void SticksChanged();
    void CountTurn();
    void CountWay();

    static constexpr float SLIDE = 116;                    // units
    static constexpr float LEAST_TURN = 2, TURN = 60;      // degrees
    static constexpr float LEAST_WAY = 0.01f, WAY = 0.5f;  // metres
    static constexpr double TO_READ = 1.5;                 // seconds
    double hintSeen = 0;
    Ref<Thumbstick> rotateJoystick, moveJoystick;
    Ref<Entity> cam;  // none: it has not begun
    int step = 0;     // 0: look, 1: walk
    Quat prevRot = NO_TURN;
    Vec3 prevPos{0};
    float deltaRot = 0, deltaPos = 0;
    bool sendAnalytics0 = false, sendAnalytics2 = false;  // each is sent once
    bool wasRotateDown = false, wasMoveDown = false;
};
