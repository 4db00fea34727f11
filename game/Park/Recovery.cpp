#include "game/Park/Recovery.h"

#include "game/Economy/TimeManager.h"

Recovery::Recovery(std::string stampKey, CurrencyType currency, int seconds, int most)
    : stamp(std::move(stampKey)), currency(currency), seconds(seconds), most(most) {
    if (!stamp.Exists()) return;
    began = DateTime::Parse(stamp.Get());
    if (!began) Begin();  // the saved time is damaged: begin a new period, or the currency would never come back
}

void Recovery::Tick(float delta) {
    checkTimer -= delta;
    if (checkTimer <= 0) CheckRecover();
}

void Recovery::Begin() {
    began = TimeManager::UtcNow();
    stamp.Set(began->Text());
}

void Recovery::MakeStamp() {
    if (!began) Begin();
}

void Recovery::CheckRecover() {
    checkTimer = 1;
    if (!began) return;
    const double passed = (TimeManager::UtcNow() - *began).TotalSeconds();
    if (passed < 0) return Begin();  // the device's clock has been set back
    if (passed < seconds) return;
    const int balance = Balance();
    began.reset();
    stamp.Delete();
    if (balance >= most) return;
    CurrencyManager::Instance()->AddCurrencyValue(currency, 1);
    if (balance + 1 < most) MakeStamp();
}
