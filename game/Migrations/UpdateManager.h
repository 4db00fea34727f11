#pragma once
#include "engine/Prelude.h"

/// Converts saved games from before the hearts road: the rewards for pets that the player has already are marked as
/// claimed. In its scene it must come before the managers, because these read what it writes.
class UpdateManager final : public Component {
public:
    void OnCreated() override;

    int version = 2;  // version of the data that this game expects
    FIELDS(version)
};
