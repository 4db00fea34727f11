#include "game/Notifications/NotificationsManager.h"

#include "engine/platform/Outside.h"
#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"

REGISTER(NotificationsManager)

Routine NotificationsManager::InitializeAsync() {
    LocalNotifications::CancelAll();
    isInitialized = true;
    co_return;
}

void NotificationsManager::OnFocus(bool focused) {
    if (focused) return LocalNotifications::CancelAll();
    ScheduleReminders();
    ScheduleWishPushes();
}

void NotificationsManager::ScheduleReminders() const {
    if (!sendRepeatNotification) return;
    const DateTime now = Calendar::Now();
    DateTime noon = now.Date() + TimeSpan::Hours(12);
    if (now >= noon) noon = noon + TimeSpan::Days(1);

    const LocalNotifications::Reminder nextDay{.title = Translations::Get(notificationTitleKey), .text = Translations::Get(notificationBodyKey),
                                               .due = now + TimeSpan::Hours(24), .smallIcon = "icon_0", .largeIcon = "icon_1", .data = "wish_24h"};
    LocalNotifications::Send(nextDay);
    Tell("Notification in 24h: " + nextDay.title + " - " + nextDay.text);

    const LocalNotifications::Reminder everyNoon{.title = Translations::Get(repeatNotificationTitleKey), .text = Translations::Get(repeatNotificationBodyKey),
                                                 .due = noon, .repeatEvery = TimeSpan::Hours(24), .smallIcon = "icon_0", .largeIcon = "icon_1",
                                                 .data = "wish_noon_repeat"};
    LocalNotifications::Send(everyNoon);
    Tell("Daily notification at 12:00 scheduled " + everyNoon.title + " - " + everyNoon.text);
}

/// The pet that calls is the one whose wish then waits: both go by the number of the push.
void NotificationsManager::ScheduleWishPushes() const {
    if (!firstWishesPreparer || !firstWishesPreparer->pushNotificationSettings->isWishPushEnabled) return;
    const PushNotificationSettings& settings = *firstWishesPreparer->pushNotificationSettings;
    int number = 0;
    for (const PushTimeContainer& push : firstWishesPreparer->pushTimeSaver->GetWishPushTime()) {
        WishPushTemplate caller;
        if (push.type != PushType::Wish || !firstWishesPreparer->GetWishPushTemplate(number++, caller)) continue;
        const WishPushSetting* const says = settings.wishPushSettings.Find(caller.WishType);
        if (!says) continue;
        LocalNotifications::Reminder call{.title = Replace(Translations::Get(says->Title), StringConstants::SYMBOL_VALUE, Utf8Cut(caller.PetName, settings.MaxCharCountInPetName)),
                                          .text = Translations::Get(says->Body), .due = push.Time, .smallIcon = "icon_0", .largeIcon = "icon_1",
                                          .picture = says->ImageName, .data = "wish"};
        for (int day = 0; day < settings.DaysRepeat; ++day, call.due = call.due + TimeSpan::Days(1)) LocalNotifications::Send(call);
    }
}

void NotificationsManager::Tell(const std::string& what) const {
    if (isLogEnabled) MyDebug::Log("[NotificationsManager]" + what, this);
}
