#pragma once
#include <optional>
#include <string_view>

#include "engine/render/Renderer.h"

namespace engine {

/// Somebody or something posing for a picture.
struct Photo {
    Figure figure;
    Shot shot;
};

/// For the names of PictureStore::Find(); nothing for unknown ones.
std::optional<Photo> PosePhoto(std::string_view name);

/// Puts a figure into the first pose of a clip; `set` is the clip set of its model ("cat", "visitor").
void PoseLikeClip(Figure& figure, std::string_view set, std::string_view clip);

}  // namespace engine
