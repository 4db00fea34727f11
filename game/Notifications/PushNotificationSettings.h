#pragma once
#include "engine/Prelude.h"
#include "general/SerializableDictionary.h"

/// The wishes for which a pet would call the player back.
enum class WishType { CatFoodWish, SleepWish, WashWish, StopFightWish };
DESCRIBE_ENUM(WishType, CatFoodWish, SleepWish, WashWish, StopFightWish)

/// What a pet with such a wish says. Terms of the translations; %% stands for its name.
struct WishPushSetting {
    std::string Title = "UI/push_notification_header_2", Body = "UI/push_notification_2";
    std::string ImageName = "wish_icon_cat_stuck.png";
    FIELDS(Title, Body, ImageName)
};

/// How the wishes wait for a player who was away, and whether pets call.
class PushNotificationSettings final : public Asset {
public:
    int FirstPushDelay = 45;  // minutes after the player has left
    int MaxMinutesToMerge = 30;
    int MaxWishPushesPerDay = 5;
    float DelayToNextCommonWish = 3;  // seconds between the waiting wish and the next one

    bool isWishPushEnabled = true;
    /// Kinds without one are silent.
    Module::General::SerializableDictionary<WishType, WishPushSetting> wishPushSettings;
    int MaxCharCountInPetName = 10;
    int DaysRepeat = 30;
    FIELDS(FirstPushDelay, MaxMinutesToMerge, MaxWishPushesPerDay, DelayToNextCommonWish, isWishPushEnabled,
           wishPushSettings, MaxCharCountInPetName, DaysRepeat)
};
