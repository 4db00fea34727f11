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

/// Where the interface gets its pictures of models; implemented by the code that draws models. The names are those of
/// PictureStore::Find(). It is called in every frame for every picture that is shown.
class PictureSource {
public:
    virtual ~PictureSource() = default;
    virtual ModelPicture Get(std::string_view name) = 0;

    /// The source in use. When it is null, pictures stay empty and everything else works.
    static inline PictureSource* current = nullptr;
};

}  // namespace engine
