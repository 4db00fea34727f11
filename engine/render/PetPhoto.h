#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/render/Renderer.h"

namespace engine {

/// Somebody posing for a picture.
struct PetPhoto {
    std::vector<Figure> figures;
    Shot shot;
};

/// "pet_" + coat sits for a full picture, "face_" + coat for a portrait; ":" + body type may follow ("pet_gold:big").
/// An outfit instead of a coat brings the park visitor who wears it. Nothing for other names.
std::optional<PetPhoto> PosePet(std::string_view name);

/// Puts a figure into the first pose of a clip; `set` is the clip set of its model ("cat", "visitor").
void PoseLikeClip(Figure& figure, std::string_view set, std::string_view clip);

}  // namespace engine
