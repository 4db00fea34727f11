/*
 * Builds the widgets that give a page its structure: foldable groups, headers and separators. A
 * group puts its nested widgets below a container entity of its own, so folding only switches that
 * container. Initialize creates the container and therefore has to run before SetCollapsed or
 * AddNestedWidget.
 */
#include "devpanel/Widgets/GroupWidget.h"

#include "devpanel/Widgets/Create.h"
#include "devpanel/Widgets/OnOff.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::GroupWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::HeaderWidget, Probeway::DevPanel::Widget)
REGISTER(Probeway::DevPanel::SeparatorWidget, Probeway::DevPanel::Widget)

Ref<GroupWidget> GroupWidget::Create(DevMenu& devMenu, const std::string& label, bool isCollapsed,
                                     Ref<GroupWidget> group, const std::vector<Ref<Widget>>& nestedWidgets) {
    const Ref<GroupWidget> made = CreateWidget<GroupWidget>(
        devMenu, label, group, [&](GroupWidget& widget) { widget.SetCollapsed(isCollapsed); });
    // CreateWidget returns null when the menu adds no widget; the nested ones then stay where they
    // are.
    if (made) made->AddNestedWidget(nestedWidgets);
    return made;
}

void GroupWidget::Initialize(Section& section) {
    Widget::Initialize(section);
    // Lies below the group's own entity, which stays active when the group is folded, so the
    // heading remains.
    container = Entity::New("DevContainer", EntityRef());
    // Brings the flag and the new container into agreement; Create then applies the caller's
    // choice.
    SetCollapsed(true);
}

void GroupWidget::SetCollapsed(bool collapsed) {
    isCollapsed = collapsed;
    container->SetActive(!collapsed);
}

void GroupWidget::AddNestedWidget(const std::vector<Ref<Widget>>& widgets) {
    for (const Ref<Widget>& widget : widgets) {
        // Widget factories may return null, so a list built from their results can contain gaps.
        if (!widget) continue;
        nestedWidgets.push_back(widget);
        widget->GetEntity().SetParent(container, false);
    }
}

// Inverted, because "on" means open, as in Shown. Any other word throws in ReadOnOff before the
// state changes.
void GroupWidget::Enter(const std::string& value) { SetCollapsed(!ReadOnOff(value)); }

Ref<HeaderWidget> HeaderWidget::Create(DevMenu& devMenu, const std::string& label, Ref<GroupWidget> group) {
    return CreateWidget<HeaderWidget>(devMenu, label, group, [](HeaderWidget&) {});
}

Ref<SeparatorWidget> SeparatorWidget::Create(DevMenu& devMenu, const std::string& label, std::optional<float> space,
                                             bool isLinesVisible, Ref<GroupWidget> group) {
    return CreateWidget<SeparatorWidget>(devMenu, label, group, [&](SeparatorWidget& widget) {
        // Without a value the default of 120 stays; a given 0 is used as it is.
        if (space) widget.space = *space;
        widget.isLinesVisible = isLinesVisible;
    });
}

}  // namespace Probeway::DevPanel
