#pragma once
#include "engine/input/PointerEvent.h"
#include "game/Look/Card.h"
#include "game/Views/Menu.h"

namespace Game::Scripts::Menus {

/// A page of the game's friends outside.
struct SocialElementSettings {
    std::string Name;  // its save key, and what analytics call it
    std::string Url;
    int ScoreCount = 0;    // for the first visit; scenes say how much
    std::string card;      // of the window
    std::string language;  // only for players whose machine speaks it; empty: for all
    FIELDS(Name, Url, ScoreCount, card, language)
};

/// Gone where the machine speaks another language.
class SocialMediaDeactivator final : public Component {
public:
    void OnStart() override;
    std::string _language = "ru";
    FIELDS(_language)
};

/// A card that opens a page, and pays for the first visit.
class SocialPetElement final : public Component, public IPointerClick {
public:
    Event<int> FirstTimeActivated;

    void SetUp(const SocialElementSettings& settings);
    void InitReward(const std::string& rewardIcon, int reward);
    void Get();
    void GoToURL() const;
    void OnPointerClick(PointerEvent&) override { Get(); }
    void OnEnabled() override { ShowReward(); }  // each time: the language may be another one

private:
    void ShowReward();
    bool WasVisited() const;
    SocialElementSettings _socialElementSettings;
    std::string icon = "heart";
};

/// The window with these pages.
class SocialMediaMenu final : public Menu {
public:
    /// To whoever pays: the house in hearts, the park in coins.
    Event<int> AddScore;
    void InitRewards(const std::string& rewardIcon, int rewardAmount);

    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;

    // Set in the scene.
    std::vector<SocialElementSettings> links;
    std::string developerUrl;  // behind the plain button below the cards
    FIELDS(links, developerUrl)

private:
    void OnFirstTimeActivated(int scoreCount);
    void Close();
    void OpenDeveloper() const;
    std::vector<Ref<SocialPetElement>> _elements;
};

/// A HUD button that opens a window, with a mark until it was used once.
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
