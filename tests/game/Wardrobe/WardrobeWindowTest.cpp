#include <gtest/gtest.h>

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/PetsManager.h"
#include "game/Wardrobe/Window/WardrobeCharacterInteractionPanel.h"
#include "game/Wardrobe/Window/WardrobeItemsControlPanel.h"
#include "tests/game/GameWorld.h"

namespace {

/// The wardrobe's stage with four pets in the house.
struct PetsOnStage : GameWorld {
    PetsOnStage()
        : GameWorld(R"({"entities": [
        {"template": "ui/WardrobeStage"},
        {"name": "Info", "components": [{"type": "Element"}, {"type": "Button"}, {"type": "Label"}, {"type": "Panel"}, {"type": "TurnByDrag"},
            {"type": "WardrobePetInformationPanel", "currentObject": ".", "petName": ".", "changeSkinButton": ".", "loveProgressBar": ".", "starImage": "Star"},
            {"type": "WardrobeCharacterInteractionPanel", "informationPanel": ".", "rotationController": ".", "backwardButton": ".", "forwardButton": ".",
             "CharacterInteractionVisualDatas": {"Cat": "WardrobeStage/Pets"}}]},
        {"name": "Star"}]})") {
        const Ref<PetsManager> pets = PetsManager::Instance();
        pets->defaultPets = {"name_cat1", "name_cat2", "name_pet1", "name_pet2"};
        Initialize(*pets);
        pets->LoadOpenedPets({});
        panel = Scenes::Find<WardrobeCharacterInteractionPanel>();
        panel->SetActiveCharactersClass("Cat");
        Frames(1);
    }
    /// Coats from left to right.
    std::string Row() const {
        const Ref<CharacterInteractionVisualData> data = Scenes::Find<CharacterInteractionVisualData>();
        std::string coats;
        for (const Ref<CharacterUiVisual>& one : {data->last, data->current, data->next})
            coats += one->model->coat + " ";
        return coats;
    }
    Ref<WardrobeCharacterInteractionPanel> panel;
};

}  // namespace

TEST(WardrobeWindow, PetsComeForwardOneAfterTheOther) {
    PetsOnStage world;
    const std::string first = world.Row();
    std::string coats[4];
    for (int i = 0; i < 4; ++i) coats[i] = PetsManager::Instance()->GetAllPets()[size_t(i)]->GetMaterials();
    const auto rowAround = [&](int i) { return coats[(i + 3) % 4] + " " + coats[i] + " " + coats[(i + 1) % 4] + " "; };
    EXPECT_EQ(first, rowAround(0));

    Time::SetScale(0);  // the game is paused while the window is open
    world.panel->OnScrollForwardButton();
    world.panel->OnScrollForwardButton();  // a second tap while the first one runs
    world.Run(1);
    EXPECT_EQ(world.Row(), rowAround(1));
    for (int tap = 0; tap < 3; ++tap) world.panel->OnScrollBackwardButton(), world.Run(1);
    EXPECT_EQ(world.Row(), rowAround(2));
    EXPECT_EQ(world.panel->CurrentPet()->GetMaterials(), coats[2]);
    Time::SetScale(1);
}

TEST(WardrobeWindow, StaysWithItsPetWhenAnotherGoesOnHoliday) {
    PetsOnStage world;
    world.panel->OnScrollForwardButton();
    world.Run(1);
    const std::string dressed = world.panel->CurrentCharacterId();
    PetsManager::Instance()->GetAllPets()[0]->SetPetActiveStatus(false);
    world.panel->SetVisible(true);  // the player is back from the shop
    EXPECT_EQ(world.panel->CurrentCharacterId(), dressed);
}

TEST(WardrobeWindow, ShowsWhomItDressesWhenItsPetGoesOnHoliday) {
    PetsOnStage world;
    world.panel->Initialize();
    const Ref<Pet> leaving = world.panel->CurrentPet();
    leaving->SetPetActiveStatus(false);
    Events<GameEvents>::Invoke(GameEvents::PetArchived, leaving);
    ASSERT_NE(world.panel->CurrentPet(), leaving);
    EXPECT_EQ(Scenes::Find<CharacterInteractionVisualData>()->current->model->coat,
              world.panel->CurrentPet()->GetMaterials());
}

TEST(WardrobeWindow, LetsANewPetComeForwardWhenItArrivesMeanwhile) {
    PetsOnStage world;
    world.panel->OnScrollBackwardButton();
    world.Run(1);
    PetsManager::Instance()->CreateNewPet("name_pet3", "", false, PetBoxType::None, EnPetSpawnType::FLOOR);
    world.panel->OnScrollForwardButton();
    world.Run(1);
    EXPECT_EQ(world.panel->CurrentPet()->SkinID(), "name_pet3");
    EXPECT_EQ(Scenes::Find<CharacterInteractionVisualData>()->current->model->coat,
              world.panel->CurrentPet()->GetMaterials());
}

TEST(WardrobeWindow, GivesItsStarToNewPetsAlone) {
    PetsOnStage world;
    PetsManager::Instance()->CreateNewPet("name_pet3", "", false, PetBoxType::None, EnPetSpawnType::FLOOR);
    world.panel->OnScrollBackwardButton();
    world.Run(1);
    EXPECT_TRUE(world.Find("Star")->Active());
    world.panel->SetVisible(false);
    world.panel->BeginWithFirst();
    world.panel->SetVisible(true);
    EXPECT_FALSE(world.Find("Star")->Active()) << "the window was left and opened again";
}

TEST(WardrobeWindow, TabsFillTheirRow) {
    WardrobeItemsControlPanel row;
    row.containerWidth = 600;
    row.spacing = 10;
    EXPECT_EQ(row.WidthsFor(2).open, 290);
    EXPECT_EQ(row.WidthsFor(4).open, 258);
    EXPECT_EQ(row.WidthsFor(4).closed, 104);
}
