// Tests for every product of the shop, including new ones. The player must get each product exactly once, and nothing
// of it may be saved before the shop saves it together with the note that the order was delivered.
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
                GameController::Instance()->Progression()->Score() +
                    Preferences::GetInt(GameController::HEARTS_DEFERRED_RECEIPT),
                int(WardrobeManager::Instance()->GetItemsByStatus(WardrobeItemStatus::Opened).size()),
                int(PetsManager::Instance()->GetAllPets().size())};
    }
};
std::ostream& operator<<(std::ostream& out, const Belongings& all) {
    return out << all.tickets << " tickets, " << all.hearts << " hearts, " << all.wearables << " to wear, " << all.pets
               << " pets";
}

bool IsShopOpen() {
    return API::IsInitialized() && IAPService::GetProductPrice(ShopProductNames::NoADs) != IAPService::NO_PRICE;
}

using EveryProduct = RunningGame;

}  // namespace

TEST_F(EveryProduct, ComesOnceAndIsSavedOnlyWithItsOrder) {
    ASSERT_TRUE(world->RunUntil(10, IsShopOpen));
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
    Start();  // restarts the game before the shop has saved
    EXPECT_EQ(Belongings::Now(), atFirst);
}

TEST_F(EveryProduct, IsGivenOnceWheneverTheGameIsKilledAfterThePayment) {
    const auto waitForShop = [&] { ASSERT_TRUE(world->RunUntil(12, IsShopOpen)); };
    using Name = ShopProductNames;
    struct Row {
        Name product;
        int tickets = 0, hearts = 0, wearables = 0, pets = 0;
    };
    const Row rows[] = {{Name::TicketsPack1, 10},
                        {Name::TicketsPack2, 30},
                        {Name::TicketsPack3, 100},
                        {Name::AutomationFood},
                        {Name::AutomationWater},
                        {Name::AutomationPetTray},
                        {Name::KittyIsland},
                        {Name::NoADs},
                        {Name::NoAdsSegments},
                        {Name::NoAdsSegmentsWithBonus, 30, 0, 1},
                        {Name::HelloweenCatsPack, 0, 0, 3, 3},
                        {Name::HelloweenCatsPackNoAds},
                        {Name::UniquePet1, 0, 0, 0, 1},
                        {Name::UniquePet2, 0, 0, 0, 1},
                        {Name::MemeCatsPack, 10, 0, 0, 2},
                        {Name::Subscribe, 0, 0, 0, 1},
                        {Name::PremiumPack},
                        {Name::HeartsPack2, 0, 30},
                        {Name::HeartsPack3, 0, 80},
                        {Name::HeartsPack4, 0, 150}};
    waitForShop();
    Belongings expected = Belongings::Now();
    int frames = 0;  // frames between the payment and the end of the game; the order is confirmed after three
    for (const Row& row : rows) {
        SCOPED_TRACE(EnumName(row.product) + ", killed after " + std::to_string(frames) + " frames");
        IAPService::InitiatePurchase(row.product);
        StoreService::AnswerDialog(true);
        world->Frames(frames);
        frames = (frames + 1) % 4;
        expected = {expected.tickets + row.tickets, expected.hearts + row.hearts, expected.wearables + row.wearables,
                    expected.pets + row.pets};
        Start();
        waitForShop();
        world->Run(5);
        EXPECT_EQ(Belongings::Now(), expected);
    }
}
