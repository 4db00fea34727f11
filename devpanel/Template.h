#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// The panel's tree with its sections, not yet launched.
Ref<DevMenu> MakePanel();

}  // namespace Probeway::DevPanel
