#pragma once
#include "game/Views/Menu.h"

/// Asks the player in the park whether to go back to the house.
class GoHomeMenu final : public Menu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

private:
    void GoHomeHandler();
    void Close();
};
