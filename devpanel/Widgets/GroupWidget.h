#pragma once
#include "devpanel/Widgets/Widget.h"

namespace Probeway::DevPanel {

class DevMenu;

/// A heading that folds what is below it.
class GroupWidget : public Widget {
public:
    static Ref<GroupWidget> Create(DevMenu& devMenu, const std::string& label, bool isCollapsed = true,
                                   Ref<GroupWidget> group = nullptr,
                                   const std::vector<Ref<Widget>>& nestedWidgets = {});

    bool IsCollapsed() const { return isCollapsed; }
    void SetCollapsed(bool collapsed);
    /// They stay members of their section.
    void AddNestedWidget(const std::vector<Ref<Widget>>& widgets);
    const std::vector<Ref<Widget>>& NestedWidgets() const { return nestedWidgets; }

    void Initialize(Section& section) override;
    Node Shown() const override { return !isCollapsed; }
    void Enter(const std::string& value) override;

private:
    Ref<Entity> container;  // active while it is open
    std::vector<Ref<Widget>> nestedWidgets;
    bool isCollapsed = true;
};

class HeaderWidget final : public Widget {
public:
    static Ref<HeaderWidget> Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group = nullptr);
};

/// Room between others, with its label between two lines.
class SeparatorWidget final : public Widget {
public:
    static Ref<SeparatorWidget> Create(DevMenu& devMenu, const std::string& label, std::optional<float> space = {},
                                       bool isLinesVisible = true, Ref<GroupWidget> group = nullptr);

    float space = 120;  // height, in units of a screen that is 2160 high
    bool isLinesVisible = true;
};

}  // namespace Probeway::DevPanel
