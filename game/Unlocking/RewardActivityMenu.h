#pragma once
#include "game/Unlocking/AdOrTicketMenu.h"
#include "services/master/analytics/Analytics.h"

/// Unlocks an activity. The code that opened the window listens to `onWatched`, saves that the activity is unlocked,
/// and closes the window.
class RewardActivityMenu : public AdOrTicketMenu {
public:
    RewardActivityMenu() { placement = "rew_domra"; }
    /// True when the player has paid, false when there is no advert. Not raised when the player closes an advert early.
    Event<bool> onWatched;

    std::string analyticsKey = "domra";
    FIELDS(analyticsKey)

protected:
    void Give() override { onWatched(true); }
    void NoAdvert() override { onWatched(false); }
    void ReportAdvert() override { SendAnalytics(Corvale::Master::AnalyticsProviderType::AppMetrica, "reward_watch"); }
    virtual void SendAnalytics(Corvale::Master::AnalyticsProviderType provider, const std::string& eventName);
};

/// Reports its advert to analytics under two keys. No scene has one yet.
class RewardActivityMenuExtended final : public RewardActivityMenu {
public:
    std::string _firstKey, _secondKey;
    FIELDS(_firstKey, _secondKey)

protected:
    void SendAnalytics(Corvale::Master::AnalyticsProviderType provider, const std::string& eventName) override;
};

class GuitarMenu final : public RewardActivityMenu {};

class DummyMenu final : public RewardActivityMenu {
public:
    DummyMenu() { placement = "rew_dummy_unlock", analyticsKey = "dummy"; }
};

/// Shows an advert when the player has too few tickets.
class RoboCleanerMenu final : public RewardActivityMenu {
public:
    RoboCleanerMenu() { placement = "rew_robocleaner_unlock", analyticsKey = "robocleaner"; }

protected:
    void TooFewTickets() override { ActivateForAd(); }
};

/// Shows which pet is in a box. No scene has one, because `DeliveryMenu` shows the pet.
class RewardMenu final : public SoundingMenu {
public:
    void Initialize() override { OnClick("Close", &RewardMenu::GoBack); }
    void Show(Turn turn) override;

    std::string _metaActivitiesKeyMessage = "meta_activities", _openBoxKeyMessage = "pet_box_open";
    FIELDS(_metaActivitiesKeyMessage, _openBoxKeyMessage)
};
