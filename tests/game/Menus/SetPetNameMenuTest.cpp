#include <gtest/gtest.h>

#include "game/Menus/SetPetNameMenu.h"
#include "game/Pets/PetNames.h"
#include "tests/game/GameWorld.h"

namespace {

/// Milo's name is being changed, by somebody with two tickets.
class NamingWorld : public GameWorld {
public:
    explicit NamingWorld(SetPetNameMenu::MenuCallSource source)
        : GameWorld(R"({"entities": [{"template": "Window:SetPetNameMenu", "active": false,
              "components": [{"type": "SetPetNameMenu"}]}]})") {
        Initialize(*CurrencyManager::Instance());
        CurrencyManager::Instance()->AddCurrencyValue(CurrencyType::Ticket, 2);
        menu = Find<SetPetNameMenu>("SetPetNameMenu");
        menu->Initialize();
        menu->Show("Milo", "OpenedCatName0", "rew_pet_name_wardrobe", source);
    }

    Ref<SetPetNameMenu> menu;
};

}  // namespace

TEST(SetPetNameMenu, ANameCostsATicketAndMustBeANewOne) {
    NamingWorld world(SetPetNameMenu::MenuCallSource::PetsMenu);

    const Ref<Button> pay = world.Find<Button>("btnChangeTickets");
    const Ref<TextField> field = world.Find<TextField>("petName");
    EXPECT_TRUE(pay->GetEntity().Active() && !world.Find("btnChange")->Active());
    EXPECT_FALSE(pay->interactable) << "that is its name already";
    field->SetText("Biscuit");
    EXPECT_TRUE(pay->interactable);
    pay->Click();
    EXPECT_FALSE(world.menu->GetEntity().Active());
    EXPECT_EQ(CurrencyManager::Instance()->GetCurrencyValue(CurrencyType::Ticket), 1);
    EXPECT_EQ(PetNames::GivenName("OpenedCatName0", "name_cat1"), "Biscuit");
}

TEST(SetPetNameMenu, TheReturnKeyIsAYesThatNeverPays) {
    using enum SetPetNameMenu::MenuCallSource;
    for (const bool isFree : {true, false}) {
        SCOPED_TRACE(isFree);
        NamingWorld world(isFree ? Tutorial : PetsMenu);
        TouchKeyboard::Type("Biscuit");
        TouchKeyboard::Confirm();
        world.Run(0.1);
        EXPECT_EQ(world.menu->GetEntity().Active(), !isFree);
        EXPECT_EQ(PetNames::GivenName("OpenedCatName0", "name_cat1") == "Biscuit", isFree);
    }
}
