#pragma once
#include "game/Language/L2LocalizationService.h"
#include "game/Views/Menu.h"

class SettingsWindowController;

/// Lets the player choose a language. Each language has a button of the same name. The window is opened from the
/// settings and returns there.
class LanguagesWindowController final : public Menu {
public:
    void OnOpenPanel();

    void Initialize() override;
    void Show(Turn turn) override;

    Ref<L2LocalizationService> localizationService;
    Ref<SettingsWindowController> settingsWindowController;
    FIELDS(localizationService, settingsWindowController)

private:
    struct LocalizationButton {
        std::string languageKey;
        Ref<Button> changeLanguageButton;
        Ref<Entity> checkbox;  // the tick
    };
    void OnChangeLanguage(const std::string& languageKey);
    void OnClosePanel();
    void OnOpenSettingsPanel();
    void ShowTick() const;

    std::vector<LocalizationButton> localizationButtons;
};
