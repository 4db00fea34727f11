#pragma once
#include "devpanel/DevMenuBehaviour.h"

namespace Purrwick::DevMenu {

/// Base class of the game's own pages.
class CustomDevMenuBehaviour : public Probeway::DevPanel::DevMenuBehaviour {
protected:
    /// Closes the panel, so that the tester sees the effect at once.
    void CloseDevMenu() { Menu().SwitchMenuState(false); }

    /// Returns the target. Null, with a message in the log, when it does not exist now, for instance in the park.
    template <class T> T* Present(const Ref<T>& target) const {
        if (!target) LogMissing(ClassOf<T>().shortName);
        return target.Get();
    }
    void LogMissing(const std::string& what) const {
        Log::Warning("[DevMenu] There is no " + what + " now: nothing happens");
    }
};

}  // namespace Purrwick::DevMenu
