#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"
#include "game/Wardrobe/Window/WardrobeCharacterInteractionPanel.h"
#include "game/Wardrobe/Window/WardrobeItemsControlPanel.h"

/// The window in which the player dresses the pets or, in the park, itself. A tap on a card tries a thing on. The
/// button below the list then lets the player wear it, take it off, pay for it, or go to where it can be won.
class WardrobeWindowController final : public Menu {
public:
    /// Keys for analytics, for one class of characters.
    struct AnalyticsKeys {
        std::string metaActivitiesKeyMessage = "meta_activities", customizationOpenKeyMessage = "customization_open",
                    customizationDecorChooseKeyMessage = "customization_decor_choose",
                    adBuyAnalyticsKey = "reward_watch>decorations>cust_screen",
                    ticketBuyAnalyticsKey = "ticket_watch>decorations>cust_screen";
        FIELDS(metaActivitiesKeyMessage, customizationOpenKeyMessage, customizationDecorChooseKeyMessage,
               adBuyAnalyticsKey, ticketBuyAnalyticsKey)
    };

    /// For buttons of the scene. Does nothing when there is no character to dress.
    void Open();
    void Close();
    METHODS(Open, Close)
    /// Sets which characters are dressed: "Cat" in the house, "Ravidoduz" in the park.
    void SetCharactersClass(const std::string& className);

    void Initialize() override;
    void Show(Turn turn) override;
    /// Shows the same pet, tab and thing as before, for a player who has left the window to get coins.
    void ReShow(Turn turn) override;
    void Hide(Turn turn) override;

    // Set in the scene.
    Ref<WardrobeCharacterInteractionPanel> wardrobeCharacterInteractionPanel;
    Ref<WardrobeItemsControlPanel> wardrobeItemsControlPanel;
    Ref<Entity> itemButton;              // all cards are copies of it
    Ref<StringIntData> zudorirodurCost;  // coins for one thing
    std::string petItemGetAdPlacement = "rew_cat_customization_screen",
                playerCharacterItemGetAdPlacement = "rew_qr_customization_screen";
    // By class of characters. The second says which tab is open at first.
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
