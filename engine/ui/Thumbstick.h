#pragma once
#include <string>

#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

/// A stick on the screen. It follows the finger until that is lifted, also outside of the element. It also shows how
/// mouse, game pad and scripts push Input::Stick of the same name.
class Thumbstick final : public Graphic, public IPointerDown, public IPointerUp, public IDrag {
public:
    /// -1 to 1 per axis, x to the right, y up; zero at rest.
    Vec2 Direction() const;
    /// The share of a stick's push that the view follows in this frame, 0 to 1. It is smoothed for a thumb, and 1 for a
    /// mouse.
    static float FollowedShare();
    /// How long this frame is compared with one at 60 frames a second. A push turns the view as far in a second on
    /// every screen; a mouse tells itself how far it has moved since the last frame, so this is 1 for it.
    static float Pace();
    /// A finger is on it.
    bool IsPressed() const { return isPressed; }
    /// Only under a finger while the mouse is captured, because the player then walks with keys.
    bool IsSeen() const override;
    bool IsRound() const override { return true; }
    /// Lets go, as if the finger had been lifted.
    void Release();

    /// Raised when the finger is lifted.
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

    static constexpr float TRAVEL = 58;  // units from the middle to a full push

private:
    void Follow(const PointerEvent& event);
    Vec2 finger{0};
    int pointer = -1;
    bool isPressed = false;
};

}  // namespace engine
