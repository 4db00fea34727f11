#pragma once
#include <string>

#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A stick on the screen. The finger on it may wander off; it follows until the finger lifts. Mouse, game pad and
/// scripts move it too, through Input::Stick with its name.
class Thumbstick final : public Graphic, public IPointerDown, public IPointerUp, public IDrag {
public:
    /// -1 to 1 per axis, x to the right, y up; zero at rest.
    Vec2 Direction() const;
    /// How far the view follows a stick's direction in this frame, 0 to 1: softly for a thumb, at once for a mouse.
    static float FollowedShare();
    /// A finger is on it.
    bool IsPressed() const { return isPressed; }
    /// Lets go, as if the finger had been lifted.
    void Release();

    /// The finger has been lifted.
    SceneEvent<> onPointerUp;

    void Paint(Painter& painter, Area area) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { Follow(event); }
    void OnPointerUp(PointerEvent& event) override;
    void OnDisabled() override { Release(); }

    // Set in the scene.
    std::string stick = "Movement";
    std::string sign;  // on the knob
    FIELDS(stick, sign, onPointerUp)

    static constexpr float TRAVEL = 58;  // units from rest to the full way

private:
    void Follow(const PointerEvent& event);
    Vec2 finger{0};
    int pointer = -1;
    bool isPressed = false;
};

}  // namespace engine
