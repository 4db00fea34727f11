#pragma once
#include <string>

#include "game/Economy/CurrencyManager.h"
#include "game/Saving/Saved.h"

/// Refills a currency by itself: one unit each period, up to a limit. The period goes on while the game is closed, but
/// however long that lasts, it brings one unit only.
class Recovery {
public:
    Recovery(std::string stampKey, CurrencyType currency, int seconds, int most);

    /// To be called in every frame. Checks about once a second.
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
