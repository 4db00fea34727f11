#pragma once
#include "engine/Prelude.h"
#include "engine/render/CameraView.h"

/// Where the name of a thing is read: right over it, lower where a pet's face or bubble is, and beside the HUD's cards.
class NamePlace {
public:
    /// For the same thing as before, or for another after `*this = {}`. `size` is that of the name. All in units.
    /// `isPetCarried`: the one in the paws holds its face where a pet's name would stand.
    Vec2 Find(const Component& thing, Vec2 size, const CameraView& camera, bool isPetCarried);

private:
    enum Place { Over, On, Under, OverBubble, Beside, FartherBeside };
    /// What a name would hide, from what matters least. A sign is a bubble, which often holds a face, or a card
    /// that would hide the name.
    enum class Hidden { Nothing, Body, Face, Sign };
    /// In pixels.
    static Hidden Covers(Vec2 middle, Vec2 size, const CameraView& camera);
    /// One that eats or plays holds its face far in front of its body.
    static Hidden PetAt(const ViewRay& ray);
    static bool IsUnderHud(Vec2 middle, Vec2 size);
    /// Within the part of the screen that is free for it.
    static Vec2 Kept(Vec2 place);

    static constexpr float GAP = 39;           // from the thing to the name's middle
    static constexpr float HIGHEST = 0.8f;     // of the screen: things that stand out of it are named lower
    static constexpr float FREE_SIDE = 0.25f;  // of the screen: further out lie the cards and the buttons
    static constexpr float FARTHEST = 6;       // metres: of pets further away one sees no face
    static constexpr int64_t LOOKS_EVERY = 6;  // frames: what lies over the view is much to go through
    Place place = Over;
    int64_t nextLook = 0;  // frame, for a better one
};
