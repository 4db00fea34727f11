#pragma once
#include "engine/Prelude.h"

/// On a figure of which a window shows a picture: it wears what the park's player wears, and a sticker's white edge.
class PlayersDouble final : public Component {
public:
    void OnEnabled() override;
};
