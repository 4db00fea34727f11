#pragma once
// The developer panel over the running game. It knows no page: every registered DevMenuBehaviour is found by itself.

#include "devpanel/TabControl.h"
#include "devpanel/Widgets/OverlayWidget.h"
#include "general/SceneUpdateService.h"
#include "general/SelfInstancingService.h"

namespace Probeway::DevPanel {

class DevMenuBehaviour;
class PageReferences;

class DevMenu final : public Module::General::SelfInstancingService {
public:
    /// The one that is launched; null before, and where no scene brings any.
    static Ref<DevMenu> Current() { return current; }
    /// Raised at every opening and closing with the new state; while the opening gesture is held, in every frame.
    static Event<bool> OnStateChanged;

    void SwitchMenuState(bool enabled);
    bool IsOpen() const { return menuVisualRoot && menuVisualRoot->Active(); }

    // ---- for pages ----

    /// From now on new widgets go to that section.
    void BeginGroup(const std::string& sectionName);
    void EndGroup();
    /// Null when there is no section at all.
    template <class T> Ref<T> AddWidget(const std::string& label = "") {
        return static_cast<T*>(AddWidget(ClassOf<T>(), label).Get());
    }
    template <class T> bool TryAddWidget(Ref<T>& widget, const std::string& label = "") {
        return bool(widget = AddWidget<T>(label));
    }
    /// It stays on the screen while the panel is closed.
    template <class T> bool TryAddOverlayWidget(Ref<T>& widget) {
        widget = static_cast<T*>(AddOverlayWidget(ClassOf<T>()).Get());
        return bool(widget);
    }
    /// Refused when there is one of that name.
    void AddSection(const std::string& name, const std::string& icon);
    const std::vector<std::shared_ptr<Section>>& Sections() const { return tabControl.Sections(); }
    const std::vector<Ref<OverlayWidget>>& OverlayWidgets() const { return overlayWidgets; }
    /// Opens the panel, the tab and the groups that a widget lies in, and brings it into view.
    void Reveal(Widget& widget);

    TabControl tabControl;
    Ref<Widget> toReveal;  // until it was drawn
    Widget::Place pagePlace;
    float lowerEdge = 0;  // share of the screen's height that the panel leaves free below

    // ---- a life ----
    DevMenu();
    ~DevMenu() override;
    bool ShouldCreateSelfInstanceAutomatically() const override { return false; }
    bool ShouldBeCreatedFromTemplate() const override { return true; }
    void OnLaunch() override;
    void OnFrame() override;

    // Set by whoever makes the panel.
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
