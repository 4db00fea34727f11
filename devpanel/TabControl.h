#pragma once
#include "devpanel/Section.h"

namespace Probeway::DevPanel {

/// Knows which section is shown.
class TabControl {
public:
    /// Creates the container for the section's widgets.
    void AddSection(const std::shared_ptr<Section>& section, Ref<Entity> tabsContent, Ref<Entity>& container);
    /// Does nothing for an invalid index.
    void Select(int index);
    void Select(const Section& section);

    const std::vector<std::shared_ptr<Section>>& Sections() const { return sections; }
    int SelectedIndex() const { return selectedIndex; }

private:
    std::vector<std::shared_ptr<Section>> sections;
    int selectedIndex = 0;
};

}  // namespace Probeway::DevPanel
