#pragma once
#include "game/Items/Item.h"
#include "game/Items/Toss.h"

/// Base of what pets carry about and the player throws.
class LooseToy : public Item {
public:
    /// With false it stays where it is put, as in a pet's paw.
    void SetPhysics(bool value);
    /// Out of the mouth or the paws, to the ground.
    void Drop();
    /// Keeps the toy from being put back to its place (ReturnToPosition) while it is in use.
    void StayOut(bool stays);

    std::string icon;  // in the sign of a pet that wants this very one
    FIELDS(icon)
};

class Toy final : public LooseToy {
public:
    Ref<Entity> inPlaceSettings;  // how it lies in a pet's paw; may be absent
    FIELDS(inPlaceSettings)
};
/// For the pool.
class SwimToy final : public LooseToy {};
class TennisBall final : public LooseToy {};
