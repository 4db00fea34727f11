#pragma once
#include "devpanel/DevMenu.h"
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// Used by every `Create`: sets up the widget, then adds its listener, so that the first value raises no event, and
/// then puts it into its group.
template <class T, class SetUp>
Ref<T> CreateWidget(DevMenu& devMenu, const std::string& label, const Ref<GroupWidget>& group, const SetUp& setUp) {
    const Ref<T> widget = devMenu.AddWidget<T>(label);
    if (!widget) return nullptr;
    setUp(*widget);
    if (group) group->AddNestedWidget({widget});
    return widget;
}

}  // namespace Probeway::DevPanel
