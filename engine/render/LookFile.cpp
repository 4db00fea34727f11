#include "engine/render/LookFile.h"

#include <stdexcept>

#include "engine/content/Content.h"

namespace engine {

Node ReadLookFile(const std::string& name) {
    Node file;
    if (!Content::Read("look/" + name, file)) throw std::runtime_error("look/" + name + " cannot be read");
    return file;
}

Vec3 LookVec3(const Node& list, Vec3 missing) {
    for (int i = 0; i < 3 && i < int(list.Size()); ++i) missing[i] = list[i].AsFloat();
    return missing;
}

std::vector<std::string> LookNames(const Node& list) {
    std::vector<std::string> names;
    for (const Node& name : list.Items()) names.push_back(name.AsString());
    return names;
}

}  // namespace engine
