#pragma once

namespace engine {

class Painter;

/// Draws everything that was painted over the picture of the current Window. Without a window nothing happens.
void ShowOnWindow(Painter& painter);
/// Draws it into a framebuffer of that size.
void ShowOnFramebuffer(Painter& painter, unsigned framebuffer, int width, int height);

}  // namespace engine
