#pragma once
#include "game/Views/Menu.h"

/// Says goodbye to players who have visited the park.
class RavidoduzsClosingMenu final : public SoundingMenu {
public:
    void Initialize() override;

private:
    /// Opens the window with other games.
    void ButtonRavidoduzs();
};
