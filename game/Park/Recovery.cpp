#include "game/Park/Recovery.h"

#include "game/Economy/TimeManager.h"

void Recovery::Tick(float delta) {
    checkTimer -= delta;
    if (checkTimer <= 0) CheckRecover();
}

void Recovery::MakeStamp() {
    if (!stamp.Exists()) stamp.Set(TimeManager::UtcNow().Text());
}

void Recovery::CheckRecover() {
    checkTimer = 1;
    if (!stamp.Exists()) return;
    const std::optional<DateTime> began = DateTime::Parse(stamp.Get());
    if (!began || *began > TimeManager::UtcNow()) {  // a damaged save, or a clock that was ahead, must not stop it for ever
        stamp.Set(TimeManager::UtcNow().Text());
        return;
    }
    if ((TimeManager::UtcNow() - *began).TotalSeconds() < seconds) return;
    const int balance = Balance();
    stamp.Delete();
    if (balance >= most) return;
    CurrencyManager::Instance()->AddCurrencyValue(currency, 1);
    if (balance + 1 < most) MakeStamp();
}
