#include "game/Offers/SegmentChangers.h"

#include "game/Economy/TimeManager.h"

REGISTER(DailySegmentChanger, SegmentChanger)
REGISTER(NoAdsSegmentChanger, DailySegmentChanger)
REGISTER(MemeCatsSegmentChanger, DailySegmentChanger)

void DailySegmentChanger::Init() {
    for (const Ref<OfferMenu>& menu : menus) {
        if (!menu) continue;
        const Callback<std::string> shown(this, &DailySegmentChanger::OfferShown);
        menu->OnShow.RemoveAll(shown);  // the store may connect more than once
        menu->OnShow.Add(shown);
    }
}

void DailySegmentChanger::OfferShown() {
    const Saved<int> lastDay(SaveKey(), -1);
    const int today = TimeManager::UtcNow().DayOfYear();
    const int last = lastDay.Get();
    if (last == today) return;
    if (last >= 0) SetNextSegment();
    lastDay.Set(today);
}

void NoAdsSegmentChanger::SetNextSegment() {
    DailySegmentChanger::SetNextSegment();
    if (noAdsWithBonusIap) noAdsWithBonusIap->SetNextSegment();
}

void MemeCatsSegmentChanger::Init() {
    DailySegmentChanger::Init();
    if (const Ref<IUniquePetsPack>& pack = IUniquePetsPack::instance) {
        pack->OnBeforeTryBuy.RemoveAll(this, &MemeCatsSegmentChanger::OfferShown);
        pack->OnBeforeTryBuy.Add(this, &MemeCatsSegmentChanger::OfferShown);
    }
    for (const Ref<IAP>& pet : iap->relatedPurchases) {
        if (!pet) continue;
        pet->OnClaimed.RemoveAll(this, &MemeCatsSegmentChanger::PetBought);
        pet->OnClaimed.Add(this, &MemeCatsSegmentChanger::PetBought);
    }
}
