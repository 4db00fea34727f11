#pragma once

namespace engine {

/// How the edges of shadows are blurred.
/// Pictures show things so near that the texels of the maps are small beside the blur.
enum class ShadowGrain { Screen, Picture };

/// Builds the program that draws models. With `isTallied` it also counts its work for PixelTally.
unsigned BuildModelProgram(ShadowGrain grain, bool isTallied = false);
/// Depth only, for the shadow maps.
unsigned BuildShadowProgram(bool isBehindWalls = false);
/// For flat pictures in the world.
unsigned BuildSpriteProgram();
unsigned LinkProgram(const char* vertexSource, const char* fragmentSource, const char* defines = "");

}  // namespace engine
