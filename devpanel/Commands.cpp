// The script command `panel`, which uses the controls as a tester would.
#include "devpanel/FindWidget.h"
#include "engine/script/ScriptWords.h"
#include "engine/script/ScriptedHands.h"
#include "engine/ui/Interface.h"

namespace Probeway::DevPanel {

namespace {

DevMenu& PanelForScript() {
    if (!DevMenu::Current()) throw std::runtime_error("the panel is not there yet");
    return *DevMenu::Current();
}

/// Waits two frames: a control acts in the callbacks of the next frame, and the result is visible a frame later.
void WaitForPanel(ScriptRun& run) {
    run.WaitUntil([first = int64_t(-1)]() mutable {
        if (ScriptedHands::AreBusy()) return false;
        if (first < 0) first = Time::FrameCount();
        return Time::FrameCount() >= first + 2;
    });
}

/// Scrolls to the control, taps it, and waits until it has acted before the script's next line runs.
void PressWidget(ScriptRun& run, const std::string& name) {
    const Ref<Widget> widget = &FindWidget(PanelForScript(), name);
    PanelForScript().Reveal(*widget);
    const auto frames = std::make_shared<int>(0);
    run.WaitUntil([&run, widget, name, frames] {
        if (++*frames < 4) return false;
        const Widget::Place &place = widget->place, &page = PanelForScript().pagePlace;
        const Vec2 middle = (place.low + place.high) / 2.0f;
        if (place.IsEmpty() || glm::any(glm::lessThan(middle, page.low)) ||
            glm::any(glm::greaterThan(middle, page.high)))
            return run.Fail("'" + name + "' cannot be seen"), true;
        if (!widget->isInteractable) return run.Fail("'" + name + "' refuses"), true;
        ScriptedHands::Tap(middle / Interface::Unit());
        return true;
    });
    WaitForPanel(run);
}

void SetWidget(ScriptRun& run, const std::string& name, const std::string& value) {
    Widget& widget = FindWidget(PanelForScript(), name);
    PanelForScript().Reveal(widget);
    try {
        widget.Enter(value);
    } catch (const std::runtime_error& reason) {
        run.Fail("'" + name + "' " + reason.what());
    }
    WaitForPanel(run);
}

}  // namespace

SCRIPT_COMMAND("panel WHAT [NAME] [VALUE]", [](ScriptRun& run, const std::vector<std::string>& words) {
    const std::string& what = words[1];
    if (words.size() == 2 && (what == "open" || what == "close")) {
        PanelForScript().SwitchMenuState(what == "open");
        WaitForPanel(run);
    } else if (words.size() == 3 && what == "press") {
        PressWidget(run, words[2]);
    } else if (words.size() == 4 && what == "set") {
        SetWidget(run, words[2], words[3]);
    } else {
        run.Fail("panel open, panel close, panel press NAME or panel set NAME VALUE");
    }
})
SCRIPT_READING("panel [NAME]", [](const std::vector<std::string>& words) {
    return words.size() > 1 ? FindWidget(PanelForScript(), words[1]).Shown()
                            : Node(PanelForScript().IsOpen() ? "open" : "closed");
})

}  // namespace Probeway::DevPanel
