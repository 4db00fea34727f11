#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"
#include "game/Deliveries/DeliveryManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Saving/SaveHolder.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"
#include "game/SeasonPass/Vavezevi.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "tests/game/RunningGame.h"

namespace {

struct NewFriend : RunningGame {
    bool Click(const char* button) {
        const Ref<Entity> found = Interface::Find(button);
        const Ref<Button> face = found ? found->Get<Button>() : nullptr;
        if (face) face->Click();
        return bool(face);
    }
    std::string Window() const {
        const Ref<View> view = UIManager::Instance()->CurrentView();
        return view ? view->Name() : "";
    }
    bool WaitFor(const std::string& window) {
        return world->RunUntil(15, [&] { return Window() == window; });
    }
    /// Accepts everything in all windows, until no more window opens.
    void AnswerAll() {
        for (int quiet = 0, i = 0; quiet < 8 && i < 80; ++i) {
            world->Run(0.5);
            quiet = Window().empty() ? quiet + 1 : 0;
            for (const char* button : {"buttonGet", "btnClaim", "buttonContinue", "buttonClose", "Close"})
                if (!Window().empty() && Click(button)) break;
        }
    }
    static int CountOf(const std::string& skin) {
        const std::vector<Ref<Pet>> pets = PetsManager::Instance()->GetAllPets();
        return int(std::count_if(pets.begin(), pets.end(), [&](const Ref<Pet>& pet) { return pet->SkinID() == skin; }));
    }
    void SaveAndRestart() {
        SaveHolder::SaveService()->Save(true);
        Start();
    }
};

}  // namespace

TEST_F(NewFriend, ComesOnceWheneverTheGameEnds) {
    struct Step {
        const char* name;
        std::function<void()> play;
    };
    const Step steps[] = {
        {"the hearts still fly", [] {}},
        {"the level is celebrated", [&] { ASSERT_TRUE(WaitFor("LevelUpMenu")); }},
        {"the truck drives", [&] { Click("buttonGet"), world->Run(0.5); }},
        {"the player looks at the road", [&] { ASSERT_TRUE(WaitFor("Vavezevi")); }},
        {"the pet is at the door",
         [&] {
             Click("Close");
             ASSERT_TRUE(WaitFor("DeliveryMenu"));
         }},
        {"its box stands there", [&] { Click("btnClaim"), world->Run(1); }},
    };
    for (size_t end = 0; end < std::size(steps); ++end) {
        SCOPED_TRACE(steps[end].name);
        Stop();
        std::filesystem::remove(folder.File("preferences.db"));
        Start();
        world->Run(1);
        GameController::Instance()->AddScore(5);
        for (size_t i = 0; i <= end; ++i) steps[i].play();
        SaveAndRestart();
        AnswerAll();
        EXPECT_EQ(CountOf("name_pet1"), 1);
        SaveAndRestart();
        AnswerAll();
        EXPECT_EQ(CountOf("name_pet1"), 1) << "nor does it come again";
    }
}

TEST_F(NewFriend, ComesOnceForAnImpatientTapOnItsCard) {
    GameController::Instance()->ShowMainMenu();
    ASSERT_TRUE(WaitFor("Vavezevi"));
    const Ref<VavezeviMark> card = Vavezevi::Instance()->GetMark("Reward1");
    GameController::Instance()->AddScore(5);
    ASSERT_TRUE(world->RunUntil(5, [&] { return card->State() == VavezeviMark::MarkState::Reached; }));
    ASSERT_EQ(Window(), "Vavezevi") << "the hearts still fly";
    world->Run(0.3);
    card->Tap();
    world->Run(2.3);
    AnswerAll();
    EXPECT_EQ(CountOf("name_pet1"), 1);
}

TEST_F(NewFriend, ShowsItselfAgainWhenTheNextOneCameInBetween) {
    const auto welcome = [&](int hearts) {
        GameController::Instance()->AddScore(hearts);
        ASSERT_TRUE(WaitFor("LevelUpMenu"));
        world->Run(1);
        Click("buttonGet");
        ASSERT_TRUE(WaitFor("Vavezevi"));
        Click("Close");
        ASSERT_TRUE(WaitFor("DeliveryMenu"));
    };
    const auto shownCoat = [] { return Scenes::FindEntity("PetStage/Pet")->Get<ModelRenderer>()->coat; };
    ASSERT_NO_FATAL_FAILURE(welcome(5));
    const std::string first = shownCoat();
    ASSERT_NO_FATAL_FAILURE(welcome(12));
    EXPECT_EQ(shownCoat(), first);
}

TEST_F(NewFriend, DrivesBesideTheRoadsTitleHoweverManyComeAtOnce) {
    GameController::Instance()->AddScore(60);
    for (int friends = 1; friends <= 3; ++friends) {
        SCOPED_TRACE(friends);
        ASSERT_TRUE(WaitFor("LevelUpMenu"));
        world->Run(1);
        Click("buttonGet");
        world->Run(1.3);
        const Ref<DeliveryCard> card = Scenes::FindEntity("Flying")->GetInChildren<DeliveryCard>();
        const Ref<Entity> title = Interface::Find("VavezeviMenu/Title");
        ASSERT_TRUE(card && title);
        const Element &picture = *card->Get<Element>(), &words = *title->Get<Element>();
        EXPECT_LT(picture.ToScreen(picture.Size()).x, words.ToScreen(Vec2(0)).x);
        world->Run(1);
    }
}

TEST_F(NewFriend, WaitsAtHomeForWhoeverHasLeftForThePark) {
    const Ref<Entity> panel = SceneManager2::Instance()->panel;
    const Ref<UIManager> views = UIManager::Instance();
    GameController::Instance()->AddScore(5);
    panel->SetActive(true);  // the level ring fills up in the meantime
    ASSERT_TRUE(world->RunUntil(10, [] { return GameController::Instance()->progressionUI->PrevLevel() == 1; }));
    views->ShowHudOf(HudScene::Park);
    panel->SetActive(false);
    world->Run(2);
    EXPECT_EQ(Window(), "");
    views->ShowHudOf(HudScene::House);
    EXPECT_TRUE(WaitFor("LevelUpMenu"));
}

TEST_F(NewFriend, TheLineGoesOnOverAGiftThatThePlayerHasAlready) {
    GameController::Instance()->AddScore(6);
    AnswerAll();
    // The player already has the next reward of the road.
    WardrobeManager::Instance()->SetItemStatus("hat_bow", WardrobeItemStatus::Opened);
    GameController::Instance()->AddScore(11);
    AnswerAll();
    EXPECT_EQ(CountOf("name_pet16"), 1);
}

TEST_F(NewFriend, TheRoadRemembersWhatWasTaken) {
    GameController::Instance()->AddScore(11);
    AnswerAll();
    const auto stateOf = [](const char* id) { return Vavezevi::Instance()->GetMark(id)->State(); };
    EXPECT_EQ(stateOf("hat_bow"), VavezeviMark::MarkState::Reached);
    SaveAndRestart();
    ASSERT_TRUE(world->RunUntil(5, [] { return Vavezevi::Instance()->AreMarksCreated(); }));
    EXPECT_EQ(stateOf("Reward1"), VavezeviMark::MarkState::Done);
    EXPECT_EQ(stateOf("hat_bow"), VavezeviMark::MarkState::Claimed) << "out of its box, but not the player's yet";
    EXPECT_EQ(stateOf("key_bath"), VavezeviMark::MarkState::Claimed);
    EXPECT_EQ(stateOf("Reward3"), VavezeviMark::MarkState::NotReached);
    Vavezevi::Instance()->GetMark("Reward1")->Tap();
    world->Run(2);
    EXPECT_TRUE(DeliveryManager::Instance()->ActiveDeliveries().empty())
        << "a friend who is there already does not come again";
}

TEST_F(NewFriend, TheRoadOpensWhereThePlayerIsHoweverFarThatIs) {
    GameController::Instance()->AddScore(60);
    AnswerAll();
    for (const char* opened : {"for the first time", "again"}) {
        SCOPED_TRACE(opened);
        GameController::Instance()->ShowMainMenu();
        ASSERT_TRUE(WaitFor("Vavezevi"));
        world->Run(0.2);
        const Ref<Entity> player = Interface::Find("VavezeviMenu")->FindDeep("youAreHere");
        EXPECT_NEAR(player->Get<Element>()->ToScreen(Vec2(0)).x, ScreenSize::Get().x / 2, 100);
        AnswerAll();
    }
}

TEST_F(NewFriend, RoadOffersNothingThatWasJustTaken) {
    const Ref<WardrobeManager> wardrobe = WardrobeManager::Instance();
    std::vector<const WardrobeItem*> offers = wardrobe->GetItemsByStatus(WardrobeItemStatus::LockedByAd);
    ASSERT_FALSE(offers.empty());
    for (; offers.size() > 1; offers.pop_back()) wardrobe->SetItemStatus(offers.back()->Id, WardrobeItemStatus::Opened);
    UIManager::Instance()->Show<Vavezevi>();
    ASSERT_TRUE(Interface::Find("getDecorationButton"));

    wardrobe->SetItemStatus(offers.front()->Id, WardrobeItemStatus::Opened);
    EXPECT_FALSE(Interface::Find("getDecorationButton"));
}
