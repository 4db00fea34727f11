// Lays out and paints the interface in every frame.
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "engine/scene/Frame.h"
#include "engine/ui/DrawStage.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PaintedWindow.h"
#include "engine/ui/Painter.h"
#include "engine/ui/WindowMotion.h"

namespace engine {

namespace {

void LayOutInterface() {
    WindowMotion::MoveAll();
    Interface::Layout();
}

void DrawInterface() {
    if (!Window::Current()) return;
    static Painter* const painter = new Painter;  // lives as long as the program
    painter->Begin(ScreenSize::Get());
    Interface::Paint(*painter);
    painter->End();
    ShowOnWindow(*painter);
}

}  // namespace

STAGE_HOOK(Stage::Draw, LayOutInterface, DRAW_SCENE - 1)
STAGE_HOOK(Stage::Draw, DrawInterface, DRAW_INTERFACE)

}  // namespace engine
