#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// A page: registered classes of this kind are made when the panel starts, and put their controls on it.
class DevMenuBehaviour : public Object {
public:
    void Initialize(DevMenu& devMenu) { menu = &devMenu; }
    /// Once, between BeginGroup and EndGroup of the section it names. The house is not there yet.
    virtual void SetWidgets() = 0;
    /// At each opening: values may have changed since.
    virtual void Refresh() {}

protected:
    DevMenu& Menu() const { return *menu; }

private:
    Ref<DevMenu> menu;
};

}  // namespace Probeway::DevPanel
