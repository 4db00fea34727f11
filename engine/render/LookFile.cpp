#include "engine/render/LookFile.h"

#include <fstream>
#include <stdexcept>

#include "engine/content/Content.h"

namespace engine {

LookJson ReadLookFile(const std::string& name) {
    const std::string path = Content::Root() + "/look/" + name;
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
