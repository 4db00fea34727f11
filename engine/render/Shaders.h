#pragma once

namespace engine {

/// A linked program; `taps` is how often each of the two shadow maps is read per pixel at most. A tallied one counts for PixelTally.
unsigned BuildModelProgram(int taps, bool isTallied = false);
/// Depth only, for the shadow maps.
unsigned BuildShadowProgram();
/// For flat pictures in the world.
unsigned BuildSpriteProgram();
unsigned LinkProgram(const char* vertexSource, const char* fragmentSource, const char* defines = "");

}  // namespace engine
