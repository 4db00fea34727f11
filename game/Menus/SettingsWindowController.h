#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/ui/Button.h"
#include "game/Views/Menu.h"

class LanguagesWindowController;

/// The settings: music, sounds, adverts, and a button to the languages.
class SettingsWindowController final : public SoundingMenu, public IPointerClick {
public:
    /// For the HUD's button.
    void OnOpenPanel();
    /// For a button that some stores require. The window does not have it now.
    void RestorePurchases();
    METHODS(OnOpenPanel, RestorePurchases)

    void Initialize() override;
    void Show(Turn turn) override;
    /// A tap outside of the window closes it.
    void OnPointerClick(PointerEvent& event) override;

    Ref<LanguagesWindowController> languagesWindowController;
    FIELDS(languagesWindowController)

private:
    void Close() { GoBack(); }
    void OnMusicButtonClick(bool isOn);
    void OnSoundsButtonClick(bool isOn);
    void OnInterestBasedAdsButtonClick(bool isOn);
    void OnOpenLanguageWindowPanelButtonClick();

    static constexpr const char* INTEREST_BASED_ADS = "InterestBasedAds";
    Ref<Toggle> musicButton, soundsButton, adsToggleButton;
};
