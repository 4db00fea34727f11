// Pets and visitors posing for the pictures of windows and cards: "pet_milk" sits, "face_milk" is its portrait,
// "blink_milk" the same with its eyes closed, "emoji_wave" a visitor in the middle of a gesture. A colon can follow
// with the size of the body, as in "pet_gold:big", or with the outfit for a gesture, as in "emoji_wave:bear".
#include <glm/gtc/matrix_transform.hpp>

#include "engine/Prelude.h"
#include "engine/render/Photo.h"

namespace {

enum class Portrait { Whole, Face, FaceAsleep };

std::optional<Photo> PosePet(std::string_view coat, std::string_view body, Portrait portrait) {
    const ColorSet* set = Palette::Get().FindSet(coat);
    if (!set) return std::nullopt;

    Photo photo;
    const bool isVisitor = set->kind == "outfits", isCreature = coat == "catnap";
    Figure figure(isVisitor ? "visitor" : isCreature ? "catnap" : "cat", body, coat);
    if (isVisitor)
        PoseLikeClip(figure, "visitor", "stand");
    else
        PoseLikeClip(figure, "cat", isCreature ? "catnap_sit" : "sit");

    if (portrait == Portrait::FaceAsleep) {
        for (const char* lid : {"LidL", "LidR"})
            if (const int node = figure.FindNode(lid); node >= 0) figure.Pose().nodes[size_t(node)].turn = {100, 0, 0};
        figure.Update();
    }

    if (portrait == Portrait::Whole) {
        photo.shot = Shot::Frame(figure, {-0.35f, 0.2f, 1});
    } else {
        // Measures of a cat of usual size; the others are so much bigger.
        const float size = isVisitor ? 3.5f : figure.Source().scale, halfWidth = 0.165f * size,
                    distance = halfWidth / std::tan(glm::radians(10.0f));
        const Vec3 center = Vec3(figure.NodeMatrix(figure.FindNode("Head"))[3]) + Vec3(0, 0.085f, 0.02f) * size;
        photo.shot = Shot::LookAt(center + Normalized(Vec3(-0.18f, 0.06f, 1)) * distance, center, 20, 1,
                                  distance * 0.3f, distance * 3);
        photo.shot.shadowReach = size;
    }
    photo.figure = std::move(figure);
    return photo;
}

std::optional<Photo> PoseGesture(std::string_view clip, std::string_view outfit) {
    Photo photo;
    photo.figure = Figure("visitor", "", outfit.empty() ? "player" : outfit);
    if (!PoseLikeClip(photo.figure, "visitor", clip, 0.5f)) return std::nullopt;
    photo.shot = Shot::Frame(photo.figure, {-0.25f, 0.12f, 1});
    return photo;
}

PHOTO_POSER("pet", [](std::string_view coat, std::string_view body) { return PosePet(coat, body, Portrait::Whole); })
PHOTO_POSER("face", [](std::string_view coat, std::string_view body) { return PosePet(coat, body, Portrait::Face); })
PHOTO_POSER("blink",
            [](std::string_view coat, std::string_view body) { return PosePet(coat, body, Portrait::FaceAsleep); })
PHOTO_POSER("emoji", PoseGesture)

}  // namespace
