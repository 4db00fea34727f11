#pragma once
#include "game/Effects/Spot.h"

/// Where pets sleep. They leave dirt behind, and lie down only in a clean bed.
class PetBed final : public Component {
public:
    bool IsClean() const;
    void Dirty(bool state);

    void OnStart() override { Dirty(true); }

    Ref<Entity> sleepingPoint;
    std::vector<Ref<EffectsSystem::Spot>> dirties;
    FIELDS(sleepingPoint, dirties)
};
