#pragma once
// The park's camera: it goes round the player at a fixed distance, turned by the look stick. When that is let go
// and the player stands, it swings back; not when the mouse has turned it.

#include "engine/ui/Thumbstick.h"
#include "game/Actions/GameAction.h"
#include "game/Player/Controllable.h"

class CameraControllerTP final : public Controllable {
public:
    void SetAxis(const std::string& axis, float value) override;
    /// "Touched": whether the stick is held.
    void SetState(const std::string& name, bool state) override;

    /// To its place behind the target as that stands now, at once; or so many degrees round it, 180 before its face.
    /// `farther`: how many times as far away as usual it stays from now on.
    void Reset(float aside = 0, float farther = 1);
    /// Lets it glide back there.
    void SetDefaultRotation();
    Ref<Entity> lookTarget() const { return _lookTarget ? _lookTarget : target; }

    float lookX = 0, lookY = 0;  // the last values received

    void OnStart() override;
    void OnLateFrame() override;

    // Set in the scene.
    bool verticalAxis = true, horizontalAxis = true;  // whether the look stick raises and turns it
    Ref<Entity> rotationSpace;                        // whose axes carry the orbit; none: the world's
    bool autoReturnLook = true;
    Ref<Entity> target;       // the player; without one it stands still
    Vec3 shift{0, 1, -5};     // from the target, in its own space: the distance, and the angles to which it returns
    Ref<Entity> _lookTarget;  // what it looks at and goes round; none: the target
    std::string lookXAxisName = "Mouse X", lookYAxisName = "Mouse Y";
    Vec2 lookXLimits{-65, 10};  // degrees above the target: lowest, highest
    float rotationSpeed = 1;    // degrees a frame
    Ref<GameAction> rotation;
    FIELDS(verticalAxis, horizontalAxis, rotationSpace, autoReturnLook, target, shift, _lookTarget, lookXAxisName,
           lookYAxisName, lookXLimits, rotationSpeed, rotation)

private:
    void CalcBasePosition(float aside);
    void Turn();
    void CalcTargetPos();
    bool IsTargetSteered() const;
    Vec3 GetCameraUp() const;

    static constexpr float RETURN_AFTER = 2;  // seconds
    float rotationX = 0, rotationY = 0, rotationX0 = 0, rotationY0 = 0;
    float timesFarther = 1;
    Vec3 targetPos{0};
    float touchTimer = 0;
    bool touched = false;
};

/// Hands the look stick to the camera, softened.
class CameraControllerTPInput final : public Component {
public:
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<CameraControllerTP> cameraController;
    Ref<Thumbstick> lookJoystic;  // found as "Look" when empty
    std::string lookXAxisName = "Mouse X", lookYAxisName = "Mouse Y", touchedStateName = "Touched";
    float lookSens = 1;
    FIELDS(cameraController, lookJoystic, lookXAxisName, lookYAxisName, touchedStateName, lookSens)
    void Check(ContentCheck& check) const override { check.Needs(cameraController, "cameraController"); }

private:
    void Tell(bool isTouched);
    float lookX = 0, lookY = 0;
    bool hasMouse = false;
};
