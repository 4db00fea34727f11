#pragma once
// The park's camera: it circles the player at a fixed distance, as the look stick says.

#include "engine/ui/Thumbstick.h"
#include "game/Actions/GameAction.h"
#include "game/Player/Controllable.h"

class CameraControllerTP final : public Controllable {
public:
    void SetAxis(const std::string& axis, float value) override;
    /// "Touched": whether the stick is held.
    void SetState(const std::string& name, bool state) override;

    /// Puts the camera behind the target at once. `aside`: so many degrees round the target instead, 180 is in front of
    /// its face. `farther`: from now on the camera keeps so many times the usual distance.
    void Reset(float aside = 0, float farther = 1);
    /// Lets the camera glide back to where `Reset` puts it.
    void SetDefaultRotation();
    Ref<Entity> lookTarget() const { return _lookTarget ? _lookTarget : target; }

    float lookX = 0, lookY = 0;  // the last values received

    void OnStart() override;
    void OnLateFrame() override;

    // Set in the scene.
    bool verticalAxis = true, horizontalAxis = true;  // whether the look stick raises and turns it
    Ref<Entity> rotationSpace;                        // entity in whose axes the camera circles; null: the world's
    bool autoReturnLook = true;                       // it swings back when the stick has been let go for a while
    Ref<Entity> target;                               // the player; without one the camera stands still
    // From the target to the camera, in the target's space: gives the distance and the angles to return to.
    Vec3 shift{0, 1, -5};
    Ref<Entity> _lookTarget;  // what the camera looks at and circles; null: the target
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
    Vec3 GetCameraUp() const;

    static constexpr float RETURN_AFTER = 2;  // seconds
    float rotationX = 0, rotationY = 0, rotationX0 = 0, rotationY0 = 0;
    float timesFarther = 1;
    Vec3 targetPos{0};
    float touchTimer = 0;
    bool touched = false;
};

/// Passes the look stick on to the camera, smoothed.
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
};
