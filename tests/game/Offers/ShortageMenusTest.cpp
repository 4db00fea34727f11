#include "game/Offers/ShortageMenus.h"

#include "engine/ui/Interface.h"
#include "game/Views/UIManager.h"
#include "tests/game/RunningGame.h"

namespace {

struct LikesPurse final : Component, ILikes {
    void OnCreated() override { instance = this; }
    void AddLikes(int count) override { likes += count; }
    int likes = 0;
};
REGISTER(LikesPurse)

using ShortageMenusTest = RunningGame;

}  // namespace

TEST_F(ShortageMenusTest, LikesCostWhatTheButtonSaysAndWithoutCoinsThereAreSomeForAnAdvert) {
    const Ref<LikesPurse> purse = Entity::New("Likes")->Add<LikesPurse>();
    const Ref<CurrencyManager> money = CurrencyManager::Instance();
    const Ref<UIManager> views = UIManager::Instance();
    const auto click = [&](const char* name) {
        Interface::Find(name)->Get<Button>()->Click();
        world->Frames(2);
    };
    money->SubtractCurrencyValue(CurrencyType::Coin, 1e6);
    money->SubtractCurrencyValue(CurrencyType::Ticket, 1e6);
    money->AddCurrencyValue(CurrencyType::Coin, 16);

    views->Show<NotEnoughLikesMenu>();
    world->Frames(2);
    EXPECT_EQ(Interface::Find("getLikeByZudorirodurButton")->Get<Button>()->text, "15");
    click("getLikeByZudorirodurButton");
    EXPECT_EQ(purse->likes, 5);
    EXPECT_EQ(money->GetCurrencyValue(CurrencyType::Coin), 1);
    ASSERT_TRUE(world->RunUntil(5, [&] { return !views->IsShowingSomething(); }));

    views->Show<NotEnoughLikesMenu>();
    world->Frames(2);
    click("getLikeByZudorirodurButton");
    EXPECT_TRUE(views->IsShowing<NotEnoughZudorirodurMenu>());
    EXPECT_EQ(purse->likes, 5);
    money->AddCurrencyValue(CurrencyType::Ticket, 1);
    click("getCoinsButton");
    EXPECT_EQ(money->GetCurrencyValue(CurrencyType::Coin), 51);
    EXPECT_FALSE(views->IsShowingSomething());
}

TEST_F(ShortageMenusTest, LikesThatAreStillFlyingAreNotPaidForAgain) {
    const Ref<LikesPurse> purse = Entity::New("Likes")->Add<LikesPurse>();
    const Ref<UIManager> views = UIManager::Instance();
    CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 10);
    views->Show<NotEnoughLikesMenu>();
    world->Frames(2);
    const Ref<Button> button = Interface::Find("getLikesByAdButton")->Get<Button>();
    EXPECT_TRUE(world->RunUntil(5, [&] {
        button->Click();  // an impatient player
        return !views->IsShowingSomething();
    }));
    EXPECT_EQ(purse->likes, 5);
}

TEST_F(ShortageMenusTest, TheWayToTheShopDoesNotLeadBackToTheWardrobe) {
    const Ref<UIManager> views = UIManager::Instance();
    views->Show<Menu>(true, "WardrobeMenu");
    world->Frames(2);
    views->Show<NotEnoughZudorirodurMenu>();
    world->Frames(2);
    Interface::Find("openShopButton")->Get<Button>()->Click();
    world->Frames(2);
    EXPECT_TRUE(views->IsShowing<Menu>("IapShop"));
    views->GoBack();
    world->Frames(2);
    EXPECT_FALSE(views->IsShowingSomething());
}
