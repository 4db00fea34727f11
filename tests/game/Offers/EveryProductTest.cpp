// What holds for everything that is sold, however new: it comes once, and nothing of it reaches the disk before the shop saves
// it together with the mark that the order is delivered.
#include "engine/platform/Preferences.h"
#include "game/Economy/CurrencyManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Shop/IAPService.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "tests/game/RunningGame.h"

using Corvale::IAP::API;
using Corvale::IAP::ProductType;
using Corvale::IAP::ShopProductNames;

namespace {

struct Belongings {
    int tickets, hearts, wearables, pets;
    bool operator==(const Belongings&) const = default;
    static Belongings Now() {
        return {int(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Ticket)),
                GameController::Instance()->Progression()->Score() + Preferences::GetInt(GameController::HEARTS_DEFERRED_RECEIPT),
                int(WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::Opened).size()), int(PetsManager::Instance()->GetAllPets().size())};
    }
};
std::ostream& operator<<(std::ostream& out, const Belongings& all) {
    return out << all.tickets << " tickets, " << all.hearts << " hearts, " << all.wearables << " to wear, " << all.pets << " pets";
}

using EveryProduct = RunningGame;

}  // namespace

TEST_F(EveryProduct, ComesOnceAndIsSavedOnlyWithItsOrder) {
    ASSERT_TRUE(world->RunUntil(10, [] { return API::IsInitialized() && IAPService::GetProductPrice(ShopProductNames::NoADs) != IAPService::NO_PRICE; }));
    const Belongings atFirst = Belongings::Now();
    for (const EnumEntry& entry : EnumEntries<ShopProductNames>()) {
        SCOPED_TRACE(std::string(entry.name));
        const ShopProductNames name = ShopProductNames(entry.value);
        const Ref<IProduct> product = IAPService::GetProduct<IProduct>(name);
        ASSERT_TRUE(product) << "nobody would give what was paid";
        const Belongings before = Belongings::Now();
        product->OnPurchased();
        const Belongings once = Belongings::Now();
        if (API::GetProductType(name) == ProductType::Consumable) {
            EXPECT_FALSE(once == before);
            continue;
        }
        product->OnRestored();  // as at every start
        product->OnRestored();
        EXPECT_EQ(Belongings::Now(), once);
    }
    EXPECT_GT(Belongings::Now().pets, atFirst.pets);
    Start();  // killed before the shop saved
    EXPECT_EQ(Belongings::Now(), atFirst);
}

TEST_F(EveryProduct, IsGivenAtTheNextStartWhenTheGameWasKilledAfterThePayment) {
    const auto waitForShop = [&] {
        ASSERT_TRUE(world->RunUntil(12, [] { return API::IsInitialized() && IAPService::GetProductPrice(ShopProductNames::NoADs) != IAPService::NO_PRICE; }));
    };
    waitForShop();
    Belongings expected = Belongings::Now();
    struct Row { ShopProductNames product; int tickets, hearts, wearables, pets; };
    const Row rows[] = {{ShopProductNames::NoAdsSegmentsWithBonus, 30, 0, 1, 0},
                        {ShopProductNames::HelloweenCatsPack, 0, 0, 3, 3},
                        {ShopProductNames::HeartsPack4, 0, 150, 0, 0}};
    for (const Row& row : rows) {
        SCOPED_TRACE(EnumName(row.product));
        IAPService::InitiatePurchase(row.product);
        StoreService::AnswerDialog(true);
        expected = {expected.tickets + row.tickets, expected.hearts + row.hearts, expected.wearables + row.wearables, expected.pets + row.pets};
        for (int start = 0; start < 2; ++start) {
            Start();
            waitForShop();
            world->Run(5);
            EXPECT_EQ(Belongings::Now(), expected);
        }
    }
}
