/*
 * Builds the entity tree of the panel from a load hook: a root with the DevMenu, one canvas for
 * the menu, one for the overlays, then the planned sections. The menu component comes first,
 * because the canvases and sections are handed to it.
 */
#include "devpanel/Template.h"

#include "devpanel/DevMenuSettings.h"
#include "devpanel/Drawing/PanelTouch.h"
#include "engine/ui/Canvas.h"

namespace Probeway::DevPanel {

namespace {

struct PlannedSection {
    const char *name, *icon;
};
// MakePanel adds them in this order. Pages refer to these names, so a renamed section needs the
// same change in its pages.
constexpr PlannedSection SECTIONS[] = {
    {"Analytics", "\uf080"},  {"Common", "\uf0ad"},          {"Logs", "\uf03a"},
    {"Auto Tests", "\uf046"}, {"GameProgression", "\uf004"},
};

Ref<Entity> NewCanvas(const char* name, const Ref<Entity>& parent, int order) {
    const Ref<Entity> entity = Entity::New(name, parent);
    entity->Add<Canvas>()->order = order;
    return entity;
}

}  // namespace

Ref<DevMenu> MakePanel() {
    DevMenuSettings& settings = *DevMenuSettings::Instance();
    settings.useLegacyInputKeys = true;
    settings.pressedLegacyInputKeys = {"DevMenu"};  // not Q and E, because the game uses them

    const Ref<Entity> root = Entity::New("DevMenu");
    const Ref<DevMenu> menu = root->Add<DevMenu>();
    menu->menuVisualRoot = NewCanvas("DevVisual", root, settings.sortingOrder);
    // One order above the menu's canvas, so the two do not tie: 100 gives 100 and 101.
    menu->overlayVisualRoot = NewCanvas("DevOverlay", root, settings.sortingOrder + 1);
    Entity::New("DevBackground", menu->menuVisualRoot)->Add<PanelTouch>();
    for (const PlannedSection& section : SECTIONS) menu->AddSection(section.name, section.icon);
    return menu;
}

// Right before `SelfInstancingService` (40) creates the services that do not exist yet.
LOAD_HOOK(39, MakePanel)

}  // namespace Probeway::DevPanel
