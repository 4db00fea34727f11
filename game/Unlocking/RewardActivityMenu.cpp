#include "game/Unlocking/RewardActivityMenu.h"

using Corvale::Master::Analytics;
using Corvale::Master::AnalyticsProviderType;

REGISTER(RewardActivityMenu, AdOrTicketMenu)
REGISTER(RewardActivityMenuExtended, RewardActivityMenu)
REGISTER(GuitarMenu, RewardActivityMenu)
REGISTER(DummyMenu, RewardActivityMenu)
REGISTER(RoboCleanerMenu, RewardActivityMenu)
REGISTER(RewardMenu, Menu)

void RewardActivityMenu::SendAnalytics(AnalyticsProviderType provider, const std::string& eventName) {
    Analytics::SendEvent(provider, eventName, analyticsKey);
}

void RewardActivityMenuExtended::SendAnalytics(AnalyticsProviderType, const std::string& eventName) {
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, eventName, {{_firstKey, _secondKey}});
}

void RewardMenu::Show(Turn turn) {
    SoundingMenu::Show(turn);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, _metaActivitiesKeyMessage, _openBoxKeyMessage);
}
