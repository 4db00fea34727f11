/*
 * Checks which pets the manager brings into the world, what it keeps in the save and how new pets
 * arrive in boxes. Most tests fill the save, load the pets and compare the result; several unload
 * and load once more, so that only saved data can carry over. Roster gives each test a world and a
 * manager with two default pets.
 */
#include "game/Pets/PetsManager.h"

#include <gtest/gtest.h>

#include <limits>

#include "game/Common/StringConstants.h"
#include "game/Deliveries/PetBox.h"
#include "tests/game/GameWorld.h"

namespace {

// The default pets are set before Initialize is called, so the manager starts with them in place.
struct Roster : GameWorld {
    Roster() : manager(PetsManager::Instance()) {
        manager->defaultPets = {"name_cat1", "name_cat2"};
        Initialize(*manager);
    }
    // Loads the pets and joins their skins with single spaces, in the manager's order. One
    // comparison thus covers who came, in which order and whether anybody came twice.
    std::string Load() {
        manager->LoadOpenedPets({});
        std::string skins;
        for (const Ref<Pet>& pet : manager->GetAllPets()) skins += (skins.empty() ? "" : " ") + pet->SkinID();
        return skins;
    }
    void Save(const char* key, const std::string& value) { SaveHolder::SaveService()->SetString(key, value); }
    Ref<PetsManager> manager;
};

}  // namespace

TEST(PetsManager, BringsThePetsThatThePlayerHas) {
    struct Row {
        const char* name;
        std::vector<std::string> saved;
        const char* expected;
    };
    // Default pets come first and saved ones follow. A saved skin that repeats a default one adds
    // nobody, and an unknown skin is passed over without losing the one after it.
    const Row rows[] = {
        {"a fresh game", {}, "name_cat1 name_cat2"},
        {"a third one", {"name_pet3"}, "name_cat1 name_cat2 name_pet3"},
        {"a first slot that repeats a default pet", {"name_cat2", "name_pet3"}, "name_cat1 name_cat2 name_pet3"},
        {"a skin that is not in the game", {"name_dragon", "name_pet3"}, "name_cat1 name_cat2 name_pet3"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        Roster world;
        for (const std::string& skin : row.saved) world.manager->SaveNewPet(skin);
        EXPECT_EQ(world.Load(), row.expected);
        EXPECT_TRUE(world.manager->IsAllPetsLoaded());
        // Loading a second time must neither double a pet nor lose one.
        world.manager->UnloadAllPets();
        world.Frames(1);
        EXPECT_EQ(world.Load(), row.expected) << "again, after a trip to the park";
    }
}

TEST(PetsManager, ADamagedCountHoldsNothingUpAndCostsNoPet) {
    // Two pets are saved, but the stored count says otherwise. Looping up to a huge count would
    // stall the game, adding one to the largest int would overflow, and believing 0 or -3 would
    // lose both pets.
    for (const int counted : {1'000'000, std::numeric_limits<int>::max(), -3, 0, 5}) {
        SCOPED_TRACE(counted);
        Roster world;
        world.manager->SaveNewPet("name_pet3");
        world.manager->SaveNewPet("name_pet4");
        SaveHolder::SaveService()->SetInt(StringConstants::NUM_OPENED_PETS, counted);
        EXPECT_EQ(world.Load(), "name_cat1 name_cat2 name_pet3 name_pet4");
        // The new pet needs a free slot although the count was wrong. With a count of 0 taken at
        // its word, it would overwrite name_pet3.
        world.manager->SaveNewPet("name_pet5");
        world.manager->UnloadAllPets();
        world.Frames(1);
        EXPECT_EQ(world.Load(), "name_cat1 name_cat2 name_pet3 name_pet4 name_pet5")
            << "the next one takes nobody's place";
    }
}

TEST(PetsManager, NamesAreKeptAndFaultyOnesRefused) {
    struct Row {
        const char* name;
        const char* newName;
        bool isAccepted;
    };
    // The limit is 11 letters, not bytes: the Russian name has 11 letters but takes 22 bytes in
    // UTF-8. An underscore is refused when it stands alone, yet accepted after other letters.
    const Row rows[] = {{"longest", "Elevenchars", true},
                        {"one too long", "TwelveLetter", false},
                        {"letters of two bytes count once", "Одиннадцать", true},
                        {"empty", "", false},
                        {"only spaces", "  ", false},
                        {"a space first", " Tom", false},
                        {"only a line", "_", false},
                        {"a line at the end", "Tom_", true}};
    Roster world;
    world.Load();
    const Ref<Pet> pet = world.manager->GetPet("DefaultCat0");
    ASSERT_TRUE(pet);
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        // Going back to Milo first makes a refusal visible: the name must still be Milo
        // afterwards, not one accepted in an earlier row.
        world.manager->SetNewName(pet->Id(), "Milo");
        world.manager->SetNewName(pet->Id(), row.newName);
        EXPECT_EQ(pet->Name(), row.isAccepted ? row.newName : "Milo");
    }
}

TEST(PetsManager, WhatAPetLetsGoStaysInTheHouse) {
    Roster world;
    Scene* house = Scenes::LoadText(R"({"entities": [{"name": "spawn-name-cat1"}, {"name": "Ball"}]})", "house");
    world.Load();
    const Ref<Entity> ball = world.Find("Ball");
    // The pet picks the ball up and lets it go without naming a new parent, so the scene the ball
    // ends up in is not chosen by the caller.
    ball->SetParent(world.manager->GetAllPets().front()->EntityRef());
    ball->SetParent(nullptr);
    EXPECT_EQ(ball->GetScene(), house) << "else it comes along to the park, and there is no floor for it";
}

TEST(PetsManager, NewPetsComeInBoxesOneAfterTheOther) {
    Roster world;
    world.Load();
    world.manager->boxTemplate = Templates::Load("pets/PetBox");
    const std::vector<Ref<Pet>> before = world.manager->ActivePets();
    for (const char* skin : {"name_pet1", "name_pet2"})
        world.manager->CreateNewPet(skin, "Tom", false, PetBoxType::DefaultBox, EnPetSpawnType::BOX);
    const auto boxes = [&] { return Scenes::FindAll<PetBox>().size(); };
    // Counts the pets added since the copy was taken. The sizes are unsigned, so a lost pet would
    // give a huge number and fail the checks as well.
    const auto unpacked = [&] { return world.manager->ActivePets().size() - before.size(); };
    world.Run(1);
    // Two pets were ordered, but only one box may stand there, and its pet does not count as
    // active until the box is opened.
    EXPECT_EQ(boxes(), 1u);
    EXPECT_EQ(unpacked(), 0u);

    world.manager->BoxOpened();
    world.manager->BoxOpened();  // a second touch while it opens
    world.Run(1.5);
    // Only one pet is out after two calls: the second call must not unpack the next pet along with
    // the first.
    EXPECT_EQ(unpacked(), 1u);
    EXPECT_EQ(boxes(), 0u);
    // No box is there 1.5 seconds after the opening, but one is after 3.5, so the pause ends
    // somewhere between.
    world.Run(2);
    EXPECT_EQ(boxes(), 1u) << "the next one comes after a moment";
    world.manager->BoxOpened();
    world.Run(1);
    EXPECT_EQ(unpacked(), 2u);
}

TEST(Pet, StatusOutlivesARestartAndADamagedSaveMeansNone) {
    Roster world;
    world.Load();
    Ref<Pet> pet = world.manager->GetPet("DefaultCat0");
    pet->SetStatus<PregnantPetStatus>();
    world.manager->UnloadAllPets();
    world.Frames(1);
    world.Load();
    // The pet has to be fetched again, since unloading replaced it. Its status can then only come
    // from the save.
    pet = world.manager->GetPet("DefaultCat0");
    EXPECT_TRUE(dynamic_cast<PregnantPetStatus*>(pet->Status().Get()));

    // The key ends in the pet's id, and 99 matches no status. The same pet was pregnant until now,
    // so LoadStatus must really put the default status in place and not just leave the old one.
    SaveHolder::SaveService()->SetInt(std::string(StringConstants::PET_STATUS_INDEX) + "_DefaultCat0", 99);
    pet->LoadStatus();
    EXPECT_TRUE(dynamic_cast<DefaultPetStatus*>(pet->Status().Get()));
}
