#include "game/Notifications/NotificationsManager.h"

#include "engine/platform/Outside.h"
#include "engine/platform/Translations.h"

REGISTER(NotificationsManager)

Routine NotificationsManager::InitializeAsync() {
    LocalNotifications::CancelAll();
    isInitialized = true;
    co_return;
}

void NotificationsManager::OnFocus(bool focused) { focused ? LocalNotifications::CancelAll() : ScheduleReminders(); }

void NotificationsManager::ScheduleReminders() const {
    if (!sendRepeatNotification) return;
    const DateTime now = Calendar::Now();
    DateTime noon = now.Date() + TimeSpan::Hours(12);
    if (now >= noon) noon = noon + TimeSpan::Days(1);

    LocalNotifications::Send({.title = Translations::Get(notificationTitleKey), .text = Translations::Get(notificationBodyKey),
                              .due = now + TimeSpan::Hours(24), .smallIcon = "icon_0", .largeIcon = "icon_1", .data = "wish_24h"});
    LocalNotifications::Send({.title = Translations::Get(repeatNotificationTitleKey), .text = Translations::Get(repeatNotificationBodyKey),
                              .due = noon, .repeatEvery = TimeSpan::Hours(24), .smallIcon = "icon_0", .largeIcon = "icon_1",
                              .data = "wish_noon_repeat"});
}
