#pragma once

namespace engine {

enum class Texel { Color, Depth, Number };

/// Smooth between its texels, and beyond its edges as there. TextureTally counts it.
unsigned CreateTexture(Texel kind, int width, int height, const void* texels = nullptr);
void DeleteTexture(unsigned texture);

}  // namespace engine
