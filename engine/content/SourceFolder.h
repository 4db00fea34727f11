#pragma once

namespace engine {

/// The source folder from which this program was built. Its content is used when there is none beside the program.
const char* SourceFolder();

}  // namespace engine
