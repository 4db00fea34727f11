/*
 * Plays the story of a mother cat and her kitten in a running game, from pregnancy to the day the
 * kitten gets a home. The story is a state machine whose root states are chapters with steps
 * inside; a test jumps to a chapter with ChangeRootState, waits with Reaches for a step, acts and
 * checks what follows. What has to last, such as the mother's id and the used tasks, lies on a
 * blackboard. Begin starts the game again in place of a crash, and objects found before it belong
 * to the old run and must be looked up anew.
 */
#include "engine/platform/Preferences.h"
#include "engine/platform/Translations.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Birth/BirthKeys.h"
#include "game/Birth/BirthOfPetObjectives.h"
#include "game/Birth/GiveAwayCatController.h"
#include "game/Birth/KittenActivator.h"
#include "game/Birth/MaternityBox.h"
#include "game/Birth/WaitingStates.h"
#include "game/Catnap/CatnapChair.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Common/WishTutorials.h"
#include "game/Doors/Door.h"
#include "game/Economy/TimeManager.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Markers/TutorialManager.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/SceneManager2.h"
#include "game/Views/UIManager.h"
#include "game/Wardrobe/WardrobeManager.h"
#include "game/Wishes/WishesManager.h"
#include "tests/game/RunningGame.h"

namespace {

struct KittenStory : RunningGame {
    /// Starts the game without ordinary wishes, so that there is always a pet that can become the mother.
    void Begin() {
        Start();
        WishesManager::Instance()->SetDisabledWishesAutoAdd(true);
        world->Run(0.5);
    }
    // Begin takes the place of the base class's SetUp, so the first run of a test also has the
    // ordinary wishes switched off.
    void SetUp() override { Begin(); }
    // Searched for again at each call, because a restart makes another machine. The result may be
    // null while the scene is not ready.
    Ref<HFSM::HierarchicalFSM> Story() { return SceneObject::Find<HFSM::HierarchicalFSM>(); }
    // Needs a story in the scene. Unlike Step it does not check for null, so call it after the
    // game has begun.
    Blackboard& Memory() { return *Story()->Blackboard(); }
    // Gives an empty string without a story, without a chapter and in a chapter that has no step.
    // Reaches therefore compares the chapter too.
    std::string Step() {
        const Ref<HFSM::State> chapter = Story() ? Story()->CurrentState() : nullptr;
        return chapter && chapter->CurrentSubState() ? chapter->CurrentSubState()->Name() : "";
    }
    // Waits until chapter and step both fit and returns false when the time is over. An empty step
    // stands for a chapter without steps.
    bool Reaches(const std::string& chapter, const std::string& step, double seconds = 90) {
        return world->RunUntil(seconds, [&] {
            // Hides whatever window is open, so that it cannot hold up the story. A test that
            // wants to see a window must wait for it with RunUntil instead.
            if (const Ref<View> calendar = UIManager::Instance()->CurrentView()) UIManager::Instance()->Hide(calendar);
            return Story() && Story()->Chapter() == chapter && Step() == step;
        });
    }
};

}  // namespace

TEST_F(KittenStory, GoesOnInEveryChapterAfterACrash) {
    struct Row {
        const char* chapter;
        const char* step;  // the step that the chapter reaches by itself
        bool hasKitten;
    };
    // A kitten exists from ChildCare on. The rows run one after another in the same save, so each
    // starts with what the earlier ones left on the blackboard.
    const Row rows[] = {{"Locked", "", false},
                        {"WaitPregnancy", "", false},
                        {"Pregnancy", "Task", false},
                        {"BirthTimer", "Countdown", false},
                        {"Childbirth", "Trigger", false},
                        {"ChildCare", "Task", true},
                        {"FreeKitten", "Task", true},
                        {"GiveAway", "Guest", true}};
    for (const Row& row : rows) {
        SCOPED_TRACE(row.chapter);
        world->Run(1);
        Story()->ChangeRootState(std::string(row.chapter));
        ASSERT_TRUE(Reaches(row.chapter, row.step));
        const std::string mother = Memory().GetString(BirthKeys::PREGNANT_CAT);
        // The default of -1 lets the comparison after the restart also hold for chapters that have
        // no kitten yet.
        const int look = Memory().GetInt(BirthKeys::KITTEN_LOOK, -1);
        Story()->Save();
        Begin();
        // After the restart nobody changes the chapter by hand, so the story has to find its way
        // back from the save alone.
        EXPECT_TRUE(Reaches(row.chapter, row.step));
        EXPECT_EQ(Memory().GetString(BirthKeys::PREGNANT_CAT), mother);
        EXPECT_EQ(Memory().GetInt(BirthKeys::KITTEN_LOOK, -1), look);
        EXPECT_EQ(bool(KittenActivator::GetKitten(Memory())), row.hasKitten);
    }
    Story()->ChangeRootState(std::string("Release"));
    ASSERT_TRUE(Reaches("Release", "Free"));
    // Release is not resumed as such: the restarted story is expected one chapter earlier, in
    // FreeKitten.
    Begin();
    EXPECT_TRUE(Reaches("FreeKitten", "Task")) << "mother and kitten lie down again, and then go free";
}

TEST_F(KittenStory, WaitsAgainWithABirthThatWasCutShort) {
    // Player and trigger are looked up at each call, because every restart in the loop replaces
    // them.
    const auto comeNear = [] {
        const Ref<Entity> player = SceneObject::Find<Entity>("Player");
        player->SetPosition(SceneObject::Find<Entity>("ChildbirthTrigger")->Position());
    };
    Story()->ChangeRootState(std::string("Childbirth"));
    ASSERT_TRUE(Reaches("Childbirth", "Trigger"));
    // While the player is moved to the basket, while watching, and when the kitten is there.
    for (const double seconds : {0.2, 2.0, 4.0}) {
        SCOPED_TRACE(seconds);
        comeNear();
        // Also proves that a cutscene cut short by the restart leaves no ban on adverts behind.
        EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::showAds));
        ASSERT_TRUE(Reaches("Childbirth", "Cutscene", 5));
        EXPECT_FALSE(GameActionsManager::Allowed(&GameActionsManager::showAds)) << "an advert would cover the newborn";
        world->Run(seconds);
        Begin();
        // The birth has to start over from its trigger and not continue in the middle of the
        // scene.
        ASSERT_TRUE(Reaches("Childbirth", "Trigger"));
    }
    // This time the birth is not interrupted. The checks below show what the three broken attempts
    // must not have left.
    comeNear();
    EXPECT_TRUE(Reaches("ChildCare", "Task"));
    const Ref<Pet> mother = PetsManager::Instance()->GetPet(Memory().GetString(BirthKeys::PREGNANT_CAT));
    EXPECT_EQ(mother->GetInChildren<AnimatorController>(true)->CurrentClip()->name, "cat/care_kitten");
    // Exactly one: a kitten from an interrupted birth would make it two or more.
    EXPECT_EQ(
        std::ranges::count_if(PetsManager::Instance()->ActivePets(), [](const Ref<Pet>& pet) { return pet->IsKitten; }),
        1);
    // The player is moved during the scene, so control has to be given back at its end.
    EXPECT_TRUE(GameActionsManager::Instance()->playerMovement->IsActionAllowed(nullptr));
}

TEST_F(KittenStory, ShowsTheNewbornOnlyInItsBasket) {
    world->Run(1);
    Story()->ChangeRootState(std::string("ChildCare"));
    ASSERT_TRUE(Reaches("ChildCare", "Kitten"));
    const Ref<Entity> basket = SceneObject::Find<MaternityBox>()->EntityRef();
    bool isSeen = false;
    // The condition describes what must not happen, a visible kitten more than one unit from the
    // basket. It is tested throughout the three seconds, and false is the good result.
    EXPECT_FALSE(world->RunUntil(3, [&] {
        const Ref<Pet> kitten = KittenActivator::GetKitten(Memory());
        isSeen = kitten && kitten->Body()->Enabled();
        return isSeen && glm::distance(kitten->GetEntity().Position(), basket->Position()) > 1;
    }));
    // Holds the value of the last frame. Without it the test would also pass if no kitten had
    // appeared.
    EXPECT_TRUE(isSeen);
}

TEST_F(KittenStory, ShowsMotherAndKittenInTheirBasketAsSoonAsTheHouseAppears) {
    // Both must be within half a unit of the basket, and the kitten's body must be enabled. A
    // missing mother or kitten gives false instead of a crash.
    const auto areInBasket = [&] {
        const Vec3 basket = SceneObject::Find<MaternityBox>()->GetEntity().Position();
        const Ref<Pet> mother = PetsManager::Instance()->GetPet(Memory().GetString(BirthKeys::PREGNANT_CAT));
        const Ref<Pet> kitten = KittenActivator::GetKitten(Memory());
        return mother && glm::distance(mother->GetEntity().Position(), basket) < 0.5f && kitten &&
               kitten->Body()->Enabled() && glm::distance(kitten->GetEntity().Position(), basket) < 0.5f;
    };
    world->Run(1);
    Story()->ChangeRootState(std::string("ChildCare"));
    ASSERT_TRUE(Reaches("ChildCare", "Task"));
    // Calls Start and not Begin, since Begin lets half a second pass and would miss the first
    // moments in which the house is seen.
    Start();
    ASSERT_TRUE(world->RunUntil(5, [] { return SceneManager2::IsHouseSeen(); }));
    world->Frames(3);  // in a window, the loading screen hides the first ones
    EXPECT_TRUE(areInBasket());
    ASSERT_TRUE(Reaches("ChildCare", "Task"));
    EXPECT_TRUE(areInBasket()) << "they stay";
}

TEST_F(KittenStory, CountsTasksOverACrashAndAsksForNoneTwice) {
    world->Run(1);
    Story()->ChangeRootState(std::string("Pregnancy"));
    ASSERT_TRUE(Reaches("Pregnancy", "Task"));
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    // The step is reached before its task has been drawn, so the objective needs a wait of its
    // own.
    ASSERT_TRUE(world->RunUntil(20, [&] { return bool(tasks->CurrentObjective()); }));
    const std::string first = tasks->CurrentObjective()->id;
    const Ref<Pet> mother = tasks->TaskPet();
    tasks->CurrentObjective()->Behaviour()->Satisfied();
    ASSERT_TRUE(Reaches("Pregnancy", "Pause"));
    // For a whole second the mother must not rise above 0.1, although her task is done and the
    // next has not come.
    EXPECT_FALSE(world->RunUntil(1, [&] { return mother->GetEntity().Position().y > 0.1f; })) << "she goes on lying";
    // Nothing is saved by hand here, so the finished task has to be in the save already.
    Begin();
    ASSERT_TRUE(Reaches("Pregnancy", "Task"));
    const Ref<BirthOfPetObjectives> later = Scenes::Find<BirthOfPetObjectives>();
    ASSERT_TRUE(world->RunUntil(20, [&] { return bool(later->CurrentObjective()); }));
    // The first task was marked as used before the crash and may not be drawn again.
    EXPECT_NE(later->CurrentObjective()->id, first);
    later->CurrentObjective()->Behaviour()->Satisfied();
    // One task before the crash and one after it complete the chapter. If the first were lost, the
    // story would go to a pause instead.
    EXPECT_TRUE(Reaches("BirthTimer", "Countdown")) << "two tasks in all";
}

TEST_F(KittenStory, TellsBetweenTasksWhatTheyAreDoing) {
    world->Run(1);
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    const Ref<BirthOfPetView> panel = BirthOfPetView::Find();
    for (const char* chapter : {"Pregnancy", "ChildCare", "FreeKitten"}) {
        SCOPED_TRACE(chapter);
        Story()->ChangeRootState(std::string(chapter));
        ASSERT_TRUE(Reaches(chapter, "Task"));
        // A task may take long to appear, as it depends on where mother or kitten are, so up to 90
        // seconds are allowed.
        ASSERT_TRUE(world->RunUntil(90, [&] { return bool(tasks->CurrentObjective()); }));
        const Ref<WishBehaviour> task = tasks->CurrentObjective()->Behaviour();
        // The wish is first satisfied and then brought to its end, after which the panel praises
        // the player.
        task->Satisfied();
        task->Done();
        ASSERT_TRUE(Reaches(chapter, "Pause"));
        EXPECT_TRUE(panel->wishCompletedDescription->GetEntity().Active());
        // The praise has to give way to the plain description within five seconds, and both must
        // not show together.
        EXPECT_TRUE(world->RunUntil(5, [&] { return panel->onlyDescription->GetEntity().Active(); }))
            << "the next task may be far away";
        EXPECT_FALSE(panel->wishCompletedDescription->GetEntity().Active());
    }
}

TEST_F(KittenStory, DrawsFromAllTasksWhenEachWasDone) {
    world->Run(1);
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    // Marks the kitten tasks as used one by one. Draw must then fall back on the whole list and
    // not come back empty.
    for (const Ref<Objective>& task : tasks->kittenObjectives) Memory().SetBool(BirthKeys::Used(task->id), true);
    EXPECT_TRUE(tasks->Draw(EObjective::Kitten, 0, 2));
    // The numbers say that one of three tasks is done, so two are left. The draw is random, and
    // twenty repetitions make a lucky hit unlikely.
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(tasks->Draw(EObjective::FreeKitten, 1, 3)->id, "free_rage") << "with two left it runs wild for sure";
    Memory().SetBool(BirthKeys::Used("free_rage"), true);
    // Once used, free_rage loses its privilege and must stay out of the draw while other tasks are
    // left.
    for (int i = 0; i < 20; ++i) EXPECT_NE(tasks->Draw(EObjective::FreeKitten, 1, 3)->id, "free_rage");
    tasks->kittenObjectives.clear();
    // Without a single task in the list the answer is null, so a caller has to check it.
    EXPECT_FALSE(tasks->Draw(EObjective::Kitten, 0, 2));
}

TEST_F(KittenStory, WaitsForAMotherOnHolidayAndReplacesOneWhoIsGone) {
    world->Run(1);
    Memory().SetString(BirthKeys::PREGNANT_CAT, "DefaultCat0");
    const Ref<Pet> mother = PetsManager::Instance()->GetPet("DefaultCat0");
    // The pet still exists but is switched off, like one that lives in the archive. The story has
    // to wait for it in the step Mother and not choose another.
    mother->GetEntity().SetActive(false);
    Story()->ChangeRootState(std::string("Pregnancy"));
    world->Run(5);
    EXPECT_EQ(Step(), "Mother");
    mother->GetEntity().SetActive(true);
    EXPECT_TRUE(Reaches("Pregnancy", "Task"));
    // This id belongs to no pet, so waiting would be in vain and the story must choose a new
    // mother by itself.
    Memory().SetString(BirthKeys::PREGNANT_CAT, "NobodyAnyMore");
    Story()->ChangeRootState(std::string("BirthTimer"));
    // Gets 200 seconds instead of the usual 90, because a new mother has to be found and brought
    // before the clock can start.
    EXPECT_TRUE(Reaches("BirthTimer", "Countdown", 200));
    EXPECT_TRUE(PetsManager::Instance()->GetPet(Memory().GetString(BirthKeys::PREGNANT_CAT)));
}

TEST_F(KittenStory, LetsAnotherPetTakeThePlaceOfALostMother) {
    for (const char* chapter : {"Pregnancy", "ChildCare"}) {
        SCOPED_TRACE(chapter);
        Begin();  // both pets are there
        world->Run(1);
        const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
        Story()->ChangeRootState(std::string(chapter));
        ASSERT_TRUE(Reaches(chapter, "Task"));
        // Waits until the task has its pet, so that the mother is lost in the middle of a task.
        ASSERT_TRUE(world->RunUntil(20, [&] { return bool(tasks->TaskPet()); }));
        const std::string lost = Memory().GetString(BirthKeys::PREGNANT_CAT);
        PetsManager::Instance()->UnloadPet(PetsManager::Instance()->GetPet(lost));
        // The chapter has to go back to its first step within one second, and from there to a task
        // with another pet.
        ASSERT_TRUE(Reaches(chapter, "Mother", 1));
        ASSERT_TRUE(Reaches(chapter, "Task"));
        EXPECT_TRUE(world->RunUntil(20, [&] { return bool(tasks->TaskPet()); }));
        world->Run(1);
        const Ref<Pet> mother = PetsManager::Instance()->GetPet(Memory().GetString(BirthKeys::PREGNANT_CAT));
        ASSERT_TRUE(mother);
        EXPECT_NE(mother->Id(), lost);
        // The new mother must have reached her place: within a tenth of a unit of the box's own
        // point.
        EXPECT_LT(
            glm::distance(mother->GetEntity().Position(), Scenes::Find<MaternityBox>()->poi->GetEntity().Position()),
            0.1f);
    }
}

TEST_F(KittenStory, HandsTheKittenOverOnceEvenWithoutOne) {
    world->Run(1);
    Story()->ChangeRootState(std::string("GiveAway"));
    ASSERT_TRUE(Reaches("GiveAway", "Guest"));
    PetsManager::Instance()->UnloadPet(KittenActivator::GetKitten(Memory()));  // as a developer might
    const Ref<GiveAwayCatController> homes = GiveAwayCatController::Instance();
    homes->OnDefaultGiveAway();
    world->Run(1);
    // The second choice comes one second after the first and must have no effect.
    homes->OnIAPGiveAway();
    EXPECT_TRUE(Reaches("WaitPregnancy", ""));
    // One farewell raises the index to 2. A second one would show here or after the ten seconds
    // below.
    EXPECT_EQ(BirthKeys::KittenIndex(Memory()), 2);
    world->Run(10);
    EXPECT_EQ(BirthKeys::KittenIndex(Memory()), 2);
    Story()->ChangeRootState(std::string("FreeKitten"));
    EXPECT_TRUE(Reaches("FreeKitten", "Task"));
    EXPECT_TRUE(KittenActivator::GetKitten(Memory())) << "the next one comes all the same";
}

TEST_F(KittenStory, NothingComesOverTheFarewell) {
    // The visit of the catnap creature ends while the guest takes the kitten. Its window must not open then.
    Saved<std::string>(StringConstants::TimerStartTimeKey)
        .Set((TimeManager::UtcNow() - TimeSpan::Seconds(240)).Text() + "Z");
    SaveHolder::SaveService()->Save();
    Begin();
    Story()->ChangeRootState(std::string("GiveAway"));
    ASSERT_TRUE(Reaches("GiveAway", "Guest"));
    const Ref<CatnapTimer> visit = Scenes::Find<CatnapTimer>();
    // Waits for the last second of the visit, so that its end falls into the farewell that starts
    // next.
    ASSERT_TRUE(world->RunUntil(90, [&] { return visit->_billboard->timeText->text == "0:01"; }));
    const Ref<Element> notice = BirthOfPetView::Find()->guestComingPanel;
    EXPECT_TRUE(notice->GetEntity().Active());
    GiveAwayCatController::Instance()->OnDefaultGiveAway();
    EXPECT_TRUE(world->RunUntil(1, [&] { return !notice->GetEntity().Active(); })) << "nobody knocks any more";
    const auto isOfferThere = [] { return UIManager::Instance()->IsShowing<RewardActivityMenu>("CatnapProlongation"); };
    const Ref<Entity> guest = Scenes::FindEntity("guest");
    // Stops at whichever comes first, the offer or the departure of the guest. The next line tells
    // which it was: a guest still active means that the offer came too early.
    EXPECT_TRUE(world->RunUntil(20, [&] { return isOfferThere() || !guest->Active(); }));
    EXPECT_FALSE(guest->Active()) << "the offer hides it";
    // The guest has gone but the farewell is not over yet, so adverts are still forbidden. They
    // are allowed again by the time the offer is open.
    EXPECT_FALSE(GameActionsManager::Allowed(&GameActionsManager::showAds));
    EXPECT_TRUE(world->RunUntil(5, isOfferThere));
    EXPECT_TRUE(GameActionsManager::Allowed(&GameActionsManager::showAds));
}

TEST_F(KittenStory, LeadsToTheGuestUntilAHomeIsChosen) {
    const Ref<Entity> guest = Scenes::FindEntity("guest");
    const auto isShown = [&] { return TutorialManager::Instance()->AnimationMarkerHasInCat(guest); };
    world->Run(1);
    Story()->ChangeRootState(std::string("GiveAway"));
    ASSERT_TRUE(Reaches("GiveAway", "Guest"));
    EXPECT_TRUE(isShown());
    // Opening the door must not count as having dealt with the guest. Just the choice of a home
    // takes the marker away.
    Scenes::FindEntity("door-yard-fake")->Get<Door>()->OnSwitch();
    world->Run(5);
    EXPECT_TRUE(isShown()) << "the player may have greeted and walked off";
    GiveAwayCatController::Instance()->OnDefaultGiveAway();
    world->Run(1);
    EXPECT_FALSE(isShown());
}

TEST_F(KittenStory, SaysGoodbyeWithoutHoldingUpTheNextKitten) {
    const Ref<BirthOfPetView> panel = BirthOfPetView::Find();
    world->Run(1);
    // The first round lets the goodbye run out, the second starts the next pregnancy while it is
    // still on the panel.
    for (const bool isNextAtOnce : {false, true}) {
        SCOPED_TRACE(isNextAtOnce);
        Story()->ChangeRootState(std::string("GiveAway"));
        ASSERT_TRUE(Reaches("GiveAway", "Guest"));
        // The name has to be noted now, because the kitten is gone when the panel is read.
        const std::string name = KittenActivator::GetKitten(Memory())->LocalizedName();
        world->Run(1);
        GiveAwayCatController::Instance()->OnRewardGiveAway();
        ASSERT_TRUE(Reaches("WaitPregnancy", ""));
        EXPECT_TRUE(panel->view->Active());
        EXPECT_NE(panel->headerDefault->label->text.find(name), std::string::npos);
        EXPECT_EQ(panel->onlyDescription->descriptionLabel->text, Translations::Get("Birth/to_family"));
        if (isNextAtOnce) Story()->ChangeRootState(std::string("Pregnancy"));
        world->Run(10);
        // Without a new chapter the panel closes within ten seconds. With one it has to stay open,
        // as the end of the goodbye must not close what the next chapter shows.
        EXPECT_EQ(panel->view->Active(), isNextAtOnce);
    }
}

TEST_F(KittenStory, GivesNoKittenWhatTheOneBeforeHad) {
    world->Run(1);
    // The kitten is looked up at each use, as the test goes through a restart and then a second
    // kitten.
    const auto kitten = [&] { return KittenActivator::GetKitten(Memory()); };
    const auto hat = [&] {
        WardrobeManagerData worn = WardrobeManager::Instance()->GetWardrobeManagerData(kitten()->Id(), "Cat");
        return worn.ItemKey[WardrobeItemType::Hat];
    };
    Story()->ChangeRootState(std::string("GiveAway"));
    ASSERT_TRUE(Reaches("GiveAway", "Guest"));
    // Name and affection as they were at birth, noted before the test changes them. The second
    // kitten is measured against them.
    const std::string born = kitten()->LocalizedName();
    const float love = kitten()->affection;
    PetsManager::Instance()->SetNewName(kitten()->Id(), "Button");
    WardrobeManager::Instance()->SetItemStatus("hat_bow", WardrobeItemStatus::Opened);
    WardrobeManager::Instance()->SetCharacterEquippedItem(kitten()->Id(), "Cat", "hat_bow");
    Story()->Save();
    Begin();
    ASSERT_TRUE(Reaches("GiveAway", "Guest"));
    // First the counterpart: over a restart the name and the hat have to stay, so they cannot
    // simply be cleared at each start.
    EXPECT_EQ(kitten()->LocalizedName(), "Button") << "it is still the same kitten";
    EXPECT_EQ(hat(), "hat_bow");
    // Raised to the maximum, so that a value handed on to the next kitten would differ clearly
    // from the one at birth.
    kitten()->affection = 1;
    world->Run(1.5);
    GiveAwayCatController::Instance()->OnDefaultGiveAway();
    ASSERT_TRUE(Reaches("WaitPregnancy", ""));
    Story()->ChangeRootState(std::string("FreeKitten"));
    ASSERT_TRUE(Reaches("FreeKitten", "Task"));
    EXPECT_EQ(kitten()->LocalizedName(), born);
    EXPECT_EQ(hat(), "");
    EXPECT_NEAR(kitten()->affection, love, 0.01f);
}

TEST_F(KittenStory, TakesAnUnfinishedTasksSignAwayWithIt) {
    world->Run(1);
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    // Counts the billboards whose target is the kitten. Without a kitten the count is 0, which is
    // why the zero below matters in GiveAway, where the kitten is still there.
    const auto signsOverKitten = [&] {
        const Ref<Pet> kitten = KittenActivator::GetKitten(Memory());
        return std::ranges::count_if(Scenes::FindAll<Billboard>(), [&](const Ref<Billboard>& one) {
            return kitten && one->target == kitten->EntityRef();
        });
    };
    Story()->ChangeRootState(std::string("FreeKitten"));
    ASSERT_TRUE(Reaches("FreeKitten", "Task"));
    // The sign has to be seen first, otherwise its absence after the change of chapter would prove
    // nothing.
    ASSERT_TRUE(world->RunUntil(20, [&] { return signsOverKitten() > 0; }));
    Story()->ChangeRootState(std::string("GiveAway"));
    world->Run(1);
    EXPECT_EQ(signsOverKitten(), 0);
    EXPECT_FALSE(tasks->CurrentObjective());
}

TEST_F(KittenStory, SaysWhatItWaitsForWhileThePlayerCarriesMotherOrKitten) {
    const Ref<TakeItemAbility> paws = SceneObject::Find<TakeItemAbility>("Player");
    const Ref<TutorialManager> signs = TutorialManager::Instance();
    world->Run(1);
    Story()->ChangeRootState(std::string("Pregnancy"));
    // Mother is the step before the task, while the pet is on its way. It is caught here so that
    // the player can pick her up.
    ASSERT_TRUE(Reaches("Pregnancy", "Mother"));
    const Ref<Pet> mother = PetsManager::Instance()->GetPet(Memory().GetString(BirthKeys::PREGNANT_CAT));
    const Ref<DescriptionView> text = BirthOfPetView::Find()->onlyDescription;
    world->Frames(2);
    EXPECT_TRUE(signs->AnimationMarkerHasInCat(mother->EntityRef()));
    paws->Take(mother->Get<Item>());
    world->Run(1);
    // While she is carried she cannot lie down, so the panel has to say what the player should do.
    EXPECT_EQ(text->descriptionLabel->text, Translations::Get("Birth/put_mother_down"));
    paws->Put();
    ASSERT_TRUE(Reaches("Pregnancy", "Task"));
    EXPECT_FALSE(signs->AnimationMarkerHasInCat(mother->EntityRef()));

    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    tasks->UseForcedObjectives = true;
    // Makes the draw certain: with UseForcedObjectives set, the one task with IsForced is chosen.
    // The flag is also cleared on the others.
    for (const Ref<Objective>& task : tasks->freeKittenObjectives) task->IsForced = task->id == "free_rage";
    Story()->ChangeRootState(std::string("FreeKitten"));
    ASSERT_TRUE(Reaches("FreeKitten", "Task"));
    // The kitten can be picked up once it has an Item, so the wait covers that as well as the pet
    // of the task.
    ASSERT_TRUE(world->RunUntil(60, [&] { return tasks->TaskPet() && tasks->TaskPet()->Get<Item>(); }));
    const Ref<Pet> kitten = KittenActivator::GetKitten(Memory());
    paws->Take(kitten->Get<Item>());
    // Picking it up is what fulfils this task, so the story goes to its pause while the kitten is
    // still in the player's paws.
    ASSERT_TRUE(Reaches("FreeKitten", "Pause")) << "caught";
    EXPECT_TRUE(world->RunUntil(20, [&] {
        return text->GetEntity().Active() && text->descriptionLabel->text == Translations::Get("Birth/put_down");
    }));
    paws->Put();
    // The next task gets its pet after the kitten has been put down, so carrying delays the story
    // but does not end it.
    EXPECT_TRUE(world->RunUntil(20, [&] { return bool(tasks->TaskPet()); }));
}

TEST_F(KittenStory, LeadsToItsTaskAfterAnotherWish) {
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    const Ref<IWishTutorials> guide = SceneObject::Find<IWishTutorials>();
    tasks->UseForcedObjectives = true;
    for (const Ref<Objective>& task : tasks->motherObjectives) task->IsForced = task->id.ends_with("_massage");
    world->Run(1);
    const Ref<WishesManager> wishes = WishesManager::Instance();
    // Gives an ordinary wish to a pet that is free, before the story claims one as the mother.
    const Ref<Wish> thirst =
        wishes->SetupWishForced(wishes->GetWish("DrinkWish"), wishes->GetFreeCharacters(false).front(), false);
    ASSERT_TRUE(thirst);
    // The guide must already lead to the first wish, or the check that it stays there would say
    // nothing.
    ASSERT_TRUE(world->RunUntil(20, [&] { return guide->GuidedWish() == thirst->Behaviour; }));
    Story()->ChangeRootState(std::string("Pregnancy"));
    ASSERT_TRUE(Reaches("Pregnancy", "Task"));
    ASSERT_TRUE(world->RunUntil(20, [&] { return bool(tasks->CurrentObjective()); }));
    const Ref<WishBehaviour> task = tasks->CurrentObjective()->Behaviour();
    EXPECT_EQ(guide->GuidedWish(), thirst->Behaviour) << "a new task does not call the player away";
    thirst->Behaviour->Satisfied();
    // As soon as the older wish is fulfilled the guide turns to the waiting task, and after that
    // task it leads nowhere.
    EXPECT_TRUE(world->RunUntil(20, [&] { return guide->GuidedWish() == task; }));
    task->Satisfied();
    EXPECT_TRUE(world->RunUntil(20, [&] { return !guide->GuidedWish(); }));
}

TEST_F(KittenStory, StandsThePlayerBeforeWhomeverItKneads) {
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    tasks->UseForcedObjectives = true;
    // The lists are copied here, but their entries are references, so the flags are set on the
    // real tasks.
    for (const auto& list : {tasks->motherObjectives, tasks->kittenObjectives})
        for (const Ref<Objective>& task : list) task->IsForced = task->id.ends_with("_massage");
    world->Run(1);
    for (const char* chapter : {"Pregnancy", "ChildCare"}) {
        SCOPED_TRACE(chapter);
        Story()->ChangeRootState(std::string(chapter));
        ASSERT_TRUE(Reaches(chapter, "Task"));
        ASSERT_TRUE(world->RunUntil(20, [&] { return bool(tasks->TaskPet()); }));
        tasks->CurrentObjective()->Behaviour()->StartInteraction(nullptr, nullptr);
        world->Run(1);
        const Ref<Entity> player = SceneObject::Find<Entity>("Player");
        // The direction from the player to the pet. Its height is taken out below, since a pet
        // lies lower or higher than the player looks.
        const Vec3 way = tasks->TaskPet()->GetEntity().Position() - player->Position();
        // A dot product of 0.9 allows about 25 degrees to either side of the exact direction.
        EXPECT_GT(glm::dot(player->Forward(), Normalized(AlongGround(way))), 0.9f);
    }
}

TEST_F(KittenStory, LetsMotherAndKittenOpenDoorsOnTheirWay) {
    // Closes the door, puts the pet down at a fixed point and enters the chapter. The pet then has
    // 30 seconds to open the door on its way.
    const auto comesOut = [&](const Ref<Pet>& pet, const char* chapter) {
        const Ref<Door> door = Scenes::FindEntity("door-bed")->Get<Door>();
        door->Disable(false);
        door->SetStateForce(0);
        pet->GetEntity().SetPosition({17.5f, 0, 15});
        // The frames let the new position and the closed door take effect before the pet looks for
        // its way.
        world->Frames(2);
        Story()->ChangeRootState(std::string(chapter));
        return world->RunUntil(30, [&] { return door->isOpened(); });
    };
    world->Run(1);
    // Names the mother in advance, so that the story calls the same pet that is put behind the
    // door.
    Memory().SetString(BirthKeys::PREGNANT_CAT, "DefaultCat0");
    EXPECT_TRUE(comesOut(PetsManager::Instance()->GetPet("DefaultCat0"), "Pregnancy"));
    Story()->ChangeRootState(std::string("FreeKitten"));
    ASSERT_TRUE(Reaches("FreeKitten", "Task"));
    const Ref<BirthOfPetObjectives> tasks = Scenes::Find<BirthOfPetObjectives>();
    tasks->UseForcedObjectives = true;
    for (const Ref<Objective>& task : tasks->freeKittenObjectives)
        task->IsForced = task->id == "free_food";  // its bowl is in the kitchen
    // Enters FreeKitten a second time, because the task of the first visit was drawn before the
    // flags were set.
    EXPECT_TRUE(comesOut(KittenActivator::GetKitten(Memory()), "FreeKitten"));
}

TEST_F(KittenStory, DoesNotWaitAgainForABirthThatWasPaidFor) {
    Story()->ChangeRootState(std::string("BirthTimer"));
    ASSERT_TRUE(Reaches("BirthTimer", "Countdown"));
    Scenes::Find<AwaitTimerStateBehaviour>()->SkipTimer(true);
    // Two frames are enough for the skip to be handled but leave the chapter unfinished, so the
    // restart falls between payment and birth.
    world->Frames(2);
    Begin();  // restarts the game while the clock rings
    EXPECT_TRUE(Reaches("Childbirth", "Trigger"));
}

TEST_F(KittenStory, ShowsOnItsClockWhatTheWindowBehindItAsksFor) {
    Story()->ChangeRootState(std::string("BirthTimer"));
    ASSERT_TRUE(Reaches("BirthTimer", "Countdown"));
    const Ref<CurrencyManager> purse = CurrencyManager::Instance();
    const Ref<TimerView> clock = Scenes::Find<TimerView>();
    for (const float tickets : {0.0f, 1.0f}) {
        SCOPED_TRACE(tickets);
        // Empties the purse first, so that the balance of a round comes from that round alone.
        purse->SubtractCurrencyValue(CurrencyType::Ticket, 99);
        purse->AddCurrencyValue(CurrencyType::Ticket, tickets);
        clock->ShowSkipMenu();
        const Ref<View> window = UIManager::Instance()->CurrentView();
        ASSERT_TRUE(window);
        // The window itself is the measure: whether its ticket button is active decides which
        // picture the clock has to show.
        const bool asksForTicket = window->GetEntity().FindDeep("btnGetTicket")->Active();
        EXPECT_EQ(asksForTicket, tickets > 0);
        EXPECT_EQ(clock->skipButton->picture, asksForTicket ? "ticket" : "video");
        clock->CloseSkipMenu();
    }
}

TEST_F(KittenStory, CallsTheMotherInTheBasketByHerNewName) {
    Story()->ChangeRootState(std::string("BirthTimer"));
    ASSERT_TRUE(Reaches("BirthTimer", "Countdown"));
    PetsManager::Instance()->SetNewName(Memory().GetString(BirthKeys::PREGNANT_CAT), "Queen");
    // The name is read at the moment of asking, so a mother renamed while she lies in the basket
    // must not keep her old one.
    EXPECT_EQ(Scenes::Find<SkipBirthTimerApplyItem>()->interfaceName(), "Queen");
}

TEST(BirthClock, EndsAtItsTimeUnlessThatCannotBe) {
    const DateTime now = DateTime::Of(2026, 12, 23, 6, 0), whole = now + TimeSpan::Minutes(15);
    // The time now is 6:00 and the full wait is 900 seconds, so a fresh countdown ends at 6:15.
    const auto end = [&](const std::string& saved) { return AwaitTimerStateBehaviour::EndOf(saved, now, 900); };
    EXPECT_EQ(end(""), whole);
    // A saved end of 6:03 lies within the fifteen minutes and is kept as it is.
    EXPECT_EQ(end((now + TimeSpan::Minutes(3)).Text()), now + TimeSpan::Minutes(3));
    EXPECT_EQ(end((now - TimeSpan::Days(2)).Text()), now - TimeSpan::Days(2)) << "over while the game was closed";
    // An end one day ahead is further off than the full wait can reach, so the wait begins anew.
    // The text below cannot be read as a date and leads to the same result.
    EXPECT_EQ(end((now + TimeSpan::Days(1)).Text()), whole) << "the clock was set back";
    EXPECT_EQ(end("23. Dezember"), whole);
}

TEST(BirthPanel, ShowsItsBarInParts) {
    PlayWorld world("try/birth-panel.scene");
    world.Frames(2);
    const Ref<SeparatedBar> bar = Scenes::FindAll<SeparatedBar>(true).front();
    const auto lines = [&] {
        int shown = 0;
        // Asks for the line's own state and not for that of its parents, as the bar may lie in a
        // part of the panel that is hidden.
        for (const Entity* line : bar->GetEntity().FindChild("Separators")->Children()) shown += line->ActiveSelf();
        return shown;
    };
    // Going from 4 to 2 and back to 4 shows that lines which were hidden come back.
    for (const int parts : {4, 2, 4}) {
        bar->SetNumberOfSeparate(parts);
        bar->SetValue(parts / 2);
        world.Frames(2);
        // Four parts need three lines between them and two parts need one. The value is half of
        // the parts, 2 of 4 or 1 of 2, so the bar is half full.
        EXPECT_EQ(lines(), parts - 1);
        EXPECT_FLOAT_EQ(bar->bar->fill, 0.5f);
    }
}

TEST_F(KittenStory, NobodyIsThrownOutOfTheBasketByItsWalls) {
    const Ref<MaternityBox> box = Scenes::Find<MaternityBox>();
    const Ref<Pet> mother = PetsManager::Instance()->ActivePets().front();
    const Ref<PregnantLayingBehaviour> lying = box->SetMother(mother);
    // Waits until she really lies in the box, since her way out is what is tested.
    ASSERT_TRUE(world->RunUntil(60, [&] { return lying->running; }));
    world->Run(1);
    box->FreeMother(mother);
    const Vec3 from = mother->GetEntity().Position();
    Vec3 last = from;
    float farthest = 0;  // in one frame
    EXPECT_TRUE(world->RunUntil(40, [&] {
        const Vec3 at = mother->GetEntity().Position();
        // exchange hands back the position of the frame before and stores the present one, so this
        // is the distance covered in one frame.
        farthest = std::max(farthest, glm::distance(std::exchange(last, at), at));
        return glm::distance(at, from) > 1.5f;
    }));
    // Walking stays below a tenth of a unit per frame. Being pushed out by the colliders of the
    // walls would show as one large jump.
    EXPECT_LT(farthest, 0.1f);
}
