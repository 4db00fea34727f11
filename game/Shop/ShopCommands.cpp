// Script commands that buy as a button of the game would.
#include "engine/script/ScriptWords.h"
#include "game/Shop/IAPService.h"

namespace {

using Corvale::IAP::ShopProductNames;

SCRIPT_COMMAND("buy PRODUCT", [](ScriptRun& run, const std::vector<std::string>& words) {
    const std::optional<ShopProductNames> product = EnumValue<ShopProductNames>(words[1]);
    if (!product) return run.Fail("the shop does not list " + words[1]);
    constexpr double PATIENCE = 30;
    run.WaitUntil([&run, product = *product, latest = Time::RealNow() + PATIENCE] {
        if (IAPService::GetProductPrice(product) == IAPService::NO_PRICE) {
            if (Time::RealNow() > latest) run.Fail("the store is closed");
            return false;
        }
        if (IAPService::IsProductValid(product))
            IAPService::InitiatePurchase(product);
        else
            run.Fail("nothing here would give " + EnumName(product));
        return true;
    });
})

/// "-" until the store is connected.
SCRIPT_READING("price PRODUCT", [](const std::vector<std::string>& words) {
    return Node(IAPService::GetProductPrice(Corvale::IAP::API::ConvertNameToShopProduct(words[1])));
})

}  // namespace
