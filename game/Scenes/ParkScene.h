#pragma once
#include "engine/Prelude.h"

/// What the park asks of the parts that it shares with the house.
class ParkScene final : public Component {
public:
    /// For the park's home button.
    void ShowGoHomeMenu();
    METHODS(ShowGoHomeMenu)

    void OnStart() override;
};
