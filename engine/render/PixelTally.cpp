#include "engine/render/PixelTally.h"

#include <epoxy/gl.h>

#include <array>

namespace engine {

PixelTally::PixelTally() {
    const std::array<uint32_t, 3> nothing{};
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_SHADER_STORAGE_BUFFER, buffer);
    glBufferData(GL_SHADER_STORAGE_BUFFER, sizeof nothing, nothing.data(), GL_DYNAMIC_COPY);
    glBindBufferBase(GL_SHADER_STORAGE_BUFFER, 0, buffer);
    isCounting = true;
}

PixelTally::~PixelTally() {
    isCounting = false;
    glDeleteBuffers(1, &buffer);
}

PixelTally::Counts PixelTally::Take() {
    const std::array<uint32_t, 3> nothing{};
    std::array<uint32_t, 3> counts{};
    glBindBuffer(GL_SHADER_STORAGE_BUFFER, buffer);
    glGetBufferSubData(GL_SHADER_STORAGE_BUFFER, 0, sizeof counts, counts.data());
    glBufferSubData(GL_SHADER_STORAGE_BUFFER, 0, sizeof nothing, nothing.data());
    return {counts[0], counts[1], counts[2]};
}

}  // namespace engine
