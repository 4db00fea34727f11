#pragma once

namespace engine {

enum class Texel { Color, Depth, Number };

/// A texture that is blended between its texels and repeats its edge colour outside. TextureTally counts its memory.
/// With `slices` it is an array of so many.
unsigned CreateTexture(Texel kind, int width, int height, const void* texels = nullptr, int slices = 0);
void DeleteTexture(unsigned texture);

}  // namespace engine
