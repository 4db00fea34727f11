#pragma once
#include "game/Offers/OfferProducts.h"
#include "game/Shop/ItemsHandler.h"

/// Changes a product to its next price when an offer for it is shown for the first time on a day. The very first time
/// only saves the day.
class DailySegmentChanger : public SegmentChanger {
public:
    Corvale::IAP::ShopProductNames IapProductName() const override { return iap->IapProductName(); }
    void Init() override;

    // Set in the scene.
    Ref<SegmentationIAP> iap;
    std::vector<Ref<OfferMenu>> menus;  // the offers that count
    FIELDS(iap, menus)
    void Check(ContentCheck& check) const override { check.Needs(iap, "iap"); }

protected:
    virtual const char* SaveKey() const = 0;
    virtual void SetNextSegment() { iap->SetNextSegment(); }
    void OfferShown();
};

class NoAdsSegmentChanger final : public DailySegmentChanger {
public:
    Ref<SegmentationIAP> noAdsWithBonusIap;  // its price falls together with that of `iap`
    FIELDS(noAdsWithBonusIap)

protected:
    const char* SaveKey() const override { return "NoAdsSegmentChangerLastDay"; }
    void SetNextSegment() override;
};

/// For the special cats. A call on the telephone also counts as an offer. Each cat that the player buys makes the rest
/// cheaper at once.
class MemeCatsSegmentChanger final : public DailySegmentChanger {
public:
    void Init() override;

protected:
    const char* SaveKey() const override { return "MemeCatsSegmentChangerLastDay"; }

private:
    void PetBought() { SetNextSegment(); }
};
