#pragma once
#include "engine/core/DateTime.h"

namespace engine {

/// The same as DateTime::Text(), in a text that keeps its memory: for what is written again and again.
void WriteText(DateTime time, std::string& text);

}  // namespace engine
