#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// Creates the panel with its sections, but does not start it.
Ref<DevMenu> MakePanel();

}  // namespace Probeway::DevPanel
