#pragma once
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Shop/Products.h"

/// A product that is sold at several prices, one after the other.
/// Which one holds is remembered; a SegmentChanger moves on.
class SegmentationIAP : public IAP {
public:
    void SetSegment(int index);
    void SetNextSegment();
    int GetSegmentIndex() const { return Corvale::IAP::API::GetCurrentSegmentIndex(iapProductName); }

    int defaultSegmentIndex = 0;
    std::vector<std::string> placementPostfixes;  // one a price: how its offers are reported
    FIELDS(defaultSegmentIndex, placementPostfixes)

protected:
    /// What sells it; null for nothing.
    virtual std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const = 0;
    void InternalInit() override;
    Saved<int> ClaimedFlag() const override { return {iapName + "segmentation:claimed"}; }
    /// That an offer has sold it, and at which price; nothing when none did.
    void ReportConversion() const { ReportSegment(offerPlacement, "conversion_", offerSegment); }

    std::string offerPlacement;  // where the last try began

private:
    /// "show_full_price", "conversion_discount_30"; nothing for a price without a word of its own.
    void ReportSegment(const std::string& placement, const std::string& what, int segment) const;
    int offerSegment = 0;  // the price then: what it brings may move it on
    Saved<int> LastSegment() const { return {"LastSegment" + iapName, defaultSegmentIndex}; }
    void Refresh();
    void Shown(const std::string& placement);
    void Tried(const std::string& placement);
};

/// Sold by a card of the shop, which leaves with it.
class IAPSegmentationCard : public SegmentationIAP {
public:
    Ref<ShopItemCard> itemCard;
    FIELDS(itemCard)

protected:
    std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const override;
    void Keep() override;
    void TakeBack() override;
};

/// No scene has one: in the shop a game without adverts has one price, and offers sell it for less.
class IAPSegmentationNoAdsCard final : public IAPSegmentationCard {
public:
    NoAdsParts parts;
    FIELDS(parts)

protected:
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;
};
