#pragma once
#include <functional>
#include <memory>

#include "devpanel/Widgets/Widget.h"
#include "engine/input/TouchKeyboard.h"

struct ImFont;
struct ImFontAtlas;
struct ImGuiContext;

namespace Probeway::DevPanel {

/// Dear ImGui as the panel uses it: with a context and letters of its own. It works without a window too; then nothing
/// is seen, but everything can be pressed.
class PanelContext {
public:
    static PanelContext& Get();

    /// The panel's context is current from here on ...
    void BeginFrame();
    /// ... to here; what was drawn lies over the window's picture.
    void EndFrame();
    /// Open lists close, and nobody writes any more.
    void Rest();

    ImFont* text = nullptr;
    ImFont* monospaced = nullptr;
    /// Pixels per unit of the interface.
    float unit = 1;

    /// Pages load scenes and destroy things: what a press does waits for the next frame's callbacks, and is silent when
    /// `who` is gone by then.
    void Later(const Ref<Object>& who, std::function<void()> what);
    void RaiseAll();

    /// The control that was just drawn takes what is typed.
    void Writes() { isWriting = true; }
    /// It follows a drag, which then does not move the page.
    void HoldsDrag() { isDragHeld = true; }
    /// In the present window: a drag that no control holds moves its page.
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
