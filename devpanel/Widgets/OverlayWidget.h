#pragma once
#include <atomic>

#include "devpanel/Widgets/Widget.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Element.h"
#include "engine/ui/Image.h"

namespace Probeway::DevPanel {

/// A widget over the game, which is also shown while the panel is closed. Its place is that of its middle, relative to
/// the middle of the screen, with y upwards, in units of a screen that is 2160 high. It lets taps through unless it can
/// be dragged.
class OverlayWidget : public Widget, public IDrag {
public:
    struct SerializableVector3 {
        float x = 0, y = 0, z = 0;
        FIELDS(x, y, z)
    };
    /// Raised with its new place.
    Event<Vec3> OnWidgetDrag;

    /// `index` is its index among the panel's overlay widgets.
    virtual void Initialize(int index);
    using Widget::Initialize;
    void SetDragStatus(bool value);
    bool IsDrag() const { return isDrag; }
    void SetSize(float sizeFactor);
    void SetScale(float scaleFactor);

    Vec2 Position() const { return position; }
    void SetPosition(Vec2 place);
    Vec2 Size() const { return defaultSize * size * scale; }
    /// Size of the screen in these units.
    static Vec2 ScreenUnits();
    /// Pixels per unit.
    static float UnitPixels();
    /// Where it is drawn, in pixels from the upper left corner. Always inside the screen.
    Place ScreenPlace() const;

    void OnDrag(PointerEvent& event) override;
    void OnTick() override { FollowScreen(); }

protected:
    Vec2 defaultSize{640, 100};

private:
    /// Moves the element that receives touches to where the widget is drawn.
    void FollowScreen();

    Ref<Element> element;
    Ref<Image> handleImage;
    Vec2 position{0};
    float size = 1, scale = 1;
    bool isDrag = false;
};

/// A red dot that appears when an error is logged, and disappears when the panel is opened.
class ExceptionNotificationWidget final : public OverlayWidget {
public:
    ~ExceptionNotificationWidget() override;
    void Initialize(int index) override;
    using OverlayWidget::Initialize;
    bool IsIndicatorShown() const { return *indicator; }
    Node Shown() const override { return IsIndicatorShown() ? "on" : "off"; }

private:
    void OnMenuStateChanged(bool isOpen) {
        if (isOpen) *indicator = false;
    }
    // Atomic, because any thread may log.
    std::shared_ptr<std::atomic<bool>> indicator = std::make_shared<std::atomic<bool>>(false);
    int reader = 0;
};

}  // namespace Probeway::DevPanel
