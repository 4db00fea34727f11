#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Element.h"
#include "engine/ui/Thumbstick.h"

/// The first minute of the game: a cat asks the player to look around and then to walk. The rest of the HUD is hidden
/// during that time. At the end this component destroys its entity.
class ControlsTutorial final : public Component {
public:
    /// True from the moment in which the player has looked around.
    static bool IsControlsTutorDone();
    /// Whether the player is turning the view. Always true while the mouse is captured, because there is no stick on
    /// the screen then.
    bool RotateIsDown() const;
    bool MoveIsDown() const { return IsHeld(moveJoystick, true); }

    void StartTutorial();
    /// Called when the scene ends. Shows the HUD again.
    void StopTutorial();
    METHODS(StartTutorial)
    /// Ends the tutorial as if the player had done it.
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
    /// Moves the paw to and fro, as the player's thumb should move.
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
    Ref<Entity> cam;  // null before the tutorial has begun
    int step = 0;     // 0: look, 1: walk
    Quat prevRot = NO_TURN;
    Vec3 prevPos{0};
    float deltaRot = 0, deltaPos = 0;
    bool sendAnalytics0 = false, sendAnalytics2 = false;  // each is sent once
    bool wasRotateDown = false, wasMoveDown = false;
};
