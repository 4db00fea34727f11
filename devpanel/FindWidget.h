#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// Finds a widget by the beginning of its label, or of its caption if it has no label. If several fit, the name can be
/// a path with the sections, groups and separators above the widget ("Новый способ/Добавить желание"). Throws
/// `std::runtime_error` when no widget fits, or more than one.
Widget& FindWidget(const DevMenu& menu, const std::string& name);

}  // namespace Probeway::DevPanel
