#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"
#include "game/Wardrobe/Window/WardrobeCharacterInteractionPanel.h"
#include "game/Wardrobe/Window/WardrobeItemsControlPanel.h"

/// Where the player dresses the pets of the house or, in the park, itself. A tap on a card tries the thing on; the
/// button below the list says what comes next: wear it, take it off, pay for it, or go where it waits.
class WardrobeWindowController final : public Menu {
public:
    /// What the analytics hear, for one class of characters.
    struct AnalyticsKeys {
        std::string metaActivitiesKeyMessage = "meta_activities", customizationOpenKeyMessage = "customization_open",
                    customizationDecorChooseKeyMessage = "customization_decor_choose",
                    adBuyAnalyticsKey = "reward_watch>decorations>cust_screen",
                    ticketBuyAnalyticsKey = "ticket_watch>decorations>cust_screen";
        FIELDS(metaActivitiesKeyMessage, customizationOpenKeyMessage, customizationDecorChooseKeyMessage,
               adBuyAnalyticsKey, ticketBuyAnalyticsKey)
    };

    /// For buttons of the scene. Nothing happens while there is nobody to dress.
    void Open();
    void Close();
    METHODS(Open, Close)
    /// Whose wardrobe it is from now on: "Cat" in the house, "Ravidoduz" in the park.
    void SetCharactersClass(const std::string& className);

    void Initialize() override;
    void Show(Turn turn) override;
    /// With the same pet, tab and thing: a player who was away for coins finds it still on.
    void ReShow(Turn turn) override;
    void Hide(Turn turn) override;

    // Set in the scene.
    Ref<WardrobeCharacterInteractionPanel> wardrobeCharacterInteractionPanel;
    Ref<WardrobeItemsControlPanel> wardrobeItemsControlPanel;
    Ref<Entity> itemButton;              // all cards are copies of it
    Ref<StringIntData> zudorirodurCost;  // coins for one thing
    std::string petItemGetAdPlacement = "rew_cat_customization_screen",
                playerCharacterItemGetAdPlacement = "rew_qr_customization_screen";
    // By class. The second says what is opened first.
    Module::General::SerializableDictionary<std::string, AnalyticsKeys> analyticsKeys;
    Module::General::SerializableDictionary<std::string, WardrobeItemType> defaultWardrobeItemsCategory;
    FIELDS(wardrobeCharacterInteractionPanel, wardrobeItemsControlPanel, itemButton, zudorirodurCost,
           petItemGetAdPlacement, playerCharacterItemGetAdPlacement, analyticsKeys, defaultWardrobeItemsCategory)
    void Check(ContentCheck& check) const override;

private:
    using Card = Ref<WardrobeItemButton>;

    std::string CharacterId() const { return wardrobeCharacterInteractionPanel->CurrentCharacterId(); }
    const std::string& CharacterClass() const { return wardrobeCharacterInteractionPanel->CurrentCharacterClass(); }
    Ref<CharacterUiVisual> Double() const { return wardrobeCharacterInteractionPanel->CurrentCharacterUiVisual(); }
    WardrobeItemType DefaultCategory() const;
    AnalyticsKeys Keys() const;
    void ShowAt(Turn turn, WardrobeItemType category);
    WardrobeButtonPopupConnector& OpenConnector() {
        return *wardrobeItemsControlPanel->GetWardrobeConnector(openedContainerType);
    }
    Card Selected() { return OpenConnector().wardrobeItemsContainer->SelectedButton(); }

    void ShowItemsCategory(WardrobeItemType type, bool withSounds);
    void ItemTapped(Card button);
    void SetWardrobeItem(const Card& button, bool withSounds);
    void ShowButtonsFor(const WardrobeItemButton& button);
    void MarkSeen(WardrobeItemButton& button);
    void UpdateSeenMarkStatus();
    void ShowBlockedPopup(const char* term, const char* text);
    void HideBlockedPopup();
    void OnChangeWardrobeCharacter() { ShowItemsCategory(openedContainerType, true); }

    void GoBackAndTell();
    void OnEquipButtonClick();
    void OnTakeOffButtonClick();
    void OnEquippedButtonClick() { uiSoundWindowComponent.LockedButtonTapSoundPlay(); }
    void BuyItemButtonClick();
    void BuyItemByZudorirodurButtonClick();
    void OpenInPetPassButtonClick();
    void OpenInShopButtonClick();
    void OpenDailyRewardsButtonClick();
    void Unlock(const Card& button);

    Ref<Entity> equippedButton, equipButton, takeOffButton, zudorirodurButton, inTownButton, btnToShop, btnDailyRewards;
    Ref<AdButton> adButton;
    Ref<Entity> blockedPopup;
    Ref<Label> blockedPopupText;
    RoutineHandle blockedPopupEnd;
    WardrobeItemType openedContainerType = WardrobeItemType::None;
};
