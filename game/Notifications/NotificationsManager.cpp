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

/// A notification with the game's icons.
static LocalNotifications::Reminder ReminderOf(const std::string& title, const std::string& text, DateTime due,
                                               const std::string& data) {
    return {.title = title, .text = text, .due = due, .smallIcon = "icon_0", .largeIcon = "icon_1", .data = data};
}

void NotificationsManager::ScheduleReminders() const {
    if (!sendRepeatNotification) return;
    const DateTime now = Calendar::Now();
    DateTime noon = now.Date() + TimeSpan::Hours(12);
    if (now >= noon) noon = noon + TimeSpan::Days(1);

    const LocalNotifications::Reminder nextDay =
        ReminderOf(Translations::Get(notificationTitleKey), Translations::Get(notificationBodyKey),
                   now + TimeSpan::Hours(24), "wish_24h");
    LocalNotifications::Send(nextDay);
    Tell("Notification in 24h: " + nextDay.title + " - " + nextDay.text);

    LocalNotifications::Reminder everyNoon =
        ReminderOf(Translations::Get(repeatNotificationTitleKey), Translations::Get(repeatNotificationBodyKey), noon,
                   "wish_noon_repeat");
    everyNoon.repeatEvery = TimeSpan::Hours(24);
    LocalNotifications::Send(everyNoon);
    Tell("Daily notification at 12:00 scheduled " + everyNoon.title + " - " + everyNoon.text);
}

/// Schedules the calls of pets. The number of a notification also chooses the pet and the wish that wait for the
/// player.
void NotificationsManager::ScheduleWishPushes() const {
    if (!firstWishesPreparer || !firstWishesPreparer->pushNotificationSettings->isWishPushEnabled) return;
    const PushNotificationSettings& settings = *firstWishesPreparer->pushNotificationSettings;
    int number = 0;
    for (const PushTimeContainer& push : firstWishesPreparer->pushTimeSaver->GetWishPushTime()) {
        WishPushTemplate caller;
        if (push.type != PushType::Wish || !firstWishesPreparer->GetWishPushTemplate(number++, caller)) continue;
        const WishPushSetting* const says = settings.wishPushSettings.Find(caller.WishType);
        if (!says) continue;
        const std::string name = Utf8Cut(caller.PetName, settings.MaxCharCountInPetName);
        const std::string calls = name.empty() ? "" : Translations::Get(says->Title);
        const std::string title = calls.empty() ? Translations::Get(notificationTitleKey)
                                                : Replace(calls, StringConstants::SYMBOL_VALUE, name);
        LocalNotifications::Reminder call = ReminderOf(title, Translations::Get(says->Body), push.Time, "wish");
        call.picture = says->ImageName;
        for (int day = 0; day < settings.DaysRepeat; ++day, call.due = call.due + TimeSpan::Days(1))
            LocalNotifications::Send(call);
    }
}

void NotificationsManager::Tell(const std::string& what) const {
    if (isLogEnabled) MyDebug::Log("[NotificationsManager]" + what, this);
}
