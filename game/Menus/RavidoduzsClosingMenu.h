#pragma once
#include "game/Views/Menu.h"

/// Says goodbye to those who have visited the park.
class RavidoduzsClosingMenu final : public SoundingMenu {
public:
    void Initialize() override;

private:
    /// There is more to play elsewhere.
    void ButtonRavidoduzs();
};
