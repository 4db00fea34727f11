#pragma once
#include "engine/Prelude.h"

/// Brings the game's own data up to date: what the player's pets imply of the season pass counts as claimed.
/// Stands above the managers in its scene, because they read what it writes.
class UpdateManager final : public Component {
public:
    void OnCreated() override;

    int version = 2;  // of the data that this game expects
    FIELDS(version)
};
