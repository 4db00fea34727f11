#pragma once
#include "game/Unlocking/AdOrTicketMenu.h"
#include "services/master/analytics/Analytics.h"

/// Unlocks an activity for whoever opened it, who keeps that and closes the window.
class RewardActivityMenu : public AdOrTicketMenu {
public:
    RewardActivityMenu() { placement = "rew_domra"; }
    /// True when it is paid, false when there is no advert. An advert closed early answers nothing.
    Event<bool> onWatched;

    std::string analyticsKey = "domra";
    FIELDS(analyticsKey)

protected:
    void Give() override { onWatched(true); }
    void NoAdvert() override { onWatched(false); }
    void ReportAdvert() override { SendAnalytics(Corvale::Master::AnalyticsProviderType::AppMetrica, "reward_watch"); }
    virtual void SendAnalytics(Corvale::Master::AnalyticsProviderType provider, const std::string& eventName);
};

/// Reports its advert with a pair of words. No scene has one yet.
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

/// Asks for an advert where the tickets do not suffice.
class RoboCleanerMenu final : public RewardActivityMenu {
public:
    RoboCleanerMenu() { placement = "rew_robocleaner_unlock", analyticsKey = "robocleaner"; }

protected:
    void TooFewTickets() override { ActivateForAd(); }
};

/// What is in a box of a new pet. No scene has one: the `DeliveryMenu` shows the friend itself.
class RewardMenu final : public SoundingMenu {
public:
    void Initialize() override { OnClick("Close", &RewardMenu::GoBack); }
    void Show(Turn turn) override;

    std::string _metaActivitiesKeyMessage = "meta_activities", _openBoxKeyMessage = "pet_box_open";
    FIELDS(_metaActivitiesKeyMessage, _openBoxKeyMessage)
};
