#pragma once
// The developer panel over the running game. Its pages are all registered classes derived from `DevMenuBehaviour`.

#include "devpanel/TabControl.h"
#include "devpanel/Widgets/OverlayWidget.h"
#include "general/SceneUpdateService.h"
#include "general/SelfInstancingService.h"

namespace Probeway::DevPanel {

class DevMenuBehaviour;
class PageReferences;

class DevMenu final : public Module::General::SelfInstancingService {
public:
    /// The panel; null before it is started and in scenes without one.
    static Ref<DevMenu> Current() { return current; }
    /// Raised when the panel opens (true) or closes. Raised in every frame while the keys or fingers that open it are
    /// held.
    static Event<bool> OnStateChanged;

    void SwitchMenuState(bool enabled);
    bool IsOpen() const { return menuVisualRoot && menuVisualRoot->Active(); }

    // ---- for pages ----

    /// New widgets are added to that section until `EndGroup`.
    void BeginGroup(const std::string& sectionName);
    void EndGroup();
    /// Null when there is no section at all.
    template <class T> Ref<T> AddWidget(const std::string& label = "") {
        return static_cast<T*>(AddWidget(ClassOf<T>(), label).Get());
    }
    template <class T> bool TryAddWidget(Ref<T>& widget, const std::string& label = "") {
        return bool(widget = AddWidget<T>(label));
    }
    /// Adds a widget that stays on the screen while the panel is closed.
    template <class T> bool TryAddOverlayWidget(Ref<T>& widget) {
        widget = static_cast<T*>(AddOverlayWidget(ClassOf<T>()).Get());
        return bool(widget);
    }
    /// Does nothing when there is a section of that name.
    void AddSection(const std::string& name, const std::string& icon);
    const std::vector<std::shared_ptr<Section>>& Sections() const { return tabControl.Sections(); }
    const std::vector<Ref<OverlayWidget>>& OverlayWidgets() const { return overlayWidgets; }
    /// Opens the panel, the tab and the groups that contain a widget, and scrolls to it.
    void Reveal(Widget& widget);

    TabControl tabControl;
    Ref<Widget> toReveal;  // widget to which the panel must scroll; null once it was drawn
    Widget::Place pagePlace;
    float lowerEdge = 0;  // share of the screen's height below the panel that stays free

    // ---- a life ----
    DevMenu();
    ~DevMenu() override;
    bool ShouldCreateSelfInstanceAutomatically() const override { return false; }
    bool ShouldBeCreatedFromTemplate() const override { return true; }
    void OnLaunch() override;
    void OnFrame() override;

    // Set by `MakePanel`.
    Ref<Entity> menuVisualRoot, overlayVisualRoot;

private:
    Ref<Widget> AddWidget(const ClassInfo& kind, const std::string& label);
    Ref<Widget> AddOverlayWidget(const ClassInfo& kind);
    void InitializeBehaviours();
    void OnSceneLoaded();
    void HandleUserInput();

    static inline Ref<DevMenu> current;
    std::vector<Ref<OverlayWidget>> overlayWidgets;
    std::shared_ptr<Section> currentSection;
    std::vector<std::unique_ptr<DevMenuBehaviour>> behaviours;
    std::unique_ptr<PageReferences> references;
    Ref<Module::General::SceneUpdateService> updates;
};

}  // namespace Probeway::DevPanel
