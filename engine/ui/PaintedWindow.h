#pragma once

namespace engine {

class Painter;

/// Lays what was painted over the picture of the current Window. Nothing happens without one.
void ShowOnWindow(Painter& painter);
/// The same, into a framebuffer of that size.
void ShowOnFramebuffer(Painter& painter, unsigned framebuffer, int width, int height);

}  // namespace engine
