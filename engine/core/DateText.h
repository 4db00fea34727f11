#pragma once
#include "engine/core/DateTime.h"

namespace engine {

/// The same as DateTime::Text(), but written into an existing text, so that nothing is allocated.
void WriteText(DateTime time, std::string& text);

}  // namespace engine
