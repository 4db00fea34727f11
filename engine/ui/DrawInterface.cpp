// Lays out and paints the interface in every frame.
#include "engine/render/Window.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PaintedWindow.h"
#include "engine/ui/Painter.h"

namespace engine {

namespace {

void LayOutInterface() {
    if (const Window* window = Window::Current()) Interface::SetScreen(Vec2(window->Width(), window->Height()), Interface::SafeArea());
    Interface::Layout();
}

void DrawInterface() {
    if (!Window::Current()) return;
    static Painter* const painter = new Painter;  // lives as long as the program
    painter->Begin(Interface::ScreenSize());
    Interface::Paint(*painter);
    painter->End();
    ShowOnWindow(*painter);
}

}  // namespace

STAGE_HOOK(Stage::Draw, LayOutInterface, -100)
STAGE_HOOK(Stage::Draw, DrawInterface, 100)

}  // namespace engine
