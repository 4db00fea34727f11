#pragma once
#include <cstdint>
#include <map>

namespace engine {

/// The memory that the renderer's textures take on the graphics card.
struct TextureTally {
    static void Made(unsigned texture, int64_t size) { bytes += size - sizes[texture], sizes[texture] = size; }
    static void Gone(unsigned texture) {
        const auto known = sizes.find(texture);
        if (known == sizes.end()) return;
        bytes -= known->second;
        sizes.erase(known);
    }
    static int64_t Count() { return int64_t(sizes.size()); }
    static int64_t Bytes() { return bytes; }

private:
    static inline std::map<unsigned, int64_t> sizes;
    static inline int64_t bytes = 0;
};

}  // namespace engine
