#pragma once

namespace Probeway::DevPanel {

class OverlayWidget;
class Widget;

/// Draws a control of the panel at the cursor, with its label to the left.
void DrawWidget(Widget& widget);
/// Draws an overlay at its place on the screen.
void DrawOverlay(OverlayWidget& widget);

}  // namespace Probeway::DevPanel
