#pragma once
#include "devpanel/DevMenuBehaviour.h"

namespace Purrwick::DevMenu {

/// What the game's own pages share.
class CustomDevMenuBehaviour : public Probeway::DevPanel::DevMenuBehaviour {
protected:
    /// So that the tester sees at once what came of it.
    void CloseDevMenu() { Menu().SwitchMenuState(false); }

    /// Null, said in the log, while there is none: in the loading panel, in the park.
    template <class T> T* Present(const Ref<T>& target) const {
        if (!target) LogMissing(ClassOf<T>().shortName);
        return target.Get();
    }
    void LogMissing(const std::string& what) const {
        Log::Warning("[DevMenu] There is no " + what + " now: nothing happens");
    }
};

}  // namespace Purrwick::DevMenu
