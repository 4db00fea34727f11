#pragma once
#include <functional>
#include <memory>

#include "devpanel/Widgets/Widget.h"
#include "engine/input/TouchKeyboard.h"

struct ImFont;
struct ImFontAtlas;
struct ImGuiContext;

namespace Probeway::DevPanel {

/// The panel's own context and fonts for Dear ImGui. It also works without a window: then nothing is visible, but
/// scripts can press everything.
class PanelContext {
public:
    static PanelContext& Get();

    /// Makes the panel's context current until `EndFrame`.
    void BeginFrame();
    /// Draws everything over the window's picture.
    void EndFrame();
    /// Closes open lists and ends writing in a field.
    void Rest();

    ImFont* text = nullptr;
    ImFont* monospaced = nullptr;
    /// Pixels per unit of the interface.
    float unit = 1;

    /// Calls `what` with the callbacks of the next frame, because controls may load scenes and destroy objects. Does
    /// nothing if `who` is destroyed by then.
    void Later(const Ref<Object>& who, std::function<void()> what);
    void RaiseAll();

    /// To be called when the control that was just drawn receives the keyboard's input.
    void Writes() { isWriting = true; }
    /// To be called when a control uses a drag, so that the page does not scroll.
    void HoldsDrag() { isDragHeld = true; }
    /// Scrolls the present window by a drag that no control uses.
    void ScrollByFinger();

private:
    PanelContext();
    void MakeLetters();
    void TakeFinger();
    void TakeKeys();
    void Show();
    void ReleaseWindow();

    struct Happening {
        Ref<Object> who;
        std::function<void()> what;
    };
    std::vector<Happening> waiting;
    std::shared_ptr<TouchKeyboard> keyboard;
    ImGuiContext* ours;
    ImGuiContext* before = nullptr;
    ImFontAtlas* letters;
    bool isWriting = false, isDragHeld = false, isOnGraphicsCard = false;
};

}  // namespace Probeway::DevPanel
