#pragma once
#include "game/Views/Menu.h"

/// Tells the player why something is locked, and perhaps how many hearts are missing.
class ClosedDoorMenu final : public SoundingMenu {
public:
    /// If there is a second message, the number is shown between the two. Otherwise only the first message is shown.
    void SetDescription(const std::string& headerText, const std::string& message1, const std::string& message2,
                        int score, const std::string& lockedUiAnalyticsKey);
    /// Name of the locked thing, for analytics.
    std::string uiPlace;

    void Initialize() override;

private:
    void Close();
};
