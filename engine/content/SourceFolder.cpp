#include "engine/content/SourceFolder.h"

const char* engine::SourceFolder() { return HOUSECAT_SOURCE_DIR; }
