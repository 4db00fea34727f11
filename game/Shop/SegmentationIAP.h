#pragma once
#include "game/Shop/IHaveButtonBuy.h"
#include "game/Shop/Products.h"

/// A product with several prices, of which one is valid at a time. The index of the present price, the segment, is
/// saved. A `SegmentChanger` decides when the next one begins.
class SegmentationIAP : public IAP {
public:
    void SetSegment(int index);
    void SetNextSegment();
    int GetSegmentIndex() const { return Corvale::IAP::API::GetCurrentSegmentIndex(iapProductName); }

    int defaultSegmentIndex = 0;
    std::vector<std::string> placementPostfixes;  // a word for each price, for analytics
    FIELDS(defaultSegmentIndex, placementPostfixes)

protected:
    /// The buttons that sell it. May contain null.
    virtual std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const = 0;
    void InternalInit() override;
    Saved<int> ClaimedFlag() const override { return {iapName + "segmentation:claimed"}; }
    /// Reports to analytics which offer has sold it, and at which price. Does nothing when no offer did.
    void ReportConversion() const { ReportSegment(offerPlacement, "conversion_", offerSegment); }

    std::string offerPlacement;  // placement of the button that was tapped last

private:
    /// Reports "show_full_price", "conversion_discount_30" and the like. Does nothing for a price without a word.
    void ReportSegment(const std::string& placement, const std::string& what, int segment) const;
    int offerSegment = 0;  // segment when the purchase began, because giving the goods may change it
    Saved<int> LastSegment() const { return {"LastSegment" + iapName, defaultSegmentIndex}; }
    void Refresh();
    void Shown(const std::string& placement);
    void Tried(const std::string& placement);
};

/// Such a product with a card in the shop. The card disappears when the product is sold.
class IAPSegmentationCard : public SegmentationIAP {
public:
    Ref<ShopItemCard> itemCard;
    FIELDS(itemCard)

protected:
    std::vector<Ref<IHaveButtonBuy>> GetActionBuy() const override;
    void Keep() override;
    void TakeBack() override;
};

/// No scene has one, because in the shop a game without adverts has only one price. Offers sell it for less.
class IAPSegmentationNoAdsCard final : public IAPSegmentationCard {
public:
    NoAdsParts parts;
    FIELDS(parts)

protected:
    void Keep() override;
    void TakeBack() override;
    void Announce(bool isNew) override;
};
