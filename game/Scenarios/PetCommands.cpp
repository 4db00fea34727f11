// Commands about pets and their wishes.
#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Menus/SetPetNameMenu.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenarios/Command.h"
#include "game/Scenarios/Providers.h"
#include "game/Views/UIManager.h"

namespace Purrwick::Scenarios {

/// Opens the window for naming a pet, for free and with a suggested name.
class OpenPetNameMenuCommand final : public Command {
public:
    // Both the window and the pet must be found. If either is missing, the command ends before a
    // name is drawn and shows nothing.
    void Execute() override {
        const Ref<SetPetNameMenu> menu = UIManager::Instance()->GetView<SetPetNameMenu>("SetPetNameMenu_Tutor");
        const Ref<Pet> pet = petProvider ? petProvider->GetPet() : nullptr;
        if (!menu || !pet) return;
        // The drawn number becomes part of the translation key, so a 7 looks up
        // "Interactive_Items/name_cat7".
        const std::string name =
            Translations::Get(Format("Interactive_Items/name_cat{0}", Random::Range(1, NAMES + 1)));
        menu->Show(name, pet->Id(), "tutorial", SetPetNameMenu::MenuCallSource::Tutorial);
    }
    Ref<PetProvider> petProvider;
    FIELDS(petProvider)

private:
    // Keep this in step with the numbered name_cat translations, because the range for the draw is
    // built from it: 31 gives the bounds 1 and 32.
    static constexpr int NAMES = 31;
};

// Looks the pet up when it runs and does nothing without a provider or a pet.
class SetPetVisibleCommand final : public Command {
public:
    void Execute() override {
        if (const Ref<Pet> pet = petProvider ? petProvider->GetPet() : nullptr)
            isVisible ? pet->SetVisible() : pet->SetInvisible();
    }
    Ref<PetProvider> petProvider;
    // A command whose data leaves this unset hides the pet.
    bool isVisible = false;
    FIELDS(petProvider, isVisible)
};

// Hands over only the skin id from the provider. It does not call `GetPet`, because the pet is
// only about to be created.
class SpawnCatCommand final : public Command {
public:
    void Execute() override {
        PetsManager::Instance()->CreateNewPet(petProvider->petId, StringConstants::CatAgentName, false,
                                              PetBoxType::None, EnPetSpawnType::BOX);
    }
    Ref<PetProvider> petProvider;
    FIELDS(petProvider)
};

// Commands that older stories contain. What they did happens by itself now, so they have no effect.
class RetiredCommand : public Command {
    // `final` keeps the derived commands from gaining an effect again. Their fields and
    // registrations stay, so stories that still contain them find a matching type.
    void Execute() final {}
};
class SetCurrentWishCommand final : public RetiredCommand {
public:
    Ref<PetProvider> petProvider;
    std::string wishId, poiId;
    bool warp = false, disableWishTutorial = false, disableWishIndicator = false;
    FIELDS(petProvider, wishId, poiId, warp, disableWishTutorial, disableWishIndicator)
};
class SetWishIndicatorStateCommand final : public RetiredCommand {
public:
    Ref<PetProvider> petProvider;
    bool value = false;
    FIELDS(petProvider, value)
};
class SetPushNotificationsEnabledCommand final : public RetiredCommand {
public:
    bool isEnabled = false;
    FIELDS(isEnabled)
};
class ShowSubscribeMenuCommand final : public RetiredCommand {};

}  // namespace Purrwick::Scenarios

// Each command has to be listed below with its bare class name. The macro adds the namespace and
// names `Command` as the base, for the retired ones too.
#define PET_COMMAND(name) REGISTER(Purrwick::Scenarios::name, Purrwick::Scenarios::Command)
PET_COMMAND(OpenPetNameMenuCommand)
PET_COMMAND(SetPetVisibleCommand)
PET_COMMAND(SpawnCatCommand)
PET_COMMAND(SetCurrentWishCommand)
PET_COMMAND(SetWishIndicatorStateCommand)
PET_COMMAND(SetPushNotificationsEnabledCommand)
PET_COMMAND(ShowSubscribeMenuCommand)
