/*
 * Gives widgets what they share: a key for saved values, their place in a section, and a default
 * label colour.
 */
#include "devpanel/Widgets/Widget.h"

#include "devpanel/DevMenuSettings.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::DevMenuSettings)
REGISTER(Probeway::DevPanel::Widget)

std::string Widget::ID() const {
    return Format("{0}_{1}_{2}", rootSection ? rootSection->name : "", Class() ? Class()->name : "", indexInSection);
}

void Widget::Initialize(Section& section) {
    rootSection = &section;
    // The widget is not in the list yet, so the count is its own index: the third widget gets 2.
    // ID() relies on this.
    indexInSection = int(section.Widgets.size());
    if (UseDefaultColors()) ApplyDefaultColors();
}

void Widget::ApplyDefaultColors() { labelColor = DevMenuSettings::Instance()->textColor; }

void Widget::Enter(const std::string&) { throw std::runtime_error("takes no value"); }

}  // namespace Probeway::DevPanel
