#pragma once
#include "engine/Prelude.h"
#include "general/SerializableDictionary.h"

/// The wishes because of which a pet calls the player.
enum class WishType { CatFoodWish, SleepWish, WashWish, StopFightWish };
DESCRIBE_ENUM(WishType, CatFoodWish, SleepWish, WashWish, StopFightWish)

/// The text for a pet with such a wish. Terms of the translations, in which %% stands for the pet's name.
struct WishPushSetting {
    std::string Title = "UI/push_notification_header_2", Body = "UI/push_notification_2";
    std::string ImageName = "wish_icon_cat_stuck.png";
    FIELDS(Title, Body, ImageName)
};

/// Settings for the calls of pets.
class PushNotificationSettings final : public Asset {
public:
    int FirstPushDelay = 45;  // minutes after the player has left
    int MaxMinutesToMerge = 30;
    int MaxWishPushesPerDay = 5;
    float DelayToNextCommonWish = 3;  // seconds between the waiting wish and the next one

    bool isWishPushEnabled = true;
    /// Pets do not call because of wishes without an entry.
    Module::General::SerializableDictionary<WishType, WishPushSetting> wishPushSettings;
    int MaxCharCountInPetName = 10;
    int DaysRepeat = 30;
    FIELDS(FirstPushDelay, MaxMinutesToMerge, MaxWishPushesPerDay, DelayToNextCommonWish, isWishPushEnabled,
           wishPushSettings, MaxCharCountInPetName, DaysRepeat)
};
