#pragma once
#include <string>

#include "engine/input/PointerEvent.h"
#include "engine/scene/SceneEvent.h"
#include "engine/ui/Graphic.h"

namespace engine {

enum class ButtonShape {
    Wide,   // with text, picture or both
    Round,  // with a picture
    Clear   // shows nothing of its own: makes what lies on its element clickable
};
DESCRIBE_ENUM(ButtonShape, Wide, Round, Clear)

/// Something to press. It sinks under the finger, springs back, and shakes its head when it refuses.
class Button : public Graphic, public IPointerDown, public IPointerUp, public IPointerClick, public IPreferredSize {
public:
    /// Raised by a tap that it accepts.
    SceneEvent<> onClick;

    void Paint(Painter& painter, Area area) override;
    Vec2 PreferredSize(float width) const override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void Check(ContentCheck& check) const override;
    /// As if it were tapped.
    void Click();
    /// How long the last finger was down on it, seconds.
    float HeldFor() const { return float(releasedAt - pressedAt); }
    /// Switched on, and nothing above it refuses.
    bool Accepts() const;

    // Set in the scene; all may change in play.
    bool interactable = true;
    ButtonShape shape = ButtonShape::Wide;
    std::string kind = "Go";  // what it means to the player, in the words of the WidgetLook
    std::string text, picture;
    std::string badge;  // a round one's mark: "!" for news
    FIELDS(interactable, shape, kind, text, picture, badge, onClick)
    METHODS(Click)

protected:
    /// 0 up to 1 down, with a little spring.
    float PressedNow() const;

private:
    void Shake(Vec2& move) const;
    double pressedAt = -1e9, releasedAt = -1e9, refusedAt = -1e9;  // real time
    bool isPressed = false;
};

/// A switch with two states, with the look of one.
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
