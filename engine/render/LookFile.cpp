#include "engine/render/LookFile.h"

#include <cstdlib>
#include <fstream>
#include <stdexcept>

namespace engine {

LookJson ReadLookFile(const std::string& name) {
    const char* folder = std::getenv("HOUSECAT_CONTENT");
    const std::string path = (folder ? std::string(folder) : HOUSECAT_SOURCE_DIR "/content") + "/look/" + name;
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + ": cannot be read");
    try {
        return LookJson::parse(file);
    } catch (const std::exception& fault) {
        throw std::runtime_error(path + ": " + fault.what());
    }
}

Vec3 LookVec3(const LookJson& list, Vec3 missing) {
    Vec3 result = missing;
    if (list.is_array())
        for (int i = 0; i < 3 && i < int(list.size()); ++i) result[i] = list[size_t(i)].get<float>();
    return result;
}

}  // namespace engine
