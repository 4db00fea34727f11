#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Thumbstick.h"
#include "game/Player/Controllable.h"

/// Turns the two thumbsticks, and the keys beside them, into the axes of a body.
class MobileFPCInput final : public Component {
public:
    /// How strongly the player pushes the sticks in this frame. Features that hold the player in place read here
    /// whether the player wants to leave.
    float movement() const { return movementNow; }
    float rotation() const { return rotationNow; }

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;

    Ref<Controllable> controller;
    Ref<Thumbstick> movementJoystic, lookJoystic;  // found as "Movement" and "Look" when empty
    float lookSens = 1;
    FIELDS(controller, movementJoystic, lookJoystic, lookSens)

private:
    void FindSticks();
    float lookX = 0, lookY = 0;  // follow the look stick softly
    float movementNow = 0, rotationNow = 0;
};

/// Makes an on-screen button press one of the game's named buttons. A finger that slides off and lifts
/// elsewhere lets go without acting.
class UIButton final : public Component,
                       public IPointerDown,
                       public IPointerUp,
                       public IPointerEnter,
                       public IPointerExit {
public:
    void Down();
    void Up();
    METHODS(Down, Up)
    SceneEvent<> onClick;

    void OnPointerDown(PointerEvent&) override { entered = true, Down(); }
    void OnPointerUp(PointerEvent&) override { Up(); }
    void OnPointerEnter(PointerEvent&) override { entered = true; }
    void OnPointerExit(PointerEvent&) override { entered = false; }
    void OnDisabled() override;

    std::string btnName;
    FIELDS(btnName, onClick)

private:
    bool down = false, entered = false;
};
