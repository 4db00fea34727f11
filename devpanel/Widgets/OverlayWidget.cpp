/*
 * Places widgets that float over the game and lets them be dragged. The position is kept in units
 * from the middle of the screen with y upwards; ScreenPlace turns it into pixels inside the
 * screen, and FollowScreen passes the result to the element. Every setter ends in FollowScreen.
 * The exception notification adds a log reader that switches its indicator on.
 */
#include "devpanel/Widgets/OverlayWidget.h"

#include <algorithm>
#include <cctype>

#include "devpanel/DevMenu.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::OverlayWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::ExceptionNotificationWidget, Probeway::DevPanel::OverlayWidget)

void OverlayWidget::Initialize(int index) {
    indexInSection = index;
    ApplyDefaultColors();
    element = GetEntity().Add<Element>();
    handleImage = GetEntity().Add<Image>();
    handleImage->color = Color(0, 0, 0, 0);
    // Comes last, because it uses both the handle image and the element.
    SetDragStatus(false);
}

void OverlayWidget::SetDragStatus(bool value) {
    isDrag = value;
    handleImage->SetEnabled(value);
    FollowScreen();
}

void OverlayWidget::SetSize(float sizeFactor) { size = sizeFactor, FollowScreen(); }
void OverlayWidget::SetScale(float scaleFactor) { scale = scaleFactor, FollowScreen(); }
void OverlayWidget::SetPosition(Vec2 place) { position = place, FollowScreen(); }

float OverlayWidget::UnitPixels() { return Interface::Unit() / 3; }
Vec2 OverlayWidget::ScreenUnits() { return ScreenSize::Get() / UnitPixels(); }

Widget::Place OverlayWidget::ScreenPlace() const {
    const Vec2 screen = ScreenSize::Get(), extent = Size() * UnitPixels();
    const Vec2 low = screen / 2.0f + Vec2(position.x, -position.y) * UnitPixels() - extent / 2.0f;
    // Moves the widget inside the screen without changing the stored position. With a screen 1920
    // wide and a widget 500 wide, a low edge of 1710 becomes 1420. A widget larger than the screen
    // starts at 0, because the lower limit is applied last.
    const Vec2 seen = glm::max(glm::min(low, screen - extent), Vec2(0));
    return {seen, seen + extent};
}

void OverlayWidget::FollowScreen() {
    // Size, scale and position may be set before Initialize; they are then only stored.
    if (!element) return;
    const Place seen = ScreenPlace();
    const Vec2 middle = (seen.low + seen.high) / 2.0f - ScreenSize::Get() / 2.0f;
    // An element unit is three position units, so 300 becomes 100 here. The sign of y turns back
    // to upwards.
    element->position = Vec2(middle.x, -middle.y) / Interface::Unit();
    element->size = (seen.high - seen.low) / Interface::Unit();
    element->Place();
}

void OverlayWidget::OnDrag(PointerEvent& event) {
    if (!isDrag) return;
    // Starts from where the widget is drawn, because the saved place may be outside of a smaller screen.
    const Place seen = ScreenPlace();
    const Vec2 middle = ((seen.low + seen.high) / 2.0f - ScreenSize::Get() / 2.0f) / UnitPixels();
    // Each step starts inside the screen, so after a pull past the edge the widget follows at once
    // when the finger turns back.
    SetPosition(Vec2(middle.x, -middle.y) + event.delta / UnitPixels());
    OnWidgetDrag.Raise(Vec3(position, 0));
}

// ---- faults ----

void ExceptionNotificationWidget::Initialize(int index) {
    defaultSize = Vec2(60);
    OverlayWidget::Initialize(index);
    // Captures the indicator alone and not the widget.
    reader = Log::AddReader([shown = indicator](LogLevel, const std::string& line) {
        constexpr std::string_view word = "exception";
        // The cast is needed because tolower is undefined for negative characters, as in UTF-8
        // text.
        const auto isSame = [](char a, char b) { return std::tolower(static_cast<unsigned char>(a)) == b; };
        // Matches "[Fault]" only at the start, but the word anywhere and in any case, as in
        // "NullReferenceException".
        const bool isException = line.starts_with("[Fault]") ||
                                 std::search(line.begin(), line.end(), word.begin(), word.end(), isSame) != line.end();
        if (isException) *shown = true;
    });
    DevMenu::OnStateChanged.Add(this, &ExceptionNotificationWidget::OnMenuStateChanged);
}

// Ends the registration made in Initialize, so readers do not pile up in the log.
ExceptionNotificationWidget::~ExceptionNotificationWidget() { Log::RemoveReader(reader); }

}  // namespace Probeway::DevPanel
