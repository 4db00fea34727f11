#pragma once
#include "engine/Prelude.h"

/// For a figure whose picture a window shows: dresses it like the player in the park and gives it a white edge like a
/// sticker.
class PlayersDouble final : public Component {
public:
    void OnEnabled() override;
};
