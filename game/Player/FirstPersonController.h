#pragma once
// The player's body and view. Activities and wishes may take both over for a while.

#include <functional>
#include <optional>

#include "engine/physics/CharacterBody.h"
#include "game/Actions/GameAction.h"
#include "game/Player/Controllable.h"

class FirstPersonController final : public Controllable {
public:
    void SetAxis(const std::string& axis, float value) override;
    void SetState(const std::string& name, bool state) override;

    /// Takes the body over: it moves softly to the given position, direction, camera height (metres) and camera tilt
    /// (degrees) and stays there. Whatever is absent is freed again. With `colliderState` false the body neither walks
    /// nor falls.
    void LockPosition(std::optional<Vec3> pos, std::optional<Vec3> look, std::optional<float> height,
                      std::optional<float> tilt, bool colliderState);
    /// The same, but the body follows an entity that may move. Null frees it.
    void LockPositionTr(Ref<Entity> posTr, std::optional<Vec3> look, std::optional<float> height,
                        std::optional<float> tilt, bool colliderState);
    /// Turns the view to where `seat` faces, if one is given, and `down` degrees downwards. Ends as soon as the player
    /// looks elsewhere or the body is taken over again.
    void LookAlong(Ref<Entity> seat, float down);
    /// Takes the body over for `time` seconds, or until `stoper` returns true.
    void ControllPlayer(float time, Callback<> onDone, std::optional<Vec3> pos, std::optional<Vec3> look,
                        std::optional<float> height, std::optional<float> tilt, bool colliderState,
                        std::function<bool()> stoper = {});
    void StopControlPlayer();
    /// Grows each time the body is taken over or freed. Remember the number when you take the body over: once it has
    /// changed, other code controls the body.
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
    float lookXLimit = 45;  // degrees, up and down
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
    /// Sets all axes and states of the body to rest. Call it when you stop steering the body.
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
    std::optional<float> lookedAt;         // degrees downwards that the view turns to, until the player looks elsewhere
    Ref<Entity> lookedAlong;               // the same sideways: the view turns to where this faces
    static constexpr float REACH = 0.8f;   // metres to a pet in front of the player
    static constexpr float STILL = 0.01f;  // weaker look axes are ignored: they fade out slowly after a push
};
