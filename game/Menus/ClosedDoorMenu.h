#pragma once
#include "game/Views/Menu.h"

/// Tells why something is locked, and perhaps how much is missing.
class ClosedDoorMenu final : public SoundingMenu {
public:
    /// With a second message the number stands between the two; else the first one stands alone.
    void SetDescription(const std::string& headerText, const std::string& message1, const std::string& message2,
                        int score, const std::string& lockedUiAnalyticsKey);
    /// What was locked, as the makers call it.
    std::string uiPlace;

    void Initialize() override;

private:
    void Close();
};
