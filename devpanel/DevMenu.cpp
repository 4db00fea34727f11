/*
 * Runs the developer panel: creates its pages, opens and closes it, and places their widgets in
 * sections. OnLaunch makes this object the current panel and then creates the pages, which can
 * fill a section between BeginGroup and EndGroup. New widgets are also handed to the scene update
 * service. In each frame the current panel checks the keys and touches that open it; they never
 * close it, which is left to callers of SwitchMenuState.
 */
#include "devpanel/DevMenu.h"

#include "devpanel/DevMenuBehaviour.h"
#include "devpanel/DevMenuSettings.h"
#include "devpanel/PageReferences.h"
#include "devpanel/Widgets/GroupWidget.h"
#include "engine/input/Input.h"
#include "general/Extensions.h"

namespace Probeway::DevPanel {

REGISTER(Probeway::DevPanel::DevMenu, Module::General::SelfInstancingService)
REGISTER(Probeway::DevPanel::DevMenuBehaviour)

Event<bool> DevMenu::OnStateChanged;

// ---- a life ----

DevMenu::DevMenu() : references(std::make_unique<PageReferences>(behaviours)) {}
// Defined here because the header only declares PageReferences and DevMenuBehaviour, and
// unique_ptr needs the complete types to delete them.
DevMenu::~DevMenu() = default;

void DevMenu::OnLaunch() {
    if (IsEmptyObject()) return;
    current = this;
    // Must exist before InitializeBehaviours, since each widget that a page adds is registered
    // with it.
    updates = GetEntity().Add<Module::General::SceneUpdateService>();
    Scenes::OnLoaded().Add(this, &DevMenu::OnSceneLoaded);
    tabControl.Select(0);
    InitializeBehaviours();
    GetEntity().KeepOnLoad();
    SwitchMenuState(false);
}

void DevMenu::InitializeBehaviours() {
    // Pages are created once. If none could be created, the next loaded scene tries again through
    // OnSceneLoaded.
    if (!behaviours.empty()) return;
    // The panel's own pages come first, then the game's.
    std::vector<const ClassInfo*> pages = Module::General::Extensions::GetImplementations<DevMenuBehaviour>();
    // The stable version keeps the order within both halves: Game1, Probeway1, Game2, Probeway2
    // becomes Probeway1, Probeway2, Game1, Game2.
    std::stable_partition(pages.begin(), pages.end(),
                          [](const ClassInfo* type) { return type->name.starts_with("Probeway"); });
    for (const ClassInfo* type : pages) {
        // If one page throws an exception, for instance because of a damaged saved value, the others must still work.
        Guarded(this, type->name.c_str(), [&] {
            std::unique_ptr<DevMenuBehaviour> page(static_cast<DevMenuBehaviour*>(type->Make()));
            page->Initialize(*this);
            // The page is stored between the two steps. If Initialize throws, the page is deleted
            // and never listed; if SetWidgets throws, it stays in the list with the widgets it has
            // made so far.
            behaviours.push_back(std::move(page));
            behaviours.back()->SetWidgets();
        });
    }
}

void DevMenu::OnSceneLoaded() {
    InitializeBehaviours();
    references->Renew();
}

void DevMenu::SwitchMenuState(bool enabled) {
    // Read before SetActive, because IsOpen looks at the same flag. A repeated call with true
    // therefore renews and refreshes nothing, but still raises the event.
    const bool isOpening = enabled && !IsOpen();
    menuVisualRoot->SetActive(enabled);
    // The references are renewed before the pages refresh, so that no page refreshes with those
    // from before the opening.
    if (isOpening) references->Renew();
    if (isOpening)
        for (const std::unique_ptr<DevMenuBehaviour>& page : behaviours)
            Guarded(page.get(), "page", [&] { page->Refresh(); });
    OnStateChanged.Raise(enabled);
}

void DevMenu::OnFrame() {
    // Another instance that is not the current panel ignores the input.
    if (current == this) HandleUserInput();
}

void DevMenu::HandleUserInput() {
    const DevMenuSettings& settings = *DevMenuSettings::Instance();
    const std::vector<std::string>& keys = settings.pressedLegacyInputKeys;
    // A key may be pressed and released between two slow frames.
    const auto isHeld = [](const std::string& key) { return Input::Held(key) || Input::Pressed(key); };
    const bool areKeysHeld = settings.useLegacyInputKeys && std::all_of(keys.begin(), keys.end(), isHeld);
    if (areKeysHeld || (settings.useTouches && Input::PointersDown() >= settings.minTouchesCount))
        SwitchMenuState(true);
}

// ---- sections ----

void DevMenu::AddSection(const std::string& name, const std::string& icon) {
    for (const std::shared_ptr<Section>& section : Sections())
        if (section->name == name) return Log::Error("View with name <b>" + name + "</b> already exists!");
    const auto section = std::make_shared<Section>(Section{name, icon, {}, nullptr});
    Ref<Entity> container;
    // Fills container, which is still empty here, so the section can only receive it afterwards.
    tabControl.AddSection(section, menuVisualRoot, container);
    section->SetSectionContainer(container);
}

void DevMenu::BeginGroup(const std::string& sectionName) {
    for (const std::shared_ptr<Section>& section : Sections())
        if (section->name == sectionName) {
            currentSection = section;
            return;
        }
    // An unknown name leaves currentSection as it was, so a group that is still open goes on
    // receiving the widgets.
    Log::Error("Section with name <b>" + sectionName + "</b> does not exists!");
}

void DevMenu::EndGroup() {
    if (!currentSection) Log::Error("Attempt to end group without BeginGroup!");
    currentSection = nullptr;
}

// ---- widgets ----

Ref<Widget> DevMenu::AddWidget(const ClassInfo& kind, const std::string& label) {
    std::shared_ptr<Section> section = currentSection;
    if (!section) {
        Log::Error("Attempt to create " + kind.shortName + " without section!");
        if (Sections().empty()) return nullptr;
        // A fallback for this widget alone: currentSection stays null, so the next widget without
        // a group logs the error again.
        section = Sections().front();
        Log::Warning("New widget was placed in the \"" + section->name + "\" section.");
    }
    const Ref<Widget> widget = section->AddWidget(kind, label);
    updates->AddUpdatableObject(widget);
    return widget;
}

Ref<Widget> DevMenu::AddOverlayWidget(const ClassInfo& kind) {
    const Ref<Entity> entity = Entity::New("Dev" + kind.shortName, overlayVisualRoot);
    const Ref<OverlayWidget> widget = static_cast<OverlayWidget*>(entity->Add(kind).Get());
    // The size before the push is the widget's index: 0 for the first overlay, 1 for the second.
    // The kind must derive from OverlayWidget, because the cast above does not check it.
    widget->Initialize(int(overlayWidgets.size()));
    overlayWidgets.push_back(widget);
    updates->AddUpdatableObject(widget);
    return widget;
}

void DevMenu::Reveal(Widget& widget) {
    if (!IsOpen()) SwitchMenuState(true);
    if (!widget.RootSection()) return;
    tabControl.Select(*widget.RootSection());
    // Starts at the parent, so a group that is itself revealed stays collapsed or open as it was,
    // while all groups around it open.
    for (Ref<Entity> above = widget.GetEntity().Parent(); above; above = above->Parent())
        if (const Ref<GroupWidget> group = above->Get<GroupWidget>()) group->SetCollapsed(false);
    // Forgets the old position, which may date from before the tab and groups changed. The script
    // command that presses a widget treats an empty place as not visible.
    widget.place = {};
    toReveal = &widget;
}

}  // namespace Probeway::DevPanel
