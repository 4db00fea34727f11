#pragma once

namespace engine {

/// A linked program; `taps` is how often each of the two shadow maps is read per pixel.
unsigned BuildModelProgram(int taps);
/// Depth only, for the shadow maps.
unsigned BuildShadowProgram();
/// For flat pictures in the world.
unsigned BuildSpriteProgram();
unsigned LinkProgram(const char* vertexSource, const char* fragmentSource, const char* defines = "");

}  // namespace engine
