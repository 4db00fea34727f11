/*
 * Creates a section's widgets as entities under its container, which can be set only once.
 */
#include "devpanel/Section.h"

#include "devpanel/Widgets/Widget.h"

namespace Probeway::DevPanel {

Ref<Widget> Section::AddWidget(const ClassInfo& kind, const std::string& label) {
    const Ref<Entity> entity = Entity::New("Dev" + kind.shortName, Container);
    // The cast is unchecked, so kind must describe a class derived from Widget.
    const Ref<Widget> widget = static_cast<Widget*>(entity->Add(kind).Get());
    // Runs before the label is set, so Initialize() cannot rely on it.
    widget->Initialize(*this);
    widget->label = label;
    Widgets.push_back(widget);
    return widget;
}

void Section::SetSectionContainer(Ref<Entity> container) {
    if (Container) return Log::Error("Section " + name + " already contains Container!");
    Container = container;
}

}  // namespace Probeway::DevPanel
