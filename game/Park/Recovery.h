#pragma once
#include <string>

#include "game/Economy/CurrencyManager.h"
#include "game/Saving/Saved.h"

/// A currency that comes back by itself, one unit a period, up to a limit. The period runs on while the game is closed;
/// a longer absence brings one unit all the same.
class Recovery {
public:
    Recovery(std::string stampKey, CurrencyType currency, int seconds, int most);

    /// Looks about once a second.
    void Tick(float delta);
    void CheckRecover();
    /// Begins a period, unless one runs.
    void MakeStamp();
    /// The balance in whole units.
    int Balance() const { return int(CurrencyManager::Instance()->GetCurrencyValue(currency)); }
    int Most() const { return most; }

private:
    void Begin();

    Saved<std::string> stamp;       // when the running period began, UTC
    std::optional<DateTime> began;  // the same, read once
    CurrencyType currency;
    int seconds, most;
    float checkTimer = 0;
};
