#pragma once
#include "devpanel/Section.h"

namespace Probeway::DevPanel {

/// Which of the sections is shown.
class TabControl {
public:
    /// Makes the page that the section's widgets lie on.
    void AddSection(const std::shared_ptr<Section>& section, Ref<Entity> tabsContent, Ref<Entity>& container);
    /// Nothing happens past the last one.
    void Select(int index);
    void Select(const Section& section);

    const std::vector<std::shared_ptr<Section>>& Sections() const { return sections; }
    int SelectedIndex() const { return selectedIndex; }

private:
    std::vector<std::shared_ptr<Section>> sections;
    int selectedIndex = 0;
};

}  // namespace Probeway::DevPanel
