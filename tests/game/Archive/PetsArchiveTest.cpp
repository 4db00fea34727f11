/*
 * Checks which pets live in the house, which are sent to the archive when it is full, and what
 * remains of that after a reload. FullHouse sets up a manager and an archive with a house for
 * four; pets arrive one by one, and Living turns a place into a line of names in which the order
 * counts, since the pet at the front is the first candidate to leave. Load stands for leaving the
 * scene and coming back. The last test drags a card through the real menu in a running game.
 */
#include "game/Archive/PetsArchive.h"

#include <gtest/gtest.h>

#include "engine/input/PointerQueue.h"
#include "game/Archive/PetsArchiveMenu.h"
#include "game/Common/SceneObject.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Views/UIManager.h"
#include "tests/game/GameWorld.h"
#include "tests/game/RunningGame.h"
#include "tests/game/TestWishGuide.h"

namespace {

using PlaceID = PetsArchive::PlaceID;

/// A house for four, with two pets that everybody has.
struct FullHouse : GameWorld {
    // The default pets are set before the manager starts and the places before the archive starts.
    // The listener is added before the first Load, so that timesFull also counts what happens
    // there.
    FullHouse() : manager(PetsManager::Instance()), archive(PetsArchive::Instance()) {
        manager->defaultPets = {"name_cat1", "name_cat2"};
        Initialize(*manager);
        // A capacity of 0 does not keep pets out: the archive takes in three of them in a test
        // below.
        archive->_places = {PlaceOf(PlaceID::House, 4), PlaceOf(PlaceID::Archive, 0),
                            PlaceOf(PlaceID::Subscription, 0)};
        Initialize(*archive);
        archive->onPlaceFull.Add({archive.Get(), [this](PlaceID) { ++timesFull; }});
        Load();
    }
    static PetsArchive::Place PlaceOf(PlaceID id, int capacity) {
        PetsArchive::Place place;
        place.placeID = id;
        place.capacity = capacity;
        return place;
    }
    // The frame between unloading and loading lets the old pets go first. The event then tells the
    // archive who is there, as CreateNewPet is not involved here.
    void Load() {
        manager->UnloadAllPets();
        Frames(1);
        manager->LoadOpenedPets({});
        Events<GameEvents>::Invoke(GameEvents::OnPetsLoaded, manager->GetAllPets());
    }
    void Arrive(const char* skin) { manager->CreateNewPet(skin, "", false, PetBoxType::None, EnPetSpawnType::FLOOR); }
    /// The skins of the pets in a place, in order. Marks pets that are enabled or disabled although their place says
    /// otherwise.
    std::string Living(PlaceID place) {
        std::string names;
        for (const std::string& id : archive->GetPlace(place)->Pets()) {
            const Ref<Pet> pet = manager->GetPet(id);
            // Cuts off the five characters of "name_", so that "name_cat1" becomes "cat1".
            names += (names.empty() ? "" : " ") + pet->SkinID().substr(5);
            // The two sides are equal in just the wrong cases: active in the archive, or inactive
            // anywhere else. Such a pet reads as "cat1?" and fails the comparison.
            if (pet->GetEntity().Active() == (place == PlaceID::Archive)) names += "?";
        }
        return names;
    }
    Ref<PetsManager> manager;
    Ref<PetsArchive> archive;
    int timesFull = 0;
};

}  // namespace

TEST(PetsArchive, WhoeverIsBeingHelpedDoesNotLeaveForANewFriend) {
    FullHouse world;
    for (const char* skin : {"name_pet1", "name_pet2"}) world.Arrive(skin);
    const Ref<TestWishGuide> guide = Entity::New("Guide")->Add<TestWishGuide>();
    guide->GetEntity().Add<SceneObject>()->obj = guide;
    world.Frames(1);
    guide->StartWishTutorial(world.manager->GetPetBySkinId("name_cat1")->GetEntity().Add<WishBehaviour>());
    // cat1 has been there longest but is being helped, so cat2 has to go in its place.
    world.Arrive("name_pet3");
    EXPECT_EQ(world.Living(PlaceID::House), "cat1 pet1 pet2 pet3");
    world.manager->GetPetBySkinId("name_pet1")->hasKittenAbout = true;
    // Now cat1 is still being helped and pet1 has a kitten. The next in the row is pet2, and it
    // makes room.
    world.Arrive("name_pet4");
    EXPECT_EQ(world.Living(PlaceID::House), "cat1 pet1 pet3 pet4") << "nor does the mother of a kitten";
    world.Load();
    EXPECT_TRUE(world.manager->GetPetBySkinId("name_pet1")->hasKittenAbout) << "after a trip to the park";
}

TEST(PetsArchive, WhoeverLivedThereLongestMakesRoom) {
    FullHouse world;
    for (const char* skin : {"name_pet1", "name_pet2"}) world.Arrive(skin);
    EXPECT_EQ(world.timesFull, 0);
    EXPECT_EQ(world.Living(PlaceID::House), "cat1 cat2 pet1 pet2");

    // The house already holds four, so the first in the row, cat1, moves to the archive and the
    // newcomer joins at the end.
    world.Arrive("name_pet3");
    EXPECT_EQ(world.Living(PlaceID::House), "cat2 pet1 pet2 pet3");
    EXPECT_EQ(world.Living(PlaceID::Archive), "cat1");

    world.manager->GetPetBySkinId("name_cat2")->SetStatus<PregnantPetStatus>();
    world.Arrive("name_pet4");
    EXPECT_EQ(world.Living(PlaceID::House), "cat2 pet2 pet3 pet4") << "a pet that expects a kitten stays";
    // Counts the arrivals of pet3 and pet4, which found no room. Filling the fourth place did not
    // count, as the zero above shows.
    EXPECT_EQ(world.timesFull, 2);
    world.Arrive("name_pet22");
    EXPECT_EQ(world.Living(PlaceID::Subscription), "pet22") << "a guest of the club takes nobody's place";

    // The order within the places is stored by this call, and the comparison after Load depends on
    // it.
    world.archive->SaveSorting();
    world.Load();
    EXPECT_EQ(world.Living(PlaceID::House), "cat2 pet2 pet3 pet4") << "after a trip to the park";
    EXPECT_EQ(world.Living(PlaceID::Archive), "cat1 pet1");
    EXPECT_EQ(world.timesFull, 2);
}

TEST(PetsArchive, OfTheFriendsThatLeaveTheirBoxesMeanwhileOneTakesSomebodysPlace) {
    FullHouse world;
    const auto save = SaveHolder::SaveService();
    for (const char* skin : {"name_pet1", "name_pet2", "name_pet3"}) world.Arrive(skin);
    // Marks the first three as already out of their boxes, so that just the two pets added to the
    // save below count as new.
    for (const char* id : {"OpenedCatName0", "OpenedCatName1", "OpenedCatName2"})
        save->SetInt(std::string("PetUnboxed") + id, 1);
    // The arrival of pet3 had sent cat1 away. Now pet1 goes to the archive and cat1 comes back,
    // which leaves the house as cat2, pet2, pet3, cat1.
    world.archive->Replace("OpenedCatName0", PlaceID::Archive);
    world.archive->Replace("DefaultCat0", PlaceID::House);  // fetched back: the last in the row
    // Neither the one moved by hand nor the one that has returned may be reported as having left.
    EXPECT_TRUE(world.archive->TakeLeavers().empty()) << "nobody is told that it left";
    world.archive->SaveSorting();
    // Writes two more pets straight into the save, as if they had left their boxes elsewhere. The
    // number has to grow to five with them, or they would not be loaded.
    save->SetString("OpenedCatName3", "name_pet4");
    save->SetString("OpenedCatName4", "name_pet5");
    save->SetInt("NumOpenedCats", 5);
    world.Load();
    // Two newcomers meet a full house, but just one resident leaves: cat2, the first in the row.
    // pet5 gets its place and pet4 goes straight to the archive.
    EXPECT_EQ(world.Living(PlaceID::House), "pet2 pet3 cat1 pet5");
    EXPECT_EQ(world.Living(PlaceID::Archive), "pet1 cat2 pet4");
}

TEST(PetsArchive, AnEmptyHouseIsFilledFromTheHolidays) {
    FullHouse world;
    for (const char* skin : {"name_pet1", "name_pet2"}) world.Arrive(skin);
    for (const char* id : {"OpenedCatName0", "OpenedCatName1", "DefaultCat0"})
        world.archive->Replace(id, PlaceID::Archive);
    EXPECT_EQ(world.Living(PlaceID::House), "cat2");
    SaveHolder::SaveService()->SetString("PetPlaceOpenedCatName1", "Atlantis");  // a damaged save
    world.Load();
    // pet2, whose stored place is unknown, lives in the house, and cat1 is fetched back. Filling
    // stops there with three of four places taken, and pet1 stays away.
    EXPECT_EQ(world.Living(PlaceID::House), "cat2 pet2 cat1");
    EXPECT_EQ(world.Living(PlaceID::Archive), "pet1");
}

TEST(PetsArchive, NewFacesAreSeenOnce) {
    FullHouse world;
    EXPECT_TRUE(world.archive->IsAllPetsSeen()) << "everybody knows the first two";
    world.Arrive("name_pet1");
    EXPECT_FALSE(world.archive->IsAllPetsSeen());
    world.archive->SetAllPetsVisible();
    // Loading again must not make known pets new, so what was seen has to be kept with the save.
    world.Load();
    EXPECT_TRUE(world.archive->IsAllPetsSeen());
}

using PetsHouse = RunningGame;

TEST_F(PetsHouse, MovesNobodyElseWhenThePetThatIsDraggedHasToLeave) {
    const Ref<PetsArchive> places = PetsArchive::Instance();
    int next = 1;
    // Each call brings the next skin, name_pet1, name_pet2 and so on, so no pet arrives twice.
    const auto arrive = [&next] {
        PetsManager::Instance()->CreateNewPet("name_pet" + std::to_string(next++), "", false, PetBoxType::None,
                                              EnPetSpawnType::FLOOR);
    };
    while (!places->IsPlaceFull(PlaceID::House)) arrive();
    const Ref<PetsArchiveMenu> menu = UIManager::Instance()->GetView<PetsArchiveMenu>();
    menu->Open();
    world->Frames(30);
    // Queues one pointer event at the middle of an element and lets two frames handle it. Sent
    // without frames between, down, move and up could not be told apart as steps of a drag.
    const auto point = [&](PointerHappening::Kind kind, const Component& at) {
        PointerQueue::Add({kind, 0, at.Get<Element>()->ScreenCenter(), {}});
        world->Frames(2);
    };
    const Ref<ArchiveCard> first = menu->house->GetInChildren<ArchiveCard>();
    // The pet is kept apart from its card, as the rows are expected to change during the drag.
    const Ref<Pet> leaving = first->Pet();
    // Adds up the active lights, where each active one counts as 1. The argument true also visits
    // cells that are switched off.
    const auto litCells = [](const PlaceUI& row) {
        int lit = 0;
        row.GetEntity().VisitChildren<PetMenuUiCardCell>(
            true, [&](const PetMenuUiCardCell& cell) { lit += cell._lightImage->GetEntity().Active(); });
        return lit;
    };
    point(PointerHappening::Down, *first);
    point(PointerHappening::Move, *menu->houseArea);
    ASSERT_TRUE(first->dnd->IsDragging());
    EXPECT_EQ(litCells(*menu->house), 1) << "the cell that it leaves";
    EXPECT_EQ(litCells(*menu->archive), 1) << "and the one that it may get";
    // The house is full, so this arrival pushes out the first in the row, which is the very pet on
    // the pointer. Dropping it on the archive afterwards must not move a second pet.
    arrive();
    point(PointerHappening::Move, *menu->archiveArea);
    point(PointerHappening::Up, *menu->archiveArea);
    EXPECT_EQ(menu->archive->Ids(), std::vector<std::string>{leaving->Id()});
    // A cell that stayed lit would mean that the drag was not ended properly after its card
    // changed rows.
    EXPECT_EQ(litCells(*menu->house) + litCells(*menu->archive), 0);
}
