#pragma once
#include "game/Rewards/Reward.h"
#include "game/Views/Menu.h"

/// "The key fits!": a room is open.
class NewRoomMenu final : public SoundingMenu {
public:
    /// Before it is shown.
    void SetReward(const KeyReward& kr);
    void Initialize() override;

private:
    void Close();
};
