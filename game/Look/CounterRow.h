#pragma once
#include "engine/Prelude.h"

/// Balances side by side. Of several rows that are switched on, only the latest is shown: the counters of a window
/// replace those of the HUD behind it.
class CounterRow final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void Refresh();
};
