#pragma once
#include "engine/Prelude.h"

/// Balances side by side. Of several rows that are on, only the latest is seen:
/// a window with counters of its own takes the place of those behind it.
class CounterRow final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void Refresh();
};
