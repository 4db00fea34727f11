/*
 * A bed counts as clean when no spot in its list is active, so empty slots and an empty list are
 * clean too.
 */
#include "game/Care/PetBed.h"

#include <algorithm>

REGISTER(PetBed)

bool PetBed::IsClean() const {
    return std::none_of(dirties.begin(), dirties.end(),
                        [](const Ref<EffectsSystem::Spot>& spot) { return spot && spot->IsActive(); });
}

void PetBed::Dirty(bool state) {
    for (const Ref<EffectsSystem::Spot>& spot : dirties)
        if (spot) state ? spot->Appear() : spot->Disappear();
}
