/*
 * Keeps the sections in the order they were added and shows one by activating its container and
 * deactivating the others. A section must have its Container before Select runs.
 */
#include "devpanel/TabControl.h"

namespace Probeway::DevPanel {

void TabControl::AddSection(const std::shared_ptr<Section>& section, Ref<Entity> tabsContent, Ref<Entity>& container) {
    sections.push_back(section);
    container = Entity::New("DevPage" + section->name, tabsContent);
}

void TabControl::Select(int index) {
    if (index < 0 || index >= int(sections.size())) return;
    selectedIndex = index;
    for (int i = 0; i < int(sections.size()); ++i) sections[size_t(i)]->Container->SetActive(i == index);
}

// Compares addresses, so a copy of a section selects nothing.
void TabControl::Select(const Section& section) {
    for (int i = 0; i < int(sections.size()); ++i)
        if (sections[size_t(i)].get() == &section) Select(i);
}

}  // namespace Probeway::DevPanel
