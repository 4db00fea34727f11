#pragma once
#include "devpanel/DevMenu.h"

namespace Probeway::DevPanel {

/// By its label, without one by its caption; the beginning is enough. Where several fit, a path tells which: sections,
/// groups and the separators above it are the steps ("Новый способ/Добавить желание"). Throws std::runtime_error when
/// none or several fit.
Widget& FindWidget(const DevMenu& menu, const std::string& name);

}  // namespace Probeway::DevPanel
