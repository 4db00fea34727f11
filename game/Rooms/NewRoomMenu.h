#pragma once
#include "game/Rewards/Reward.h"
#include "game/Views/Menu.h"

/// Announces a new room: "The key fits!".
class NewRoomMenu final : public SoundingMenu {
public:
    /// To be called before the window is shown.
    void SetReward(const KeyReward& kr);
    void Initialize() override;

private:
    void Close();
};
