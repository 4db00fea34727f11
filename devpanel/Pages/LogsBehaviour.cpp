#include "devpanel/DevMenuBehaviour.h"
#include "devpanel/Logs/LogsWidget.h"

namespace Probeway::DevPanel {

/// The page with the console. A red dot on the screen shows that errors were logged while the panel is closed.
class LogsBehaviour final : public DevMenuBehaviour {
public:
    void SetWidgets() override {
        Menu().BeginGroup("Logs");
        Menu().AddWidget<LogsWidget>()->toggleWithKey = true;
        Ref<ExceptionNotificationWidget> notification;
        if (Menu().TryAddOverlayWidget(notification))
            notification->SetPosition({0, OverlayWidget::ScreenUnits().y / 2 - 50});
        Menu().EndGroup();
    }
};

/// The page for tests that run inside the game. The game has none.
class AutoTestsBehaviour final : public DevMenuBehaviour {
public:
    void SetWidgets() override {
        Menu().BeginGroup("Auto Tests");
        Menu().EndGroup();
    }
};

REGISTER(Probeway::DevPanel::LogsBehaviour, Probeway::DevPanel::DevMenuBehaviour)
REGISTER(Probeway::DevPanel::AutoTestsBehaviour, Probeway::DevPanel::DevMenuBehaviour)

}  // namespace Probeway::DevPanel
