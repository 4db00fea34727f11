/*
 * Makes GL textures and keeps the count of their memory in step: CreateTexture() enters each one
 * in TextureTally under its GL name, and DeleteTexture() takes it out again.
 */
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/render/TextureTally.h"

namespace engine {

unsigned CreateTexture(Texel kind, int width, int height, const void* texels, int slices) {
    struct Format {
        int stored;
        GLenum channels, type;
        int bytes;
    };
    // Indexed by Texel, so the rows must keep the order of that enum.
    static constexpr Format FORMATS[] = {
        {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},
        {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_FLOAT, 2},
        {GL_R32F, GL_RED, GL_FLOAT, 4},
    };
    const Format& format = FORMATS[int(kind)];
    GLuint texture = 0;
    glGenTextures(1, &texture);
    const GLenum target = slices > 0 ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D;
    glBindTexture(target, texture);
    if (slices > 0)
        glTexImage3D(target, 0, format.stored, width, height, slices, 0, format.channels, format.type, texels);
    else
        glTexImage2D(target, 0, format.stored, width, height, 0, format.channels, format.type, texels);
    // A depth array of 256 by 256 with 4 slices counts as 256 * 256 * 4 * 2 = 524288 bytes.
    TextureTally::Made(texture, int64_t(width) * height * std::max(slices, 1) * format.bytes);
    // GL's default here reads mipmaps, and only level 0 exists, so without this line the texture
    // would be incomplete.
    glTexParameteri(target, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(target, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(target, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(target, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return texture;
}

void DeleteTexture(unsigned texture) {
    TextureTally::Gone(texture);
    glDeleteTextures(1, &texture);
}

}  // namespace engine
