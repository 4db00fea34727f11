#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// A page of the panel. All registered classes of this kind are created when the panel starts, and add their controls.
class DevMenuBehaviour : public Object {
public:
    void Initialize(DevMenu& devMenu) { menu = &devMenu; }
    /// Called once, to add the controls between `BeginGroup` and `EndGroup`. The house is not loaded yet at that time.
    virtual void SetWidgets() = 0;
    /// Called each time the panel opens, to update the shown values.
    virtual void Refresh() {}

protected:
    DevMenu& Menu() const { return *menu; }

private:
    Ref<DevMenu> menu;
};

}  // namespace Probeway::DevPanel
