#include "engine/render/SkinCache.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <type_traits>

#include "engine/core/Lists.h"

namespace engine {

namespace {

/// Raise this whenever the code that makes skins from recipes changes, or old results will be used.
constexpr int SKIN_VERSION = 1;

class SkinKey {
public:
    template <class T> SkinKey& Add(const T& value) {
        static_assert(std::is_arithmetic_v<T>);
        unsigned char bytes[sizeof(T)];
        std::memcpy(bytes, &value, sizeof(T));
        for (const unsigned char byte : bytes) hash = (hash ^ byte) * 1099511628211ull;
        return *this;
    }
    SkinKey& Add(const std::string& text) {
        for (const char c : text) Add(c);
        return Add('\0');
    }
    SkinKey& Add(Vec3 v) { return Add(v.x).Add(v.y).Add(v.z); }
    SkinKey& Add(const Mat4& m) {
        for (int i = 0; i < 4; ++i) Add(Vec3(m[i]));
        return *this;
    }
    SkinKey& Add(const RecipeShape& shape) {
        Add(int(shape.kind)).Add(shape.size).Add(shape.Matrix()).Add(shape.radius).Add(shape.arc);
        return *this;
    }
    SkinKey& Add(const Recipe& recipe, const std::string& skin) {
        Add(SKIN_VERSION).Add(skin).Add(recipe.scale).Add(recipe.cell);
        if (Contains(recipe.fineSkins, skin)) Add(true);
        for (size_t i = 0; i < recipe.nodes.size(); ++i)
            if (const RecipeNode& node = recipe.nodes[i]; !node.skin.empty())
                Add(int(i)).Add(node.skin).Add(node.blend).Add(node.material).Add(recipe.rest[i]).Add(node.shape);
        return *this;
    }

    std::string FileName() const {
        char text[32];
        std::snprintf(text, sizeof text, "%016llx.skin", static_cast<unsigned long long>(hash));
        return text;
    }

private:
    uint64_t hash = 14695981039346656037ull;
};

/// Empty when the user has no folder for such things; then nothing is kept.
std::filesystem::path SkinFolder() {
    if (const char* cache = std::getenv("XDG_CACHE_HOME"); cache && *cache)
        return std::filesystem::path(cache) / "housecat";
    if (const char* local = std::getenv("LOCALAPPDATA"); local && *local)
        return std::filesystem::path(local) / "housecat" / "cache";
    if (const char* home = std::getenv("HOME"); home && *home)
        return std::filesystem::path(home) / ".cache" / "housecat";
    return {};
}

template <class T> bool ReadList(std::ifstream& file, std::vector<T>& list) {
    uint32_t count = 0;
    if (!file.read(reinterpret_cast<char*>(&count), sizeof count) || count > 10'000'000) return false;
    list.resize(count);
    return bool(file.read(reinterpret_cast<char*>(list.data()), std::streamsize(count * sizeof(T))));
}

template <class T> void WriteList(std::ofstream& file, const std::vector<T>& list) {
    const uint32_t count = uint32_t(list.size());
    file.write(reinterpret_cast<const char*>(&count), sizeof count);
    file.write(reinterpret_cast<const char*>(list.data()), std::streamsize(list.size() * sizeof(T)));
}

/// Reads the lists from the file of that key; false when there is none or it is cut short.
template <class... T> bool LoadSkinFile(const SkinKey& key, std::vector<T>&... lists) {
    const std::filesystem::path folder = SkinFolder();
    if (folder.empty()) return false;
    std::ifstream file(folder / key.FileName(), std::ios::binary);
    return file && (ReadList(file, lists) && ...);
}

/// Writes a temporary file and renames it, so that another process never reads half a file.
template <class... T> void SaveSkinFile(const SkinKey& key, const std::vector<T>&... lists) {
    const std::filesystem::path folder = SkinFolder();
    if (folder.empty()) return;
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    char mark[40];
    std::snprintf(mark, sizeof mark, ".%p", static_cast<const void*>(&error));
    const std::filesystem::path place = folder / key.FileName(), draft = place.string() + mark;
    {
        std::ofstream file(draft, std::ios::binary);
        (WriteList(file, lists), ...);
        if (!file) return;
    }
    std::filesystem::rename(draft, place, error);
}

}  // namespace

MeltedSkin LoadOrMeltSkin(const Recipe& recipe, const std::string& skin, float coarseness) {
    const SkinKey key = SkinKey().Add(recipe, skin).Add(coarseness);
    MeltedSkin mesh;
    if (LoadSkinFile(key, mesh.vertices, mesh.triangles)) return mesh;
    mesh = MeltSkin(recipe, skin, coarseness);
    SaveSkinFile(key, mesh.vertices, mesh.triangles);
    return mesh;
}

std::vector<Vec3> LoadOrColorSkin(const Recipe& recipe, const std::string& skin, const MeltedSkin& mesh,
                                  const ColorSet* set) {
    SkinKey key = SkinKey().Add(recipe, skin).Add(int(mesh.vertices.size()));
    const auto addColor = [&](const std::string& name) {
        const Color color = Palette::Get().Find(name, set);
        key.Add(Vec3(color.r, color.g, color.b));
    };
    const CoatPattern pattern = FindPattern(recipe, set ? set->pattern : "");
    for (const RecipeNode& node : recipe.nodes)
        if (!node.skin.empty()) addColor(node.color);
    for (const auto* list : {&pattern.under, &recipe.paint, &pattern.over})
        for (const PaintVolume& paint : *list)
            key.Add(paint.node).Add(paint.softness).Add(paint.shape), addColor(paint.color);
    std::vector<Vec3> colors;
    if (LoadSkinFile(key, colors) && colors.size() == mesh.vertices.size()) return colors;
    colors = ColorSkin(recipe, skin, mesh, set);
    SaveSkinFile(key, colors);
    return colors;
}

}  // namespace engine
