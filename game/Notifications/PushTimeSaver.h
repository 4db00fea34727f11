#pragma once
#include "game/Bootstrap/IBootstrapService.h"
#include "game/Notifications/PushPlan.h"
#include "engine/Prelude.h"

/// How the wishes wait for a player who was away.
class PushNotificationSettings final : public Asset {
public:
    int FirstPushDelay = 45;          // minutes after the player has left
    int MaxMinutesToMerge = 30;
    int MaxWishPushesPerDay = 5;
    float DelayToNextCommonWish = 3;  // seconds between the waiting wish and the next one
    FIELDS(FirstPushDelay, MaxMinutesToMerge, MaxWishPushesPerDay, DelayToNextCommonWish)
};

/// Keeps the plan of wish pushes up to date and saved, so that the next start knows which of them have passed.
class PushTimeSaver final : public Component, public IBootstrapService {
public:
    /// Which wish push was the last one before this start; false when there was none.
    bool GetWishPushIndex(int& index);

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnStart() override { StartTask(this, WishPushStateSaver()); }

    Ref<PushNotificationSettings> pushNotificationSettings;
    FIELDS(pushNotificationSettings)
    void Check(ContentCheck& check) const override { check.Needs(pushNotificationSettings, "pushNotificationSettings"); }

private:
    void LoadPushTimes();
    void LoadPushWishCountToday();
    void UpdateAndSave();
    Routine WishPushStateSaver();

    PushPlan loadedPlan;  // of the previous run
    bool isLoaded = false, isInitialized = false;
};
