#pragma once
// The player's body and look. Activities and wishes may take it over for a while.

#include <functional>
#include <optional>

#include "engine/physics/CharacterBody.h"
#include "game/Actions/GameAction.h"
#include "game/Player/Controllable.h"

class FirstPersonController final : public Controllable {
public:
    void SetAxis(const std::string& axis, float value) override;
    void SetState(const std::string& name, bool state) override;

    /// Draws the body to all that is given and lets the rest go. The camera's height returns to its
    /// own without one. Without its collider the body neither walks nor falls.
    void LockPosition(std::optional<Vec3> pos, std::optional<Vec3> look, std::optional<float> height,
                      std::optional<float> tilt, bool colliderState);
    /// The same to a thing that may move; null lets go of it.
    void LockPositionTr(Ref<Entity> posTr, std::optional<Vec3> look, std::optional<float> height,
                        std::optional<float> tilt, bool colliderState);
    /// Turns the eyes along a seat, when there is one, and `down` degrees, until the player looks elsewhere or is
    /// seated anew.
    void LookAlong(Ref<Entity> seat, float down);
    /// Takes the body over for `time` seconds, or until `stoper` says so.
    void ControllPlayer(float time, Callback<> onDone, std::optional<Vec3> pos, std::optional<Vec3> look,
                        std::optional<float> height, std::optional<float> tilt, bool colliderState,
                        std::function<bool()> stoper = {});
    void StopControlPlayer();
    /// Goes up whenever somebody takes the body over or lets it go: whoever had it before sees that others lead it now.
    int LocksMade() const { return locksMade; }
    bool canMove() const { return !movement || movement->IsActionAllowed(); }

    // The last values received.
    float horizontalAxis = 0, verticalAxis = 0, lookX = 0, lookY = 0;
    bool jump = false, isRunning = false;

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    float walkingSpeed = 7.5f, runningSpeed = 11.5f;  // metres a second
    float jumpSpeed = 8, gravity = 20;
    Ref<Entity> cameraPivot;
    float lookSpeed = 2;    // degrees a frame
    float lookXLimit = 45;  // up and down
    bool hideCursor = false;
    Ref<GameAction> movement, rotation;
    FIELDS(walkingSpeed, runningSpeed, jumpSpeed, gravity, cameraPivot, lookSpeed, lookXLimit, hideCursor, movement,
           rotation)
    void Check(ContentCheck& check) const override { check.Needs(cameraPivot, "cameraPivot"); }

    static constexpr const char* horizontalAxisName = "Horizontal";
    static constexpr const char* verticalAxisName = "Vertical";
    static constexpr const char* lookXAxisName = "Mouse X";
    static constexpr const char* lookYAxisName = "Mouse Y";
    static constexpr const char* jumpStateName = "Jump";
    static constexpr const char* runStateName = "Run";
    /// Pushes and presses nothing any more: for whoever stops steering a body.
    static void LetGo(Controllable& body);

private:
    void Walk();
    void Look();
    void ApproachLocks();
    Routine Control(float time, Callback<> onDone, std::shared_ptr<std::function<bool()>> stoper);

    Ref<CharacterBody> characterController;
    Vec3 moveDirection{0};
    float rotationX = 0, pivotHeight = 0;
    bool isControlled = false;  // by ControllPlayer
    int locksMade = 0;
    std::optional<Vec3> lockedPos, lockedHeight;
    Ref<Entity> lockedPosTr;
    std::optional<Quat> lockedLook, lockedTilt;
    std::optional<float> lookedAt;         // degrees down, until the player looks elsewhere
    Ref<Entity> lookedAlong;               // the same to the sides
    static constexpr float REACH = 0.8f;   // metres to the pet that was held
    static constexpr float STILL = 0.01f;  // of the look axes: an earlier push dies away softly
};
