#include "game/Notifications/PushTimeSaver.h"

#include "game/Common/Utils.h"
#include "game/Saving/SaveHolder.h"

REGISTER(PushNotificationSettings)
REGISTER(PushTimeSaver)

namespace {
constexpr const char* PLAN_KEY = "WishPushTimes";
constexpr const char* COUNT_KEY = "PushTimeSaver:WishPushCount";
constexpr const char* COUNTED_SINCE_KEY = "PushTimeSaver:StartCountingDay";
constexpr double secondsBetweenPlans = 60;
}  // namespace

Routine PushTimeSaver::InitializeAsync() {
    LoadPushTimes();
    LoadPushWishCountToday();
    isInitialized = true;
    co_return;
}

void PushTimeSaver::LoadPushTimes() {
    if (isLoaded) return Tell("Wish push times is already loaded.");
    if (SaveHolder::SaveService()->GetString(PLAN_KEY, "").empty()) {
        UpdateAndSave();
        Tell("Wish push times is empty. Update and save.");
    }
    plan = loadedPlan = PushPlan::Parse(SaveHolder::SaveService()->GetString(PLAN_KEY, ""));
    isLoaded = true;
}

void PushTimeSaver::LoadPushWishCountToday() {
    const auto saved = SaveHolder::SaveService();
    const DateTime now = Calendar::Now();
    const DateTime countedSince = DateTime::Parse(saved->GetString(COUNTED_SINCE_KEY, "")).value_or(DateTime());
    if (countedSince.Date() == now.Date()) {
        saved->SetInt(COUNT_KEY, saved->GetInt(COUNT_KEY, 0) + loadedPlan.PassedWishIndex(now) + 1);
    } else {
        saved->SetInt(COUNT_KEY, loadedPlan.CountPassedToday(now));
        saved->SetString(COUNTED_SINCE_KEY, now.Text());
    }
    Tell(Format("Passed wish-push count today: {0}", saved->GetInt(COUNT_KEY, 0)));
}

bool PushTimeSaver::GetWishPushIndex(int& index) {
    LoadPushTimes();
    index = loadedPlan.PassedWishIndex(Calendar::Now());
    Tell(Format("Passed wish-push index on start: {0}", index));
    return index >= 0;
}

const std::vector<PushTimeContainer>& PushTimeSaver::GetWishPushTime() {
    if (plan.Times().empty()) UpdateAndSave();
    return plan.Times();
}

void PushTimeSaver::UpdateAndSave() {
    const PushNotificationSettings& settings = *pushNotificationSettings;
    const PushPlan::Rhythm rhythm{settings.FirstPushDelay, settings.MaxMinutesToMerge, settings.MaxWishPushesPerDay};
    plan = PushPlan::Make(Calendar::Now(), rhythm, SaveHolder::SaveService()->GetInt(COUNT_KEY, 0));
    SaveHolder::SaveService()->SetString(PLAN_KEY, plan.ToText());
}

Routine PushTimeSaver::WishPushStateSaver() {
    for (;;) {
        UpdateAndSave();
        AWAIT(Seconds(secondsBetweenPlans));
    }
}

void PushTimeSaver::Tell(const std::string& what) const {
    if (isLogEnabled) MyDebug::Log("[PushTimeSaver]" + what, this);
}
