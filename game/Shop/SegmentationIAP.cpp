#include "game/Shop/SegmentationIAP.h"

using Corvale::IAP::API;

REGISTER(SegmentationIAP, IAP)
REGISTER(IAPSegmentationCard, SegmentationIAP)
REGISTER(IAPSegmentationNoAdsCard, IAPSegmentationCard)

void SegmentationIAP::InternalInit() {
    SetSegment(std::clamp(LastSegment().Get(), 0, std::max(API::GetSegmentsCount(iapProductName) - 1, 0)));
    for (const Ref<IHaveButtonBuy>& seller : GetActionBuy()) {
        if (!seller) continue;
        seller->OnShow.RemoveAll(this, &SegmentationIAP::Shown);  // the store may connect more than once
        seller->OnTryBuy.RemoveAll(this, &SegmentationIAP::Tried);
        seller->OnShow.Add(this, &SegmentationIAP::Shown);
        seller->OnTryBuy.Add(this, &SegmentationIAP::Tried);
    }
}

void SegmentationIAP::Shown(const std::string& placement) { ReportSegment(placement, "show_", GetSegmentIndex()); }
void SegmentationIAP::Tried(const std::string& placement) {
    offerPlacement = placement;
    offerSegment = GetSegmentIndex();
    Buy();
}

void SegmentationIAP::SetSegment(int index) {
    API::SetSegment(iapProductName, index);
    Refresh();
}
void SegmentationIAP::SetNextSegment() {
    API::SetNextSegment(iapProductName);
    Refresh();
}
void SegmentationIAP::Refresh() {
    if (GetSegmentIndex() != LastSegment().Get()) LastSegment().Set(GetSegmentIndex());
    RefreshPrice();
}

void SegmentationIAP::ReportSegment(const std::string& placement, const std::string& what, int segment) const {
    const size_t price = size_t(std::max(segment, 0));
    if (!placement.empty() && price < placementPostfixes.size())
        ReportOffer(placement, what + placementPostfixes[price]);
}

// ---- sold by a card ----

std::vector<Ref<IHaveButtonBuy>> IAPSegmentationCard::GetActionBuy() const { return {Ref<IHaveButtonBuy>(itemCard)}; }

void IAPSegmentationCard::Keep() {
    if (itemCard) itemCard->Hide();
}
void IAPSegmentationCard::TakeBack() {
    if (itemCard) itemCard->Show();
}

void IAPSegmentationNoAdsCard::Keep() {
    IAPSegmentationCard::Keep();
    parts.Keep();
}
void IAPSegmentationNoAdsCard::TakeBack() {
    IAPSegmentationCard::TakeBack();
    parts.TakeBack();
}
void IAPSegmentationNoAdsCard::Announce(bool isNew) {
    if (isNew) PurchaseCards::Instance()->ShowImagePurchase(Face());
}
