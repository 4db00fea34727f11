#pragma once
#include "engine/input/PointerEvent.h"
#include "game/Look/Card.h"
#include "game/Views/Menu.h"

namespace Game::Scripts::Menus {

/// A web page of the game's community.
struct SocialElementSettings {
    std::string Name;  // its key in the saved game, also used for analytics
    std::string Url;
    int ScoreCount = 0;    // reward for the first visit; set by the scene
    std::string card;      // name of its card in the window
    std::string language;  // shown only if the device uses this language; empty: always
    FIELDS(Name, Url, ScoreCount, card, language)
};

/// Hides its entity when the device uses another language.
class SocialMediaDeactivator final : public Component {
public:
    void OnStart() override;
    std::string _language = "ru";
    FIELDS(_language)
};

/// A card that opens a web page and gives a reward for the first visit.
class SocialPetElement final : public Component, public IPointerClick {
public:
    Event<int> FirstTimeActivated;

    void SetUp(const SocialElementSettings& settings);
    void InitReward(const std::string& rewardIcon, int reward);
    void Get();
    void GoToURL() const;
    void OnPointerClick(PointerEvent&) override { Get(); }
    void OnEnabled() override { ShowReward(); }  // each time, because the language may have changed

private:
    void ShowReward();
    bool WasVisited() const;
    SocialElementSettings _socialElementSettings;
    std::string icon = "heart";
};

/// The window with these cards.
class SocialMediaMenu final : public Menu {
public:
    /// Raised when the player has earned a reward. The house pays it in hearts, the park in coins.
    Event<int> AddScore;
    void InitRewards(const std::string& rewardIcon, int rewardAmount);

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;

    // Set in the scene.
    std::vector<SocialElementSettings> links;
    std::string developerUrl;  // web page that the button below the cards opens
    FIELDS(links, developerUrl)

private:
    void OnFirstTimeActivated(int scoreCount);
    void Close();
    void OpenDeveloper() const;
    std::vector<Ref<SocialPetElement>> _elements;
};

/// A button of the HUD that opens a window. It has a mark until the player has used it once.
class NotifyButton : public Component {
public:
    void OnStart() override;
    void Clicked();
    METHODS(Clicked)

protected:
    virtual const char* SaveKey() const = 0;
    virtual void Open() const = 0;
};

class SocialMediaNotify final : public NotifyButton {
    const char* SaveKey() const override;
    void Open() const override;
};

}  // namespace Game::Scripts::Menus

using Game::Scripts::Menus::SocialMediaMenu;
