/*
 * Turns each offer in the settings into a store listing and opens the test store with them,
 * together with a file path for its orders.
 */
#include "services/iap/PlayMoneyShop.h"

#include "engine/platform/AppInfo.h"

namespace Corvale::IAP::Internal {

void OpenPlayMoneyShop(const IAPData& data) {
    std::vector<StoreListing> shelves;
    const auto add = [&](const StoreOffer& offer, const StoreProduct& product) {
        StoreListing listing;
        listing.id = offer.idGooglePlay;
        listing.kind = product.GetProductType();
        listing.title = offer.localizedTitle.empty() ? product.productName : offer.localizedTitle;
        listing.description = offer.localizedDescription;
        listing.price = Decimal::Of(offer.price);
        // A price of 2.5 is shown as $2.50.
        listing.priceText = Format("${0:F2}", offer.price);
        shelves.push_back(listing);
    };
    for (const StoreProduct& product : data.shopProducts) {
        // The same choice as in OnConnected, so the ids the manager asks for are on the shelves.
        if (!product.isSegmented) add(product, product);
        for (const StoreProduct::Segment& segment : product.segments) add(segment, product);
    }
    StoreService::Open(std::move(shelves), AppInfo::SavePath("store-orders.txt"));
}

}  // namespace Corvale::IAP::Internal
