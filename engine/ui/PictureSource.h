#pragma once
#include <string_view>

namespace engine {

/// A model's picture on the graphics card, ready to be drawn by the interface.
struct ModelPicture {
    unsigned texture = 0;       // 0: not there (yet); the interface leaves the place empty
    unsigned whiteTexture = 0;  // the same shape in plain white, for the sticker's edge
    // What of the texture is the picture: upper left and lower right corner.
    float u0 = 0, v0 = 0, u1 = 1, v1 = 1;
};

/// Gives the interface its pictures of models; the code that draws models implements it. The names are those of
/// PictureStore::Find(). Asked every frame for every picture shown.
class PictureSource {
public:
    virtual ~PictureSource() = default;
    virtual ModelPicture Get(std::string_view name) = 0;

    /// Null without one: then pictures stay empty and everything else works.
    static inline PictureSource* current = nullptr;
};

}  // namespace engine
