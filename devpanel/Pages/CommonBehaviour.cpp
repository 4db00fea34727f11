#include "devpanel/DevMenuBehaviour.h"
#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/SliderWidget.h"

namespace Probeway::DevPanel {

/// The page with tools for any game: deleting what was saved, and the speed of time.
class CommonBehaviour final : public DevMenuBehaviour {
public:
    void SetWidgets() override {
        Menu().BeginGroup("Common");
        ButtonWidget::Create(Menu(), "", "Clear all preferences", Callback<>(this, &CommonBehaviour::ClearPreferences));
        const Ref<GroupWidget> utils = GroupWidget::Create(Menu(), "Utils");
        timeScale =
            SliderWidget::Create(Menu(), "Time Scale:", 0, 10, Time::Scale(), Callback<float>(&Time::SetScale), utils);
        Menu().EndGroup();
    }
    void Refresh() override { timeScale->SetValueWithoutNotify(Time::Scale()); }

private:
    /// Also keeps the running game from saving at its end. Otherwise the next start would find old pets but no
    /// progress.
    void ClearPreferences() {
        Preferences::DeleteAll();
        Preferences::Commit();
        Preferences::Open("");
        Log::Warning("[DevMenu] All preferences are cleared. Until the next start nothing is saved");
    }
    Ref<SliderWidget> timeScale;
};

REGISTER(Probeway::DevPanel::CommonBehaviour, Probeway::DevPanel::DevMenuBehaviour)

}  // namespace Probeway::DevPanel
