#pragma once
#include "game/Bootstrap/IBootstrapService.h"
#include "engine/Prelude.h"

/// Reminds the player of the pets while the game is away: a day later, and every noon.
class NotificationsManager final : public Component, public IBootstrapService {
public:
    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFocus(bool focused) override;

    // Set in the scene: terms of the translations.
    bool sendRepeatNotification = true;
    std::string notificationTitleKey, notificationBodyKey;              // after 24 hours
    std::string repeatNotificationTitleKey, repeatNotificationBodyKey;  // at noon
    FIELDS(sendRepeatNotification, notificationTitleKey, notificationBodyKey, repeatNotificationTitleKey, repeatNotificationBodyKey)

private:
    void ScheduleReminders() const;
    bool isInitialized = false;
};
