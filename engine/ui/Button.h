#pragma once
#include <string>

#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

enum class ButtonShape {
    Wide,   // with text, picture or both
    Round,  // with a picture
    Clear   // paints nothing: makes other things on its element clickable
};
DESCRIBE_ENUM(ButtonShape, Wide, Round, Clear)

/// A button. It sinks while it is pressed, springs back, and shakes sideways when it is tapped but not interactable.
class Button : public Graphic, public IPointerDown, public IPointerUp, public IPointerClick, public IPreferredSize {
public:
    /// Raised by a tap while Accepts() is true.
    SceneEvent<> onClick;

    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float width) const override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void Check(ContentCheck& check) const override;
    /// Does the same as a tap.
    void Click();
    /// How long the last press lasted, in seconds.
    float HeldFor() const { return float(releasedAt - pressedAt); }
    /// True when the button is interactable, and so is everything above it.
    bool Accepts() const;

    // Set in the scene; all may change in play.
    bool interactable = true;
    ButtonShape shape = ButtonShape::Wide;
    std::string kind = "Go";  // decides how it is painted; the WidgetLook defines the names
    std::string text, picture;
    std::string badge;  // a small mark on a round button, such as "!" for news
    FIELDS(interactable, shape, kind, text, picture, badge, onClick)
    METHODS(Click)

protected:
    /// How far it is pressed in now: 0 up to 1 down; slightly below 0 while it springs back.
    float PressedNow() const;

private:
    void Shake(Vec2& move) const;
    double pressedAt = -1e9, releasedAt = -1e9, refusedAt = -1e9;  // real time
    bool isPressed = false;
};

/// A switch with two states.
class Toggle final : public Button {
public:
    Toggle() { shape = ButtonShape::Clear; }
    /// Raised after every change.
    SceneEvent<bool> onChanged;

    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float) const override { return {84, 44}; }
    void OnPointerClick(PointerEvent& event) override;
    void Set(bool on, bool isSilent = false);

    bool isOn = false;
    FIELDS(isOn, onChanged)

private:
    float shown = -1;
};

}  // namespace engine
