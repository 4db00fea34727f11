#pragma once
#include "game/Scenarios/Command.h"

namespace Purrwick::Scenarios {

/// Base class with one switch for each element of the HUD that stories control.
class HudMaskCommand : public Command {
public:
    bool _throw = false, _jump = false, _wheel = false, _act = false, _actSmall = false, _walletCoins = false,
         _booth = false, _wardrobe = false, _archive = false, _subscribe = false, _like = false, _likeInactive = false,
         _home = false, _vavezevi = false, _stopSocialActivity = false, _put = false, _movement = false,
         _rotation = false, _shop = false, _walletTickets = false, _settings = false, _wishesList = false,
         _socialMedia = false, _crossPromo = false, _dot = false;
    FIELDS(_throw, _jump, _wheel, _act, _actSmall, _walletCoins, _booth, _wardrobe, _archive, _subscribe, _like,
           _likeInactive, _home, _vavezevi, _stopSocialActivity, _put, _movement, _rotation, _shop, _walletTickets,
           _settings, _wishesList, _socialMedia, _crossPromo, _dot)

protected:
    struct Switch {
        const char* buttonName;  // as `UIManager` calls it
        bool HudMaskCommand::*flag;
    };
    static const std::vector<Switch>& Switches();
};

/// Shows the elements whose switch is on, and hides all others.
class SetUIActivityMaskCommand final : public HudMaskCommand {
public:
    void Execute() override;
};

/// Allows the player to use the elements whose switch is on. For the hearts road there is a separate command.
class SetUIInteractableMaskCommand final : public HudMaskCommand {
public:
    void Execute() override;
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::SetUIActivityMaskCommand;
