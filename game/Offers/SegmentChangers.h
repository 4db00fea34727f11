#pragma once
#include "game/Offers/OfferProducts.h"
#include "game/Shop/ItemsHandler.h"

/// Moves to the next price at most once a day, with the first showing of an offer.
/// The very first one only remembers the day.
class DailySegmentChanger : public SegmentChanger {
public:
    Corvale::IAP::ShopProductNames IapProductName() const override { return iap->IapProductName(); }
    void Init() override;

    // Set in the scene.
    Ref<SegmentationIAP> iap;
    std::vector<Ref<OfferMenu>> menus;  // whose showing counts
    FIELDS(iap, menus)
    void Check(ContentCheck& check) const override { check.Needs(iap, "iap"); }

protected:
    virtual const char* SaveKey() const = 0;
    virtual void SetNextSegment() { iap->SetNextSegment(); }
    void OfferShown();
};

class NoAdsSegmentChanger final : public DailySegmentChanger {
public:
    Ref<SegmentationIAP> noAdsWithBonusIap;  // falls together with the other
    FIELDS(noAdsWithBonusIap)

protected:
    const char* SaveKey() const override { return "NoAdsSegmentChangerLastDay"; }
    void SetNextSegment() override;
};

/// A call from the telephone counts as a showing.
/// Each cat that the player buys makes the rest cheaper, too, and at once.
class MemeCatsSegmentChanger final : public DailySegmentChanger {
public:
    void Init() override;

protected:
    const char* SaveKey() const override { return "MemeCatsSegmentChangerLastDay"; }

private:
    void PetBought() { SetNextSegment(); }
};
