/*
 * Keeps a product's ownership in step with its price segments, and checks the shop settings
 * against the list of product names. A segmented product takes over the offer of its current
 * segment, whose index is kept in the save.
 */
#include "services/iap/StoreProduct.h"

#include <algorithm>
#include <set>

#include "services/common/Save.h"

namespace Corvale::IAP {

REGISTER(Corvale::IAP::IAPData)

void StoreProduct::SetActive(bool owned) {
    active = owned;
    if (isSegmented && CurrentSegment < int(segments.size())) segments[size_t(CurrentSegment)].active = owned;
}

bool StoreProduct::IsActive() const {
    if (!isSegmented) return active;
    return std::any_of(segments.begin(), segments.end(), [](const Segment& segment) { return segment.active; });
}

void StoreProduct::SetSegment(int index) {
    if (!isSegmented) return;
    if (segments.empty()) throw std::invalid_argument("product " + productName + " has no segments");
    // With three segments, 5 becomes 2 and -1 becomes 0, so a saved index stays usable when
    // segments are removed.
    CurrentSegment = std::clamp(index, 0, int(segments.size()) - 1);
    Save::SetInt(productName + "_segment", CurrentSegment);
    static_cast<StoreOffer&>(*this) = segments[size_t(CurrentSegment)];

    // Ownership does not depend on the chosen price. A product bought at segment 0 stays owned
    // when segment 2 is selected, and takes the receipt of the first owned segment.
    active = false;
    for (const Segment& segment : segments) {
        if (!segment.active) continue;
        active = true;
        receipt = segment.receipt;
        break;
    }
}

void StoreProduct::LoadSegment() {
    // The default 0 also goes through SetSegment, so the product has an offer on the first start.
    if (isSegmented) SetSegment(Save::GetInt(productName + "_segment", 0));
}

StoreProduct& IAPData::Find(ShopProductNames name) {
    for (StoreProduct& product : shopProducts)
        if (product.productName == EnumName(name)) return product;
    throw std::invalid_argument("the shop does not list " + EnumName(name));
}

void IAPData::Check(ContentCheck& check) const {
    std::set<std::string> ids;
    const auto checkId = [&](const std::string& id, const std::string& who) {
        check.That(!id.empty(), who + " has no store id");
        // Ids must be unique across all products, because an order is matched to its product by id
        // alone.
        check.That(ids.insert(id).second, who + " shares the store id '" + id + "'");
    };
    for (const StoreProduct& product : shopProducts) {
        check.That(EnumValue<ShopProductNames>(product.productName).has_value(),
                   "'" + product.productName + "' is no known product: ShopProductNames.h has their names");
        if (!product.isSegmented) {
            checkId(product.idGooglePlay, product.productName);
            continue;
        }
        check.That(!product.segments.empty(), product.productName + " has no segments");
        check.That(product.segments.size() == product.discounts.size(),
                   product.productName + " needs one discount per segment");
        for (const StoreProduct::Segment& segment : product.segments)
            checkId(segment.idGooglePlay, product.productName);
    }
    // The loop above finds entries with unknown names. This one finds names without an entry, for
    // which Find would throw.
    for (const EnumEntry& name : EnumEntries<ShopProductNames>()) {
        const auto hasName = [&](const StoreProduct& product) { return product.productName == name.name; };
        check.That(std::any_of(shopProducts.begin(), shopProducts.end(), hasName),
                   std::string(name.name) + " is not listed");
    }
}

}  // namespace Corvale::IAP
