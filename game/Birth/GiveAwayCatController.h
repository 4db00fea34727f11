#pragma once
#include "engine/render/ModelRenderer.h"
#include "game/Adverts/AdButton.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Shop/Products.h"
#include "game/Views/Menu.h"

/// Three homes for the kitten: the shelter takes it for nothing.
class GiveAwayCatView final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    /// The island is the player's, or still for sale.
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

/// Turns the kitten in the window.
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

/// Asks where the kitten shall live, and tells the story what was chosen.
class GiveAwayCatController final : public AbstractSingleton<GiveAwayCatController>, public IBootstrapService {
public:
    void SetupPanel();
    /// The kitten that stands in the window.
    void SetKittenMaterials(const std::string& coat);
    /// The island is the player's.
    bool IsClaimed() const { return iapGiveAwayKitten && iapGiveAwayKitten->IsClaimed(); }
    Event<> OnDefaultGiveAway, OnRewardGiveAway, OnIAPGiveAway;
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;

    // Set in the scene.
    Ref<GiveAwayCatView> view;
    Ref<KittenVisualViewer> kittenViewer;
    Ref<IapGiveAwayKitten> iapGiveAwayKitten;  // the island
    FIELDS(view, kittenViewer, iapGiveAwayKitten)
    void Check(ContentCheck& check) const override;

private:
    void OnClickGiveAway();
    void OnClickGiveAwayReward();
    void OnClickGiveAwayIAP();
    void OnBuyIap();
    /// The island is bought, or has been for long.
    void UpdateButtonState();
    void Choose(const char* place, const Event<>& chosen);
    void Close();
    bool isBuying = false;  // in the window that is open
    bool isInitialized = false;
};
