#pragma once
// Moves the player's body in the park. The stick's directions are those of the camera.

#include "engine/audio/AudioClip.h"
#include "engine/physics/CharacterBody.h"
#include "game/Actions/GameAction.h"
#include "game/Player/Controllable.h"

class ThirdPersonController final : public Controllable {
public:
    enum class Mode {
        First,   // the horizontal axis turns the body
        Second,  // the body turns to where it goes
        Third,   // the look axis turns the body
    };

    void SetAxis(const std::string& axis, float value) override;
    void SetState(const std::string& name, bool state) override;

    bool canMove() const { return !movement || movement->IsActionAllowed(); }
    bool IsGrounded() const { return characterController && characterController->IsGrounded(); }
    /// Raised at each take-off, when the body already has its upward speed.
    Event<> OnJump;

    // The last values received.
    float horizontalAxis = 0, verticalAxis = 0, lookX = 0, lookY = 0;
    bool jump = false, isRunning = false;

    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Mode mode = Mode::First;
    Ref<Entity> space;  // the axes follow this entity's forward and right; null: the world's
    float walkingSpeed = 7.5f, runningSpeed = 11.5f;  // metres a second
    float jumpSpeed = 8, gravity = 20;                // `Hopping` raises the first from jump to jump
    float lookSpeed = 2;                              // degrees a frame
    Ref<AudioClip> jumpSound;
    std::string horizontalAxisName = "Horizontal", verticalAxisName = "Vertical", lookXAxisName = "Mouse X",
                lookYAxisName = "Mouse Y";
    std::string jumpStateName = "Jump", runStateName = "Run";
    bool hideCursor = false;
    Ref<GameAction> movement, rotation;
    FIELDS(mode, space, walkingSpeed, runningSpeed, jumpSpeed, gravity, lookSpeed, jumpSound, horizontalAxisName,
           verticalAxisName, lookXAxisName, lookYAxisName, jumpStateName, runStateName, hideCursor, movement, rotation)

private:
    void Walk();
    void Turn();

    Ref<CharacterBody> characterController;
    Vec3 moveDirection{0};  // metres a second
};
DESCRIBE_ENUM(ThirdPersonController::Mode, First, Second, Third)
