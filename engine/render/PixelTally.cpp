#include "engine/render/PixelTally.h"

#include <epoxy/gl.h>

#include <array>
#include <utility>

namespace engine {

PixelTally::PixelTally() {
    const std::array<uint32_t, 3> nothing{};
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_SHADER_STORAGE_BUFFER, buffer);
    glBufferData(GL_SHADER_STORAGE_BUFFER, sizeof nothing, nothing.data(), GL_DYNAMIC_COPY);
    glBindBufferBase(GL_SHADER_STORAGE_BUFFER, 0, buffer);
    glGenQueries(1, &query);
    isCounting = true;
}

PixelTally::~PixelTally() {
    isCounting = false;
    glDeleteBuffers(1, &buffer);
    glDeleteQueries(1, &query);
}

PixelTally::Counts PixelTally::Take() {
    const std::array<uint32_t, 3> nothing{};
    std::array<uint32_t, 3> counts{};
    glBindBuffer(GL_SHADER_STORAGE_BUFFER, buffer);
    glGetBufferSubData(GL_SHADER_STORAGE_BUFFER, 0, sizeof counts, counts.data());
    glBufferSubData(GL_SHADER_STORAGE_BUFFER, 0, sizeof nothing, nothing.data());
    return {counts[0], counts[1], counts[2], std::exchange(texels, 0)};
}

PixelTally::ShadowPass::ShadowPass() {
    if (isCounting) glBeginQuery(GL_SAMPLES_PASSED, query);
}

PixelTally::ShadowPass::~ShadowPass() {
    if (!isCounting) return;
    glEndQuery(GL_SAMPLES_PASSED);
    GLuint drawn = 0;
    glGetQueryObjectuiv(query, GL_QUERY_RESULT, &drawn);
    texels += drawn;
}

}  // namespace engine
