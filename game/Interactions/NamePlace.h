#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Decides where the name of a thing stands on the screen: usually right over the thing, and elsewhere when it would
/// cover a pet's face, a sign such as a wish's bubble, or the HUD's cards.
class NamePlace {
public:
    /// The middle of the name, in units of the interface like `size`, the size of the name. The place depends on the
    /// last one, so that the name does not jump; assign `{}` to this object before you ask about another thing.
    /// `isPetCarried` tells that the player carries a pet, whose face is where the name would usually stand.
    Vec2 Find(const Component& thing, Vec2 size, const CameraView& camera, bool isPetCarried);

private:
    enum Place { Over, On, Under, OverBubble, Beside, FartherBeside };
    /// What a name would cover in some place, the least important first. Sign means a sign over a thing or pet, or a
    /// card of the HUD.
    enum class Hidden { Nothing, Body, Face, Sign };
    /// In pixels.
    static Hidden Covers(Vec2 middle, Vec2 size, const CameraView& camera, const Entity& named);
    /// What of a pet the ray meets. The face is tested by itself, because a pet that eats or plays holds it far in
    /// front of its body.
    static Hidden PetAt(const ViewRay& ray);
    static bool IsUnderHud(Vec2 middle, Vec2 size);
    /// The place, moved into the part of the screen that is free for names.
    static Vec2 Kept(Vec2 place);

    static constexpr float GAP = 39;           // from the thing to the name's middle
    static constexpr float HIGHEST = 0.8f;     // share of the screen's height above which no name stands
    static constexpr float FREE_SIDE = 0.25f;  // share of the screen's width at each side, where cards and buttons lie
    static constexpr float FARTHEST = 6;       // metres; faces of pets further away are too small to matter
    static constexpr int64_t LOOKS_EVERY = 6;  // frames between two searches, because a search is slow
    static constexpr double PASSING = 1;       // seconds for which a pet may run through a name, which would jump about
    Place place = Over;
    double freeUntil = 0;  // when a pet has been behind the name for too long
    int64_t nextLook = 0;  // the frame of the next search for a better place
};
