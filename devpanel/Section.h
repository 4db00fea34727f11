#pragma once
#include "engine/Prelude.h"

namespace Probeway::DevPanel {

class Widget;

/// One tab of the panel. Its widgets lie below its container, which is active while the tab is shown.
struct Section {
    std::string name;  // by which pages know it
    std::string icon;  // a sign of the icon font
    std::vector<Ref<Widget>> Widgets;
    Ref<Entity> Container;

    /// A new control at the page's end; `kind` is a class of Widget.
    Ref<Widget> AddWidget(const ClassInfo& kind, const std::string& label = "");
    /// Only once.
    void SetSectionContainer(Ref<Entity> container);
};

}  // namespace Probeway::DevPanel
