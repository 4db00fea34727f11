#pragma once
#include "game/Views/Menu.h"

/// Says goodbye to those who have visited the park.
class RavidoduzsClosingMenu final : public Menu {
public:
    void Initialize() override;
    void Show() override;
    void Hide() override;
};
