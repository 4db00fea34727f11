#pragma once
#include "devpanel/DevMenu.h"
#include "devpanel/Widgets/GroupWidget.h"

namespace Probeway::DevPanel {

/// What every `Create` does: the widget is set up, then it gets its listener, so that nobody hears its first value;
/// last it goes into its group.
template <class T, class SetUp>
Ref<T> CreateWidget(DevMenu& devMenu, const std::string& label, const Ref<GroupWidget>& group, const SetUp& setUp) {
    const Ref<T> widget = devMenu.AddWidget<T>(label);
    if (!widget) return nullptr;
    setUp(*widget);
    if (group) group->AddNestedWidget({widget});
    return widget;
}

}  // namespace Probeway::DevPanel
