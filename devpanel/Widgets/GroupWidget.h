#pragma once
#include "devpanel/Widgets/Widget.h"

namespace Probeway::DevPanel {

class DevMenu;

/// A heading with widgets below it, which can be folded.
class GroupWidget : public Widget {
public:
    static Ref<GroupWidget> Create(DevMenu& devMenu, const std::string& label, bool isCollapsed = true,
                                   Ref<GroupWidget> group = nullptr,
                                   const std::vector<Ref<Widget>>& nestedWidgets = {});

    bool IsCollapsed() const { return isCollapsed; }
    void SetCollapsed(bool collapsed);
    /// The widgets also stay in the list of their section.
    void AddNestedWidget(const std::vector<Ref<Widget>>& widgets);
    const std::vector<Ref<Widget>>& NestedWidgets() const { return nestedWidgets; }

    void Initialize(Section& section) override;
    Node Shown() const override { return !isCollapsed; }
    void Enter(const std::string& value) override;

private:
    Ref<Entity> container;  // active while the group is open
    std::vector<Ref<Widget>> nestedWidgets;
    bool isCollapsed = true;
};

class HeaderWidget final : public Widget {
public:
    static Ref<HeaderWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group = nullptr);
};

/// Space between widgets, with a label between two lines.
class SeparatorWidget final : public Widget {
public:
    static Ref<SeparatorWidget> Create(DevMenu& devMenu, const std::string& label, std::optional<float> space = {},
                                       bool isLinesVisible = true, Ref<GroupWidget> group = nullptr);

    float space = 120;  // height, in units of a screen that is 2160 high
    bool isLinesVisible = true;
};

}  // namespace Probeway::DevPanel
