#pragma once

namespace engine {

/// Where this program's sources lay when it was built: content is found there when none lies beside the program.
const char* SourceFolder();

}  // namespace engine
