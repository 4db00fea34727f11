#pragma once

namespace Probeway::DevPanel {

class OverlayWidget;
class Widget;

/// Shows a control of the panel at the cursor, with its label at the left.
void DrawWidget(Widget& widget);
/// Where it lies on the screen.
void DrawOverlay(OverlayWidget& widget);

}  // namespace Probeway::DevPanel
