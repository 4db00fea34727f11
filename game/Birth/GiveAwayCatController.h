#pragma once
#include "engine/render/ModelRenderer.h"
#include "game/Adverts/AdButton.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Shop/Products.h"
#include "game/Views/Menu.h"

/// The window in which the player chooses one of three homes for the kitten: a shelter, which is free, one for an
/// advert, and an island that must be bought.
class GiveAwayCatView final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    /// Shows whether the player owns the island or can still buy it.
    void SetButtonState(bool isClaimed);

    Event<> OnClickGiveAway, OnClickGiveAwayIAP, OnClickGiveAwayIAPAfterBuy, OnClickGiveAwayReward, OnClickExitButton;

private:
    static constexpr const char* SELECT_NEW_HOME_KEY = "UI/maternity_new_home_header";
    static constexpr const char* SHELTER_KEY = "UI/maternity_new_home_shelter_header";
    static constexpr const char* FAMILY_KEY = "UI/maternity_new_home_family_header";
    static constexpr const char* KITTY_ISLAND_KEY = "UI/maternity_new_home_island_header";
    static constexpr const char* SHELTER_DISCRIPTION_KEY = "UI/maternity_new_home_shelter_desc";
    static constexpr const char* FAMILY_DISCRIPTION_KEY = "UI/maternity_new_home_family_desc";
    static constexpr const char* KITTY_DISCRIPTION_ISLAND_KEY = "UI/maternity_new_home_island_desc";
    static constexpr const char* SELECT_KEY = "UI/maternity_new_home_choose_btn";
    void LocalizeText();
    void OnClickClose();
    void Shelter() { OnClickGiveAway(); }
    void Family() { OnClickGiveAwayReward(); }
    void BuyIsland() { OnClickGiveAwayIAP(); }
    void Island() { OnClickGiveAwayIAPAfterBuy(); }
};

/// Shows the kitten in the window and lets the player turn it.
class KittenVisualViewer final : public Component {
public:
    void SetMaterials(const std::string& coat);
    void OnFrame() override { Rotate(); }

    Ref<ModelRenderer> kittenVisualModel;
    float transformRotateSpeed = 1;
    FIELDS(kittenVisualModel, transformRotateSpeed)

private:
    static constexpr float ANGLE = 90;  // degrees a second at speed 1
    void Rotate();
};

/// Opens the window that asks where the kitten shall live, and raises an event for the choice.
class GiveAwayCatController final : public AbstractSingleton<GiveAwayCatController>, public IBootstrapService {
public:
    void SetupPanel();
    /// Sets the coat of the kitten in the window.
    void SetKittenMaterials(const std::string& coat);
    /// Whether the player owns the island.
    bool IsClaimed() const { return iapGiveAwayKitten && iapGiveAwayKitten->IsClaimed(); }
    Event<> OnDefaultGiveAway, OnRewardGiveAway, OnIAPGiveAway;
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    Ref<GiveAwayCatView> view;
    Ref<KittenVisualViewer> kittenViewer;
    Ref<IapGiveAwayKitten> iapGiveAwayKitten;  // the purchase of the island
    FIELDS(view, kittenViewer, iapGiveAwayKitten)
    void Check(ContentCheck& check) const override;

private:
    void OnClickGiveAway();
    void OnClickGiveAwayReward();
    void OnClickGiveAwayIAP();
    void OnBuyIap();
    /// Called when the island is bought, and at each start of the game if the player owns it.
    void UpdateButtonState();
    void Choose(const char* place, const Event<>& chosen);
    void Close();
    bool isBuying = false;  // the player has pressed "buy" in the open window
    bool isInitialized = false;
};
