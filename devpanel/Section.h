#pragma once
#include "engine/Prelude.h"

namespace Probeway::DevPanel {

class Widget;

/// One tab of the panel. Its widgets lie below its container, which is active while the tab is shown.
struct Section {
    std::string name;  // pages refer to the section by this name
    std::string icon;  // a character of the icon font
    std::vector<Ref<Widget>> Widgets;
    Ref<Entity> Container;

    /// Adds a control at the end; `kind` is a class derived from `Widget`.
    Ref<Widget> AddWidget(const ClassInfo& kind, const std::string& label = "");
    /// May be called only once.
    void SetSectionContainer(Ref<Entity> container);
};

}  // namespace Probeway::DevPanel
