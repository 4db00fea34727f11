#pragma once
#include "engine/core/DateTime.h"

namespace engine {

/// Like DateTime::Text(), but reuses the memory of `text`, so that nothing is allocated.
void WriteText(DateTime time, std::string& text);

}  // namespace engine
