#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/render/Renderer.h"

namespace engine {

/// A photograph that is to be taken: a posed figure and the camera's view of it.
struct Photo {
    Figure figure;
    Shot shot;
};

/// The photograph for a name as in PictureStore::Find(); nothing for an unknown name.
std::optional<Photo> PosePhoto(std::string_view name);

/// Makes the poses for all pictures whose names begin with a certain word and "_". It gets the rest of the name: a name
/// and, after a colon, a variant. When it returns nothing, the whole text is taken as a model's name.
using Poser = std::function<std::optional<Photo>(std::string_view name, std::string_view variant)>;
void AddPoser(std::string word, Poser poser);
#define PHOTO_POSER(word, function) \
    [[maybe_unused]] static const bool REGISTER_JOIN(poser, __COUNTER__) = (::engine::AddPoser(word, function), true);

/// Puts a figure into the pose of a clip, at that share of its length; `set` is the clip set of its model. False when
/// there is no such clip.
bool PoseLikeClip(Figure& figure, std::string_view set, std::string_view clip, float share = 0);

}  // namespace engine
