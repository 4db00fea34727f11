#include "game/Scenarios/HudCommands.h"

#include "game/Actions/GameActionsManager.h"
#include "game/Scenarios/Scenario.h"
#include "game/Views/UIManager.h"

REGISTER(Purrwick::Scenarios::HudMaskCommand, Purrwick::Scenarios::Command)
REGISTER(Purrwick::Scenarios::SetUIActivityMaskCommand, Purrwick::Scenarios::HudMaskCommand)
REGISTER(Purrwick::Scenarios::SetUIInteractableMaskCommand, Purrwick::Scenarios::HudMaskCommand)

namespace Purrwick::Scenarios {

const std::vector<HudMaskCommand::Switch>& HudMaskCommand::Switches() {
    using M = HudMaskCommand;
    static const std::vector<Switch> inOrder{
        {"Throw", &M::_throw},
        {"Jump", &M::_jump},
        {"Wheel", &M::_wheel},
        {"Act", &M::_act},
        {"ActSmall", &M::_actSmall},
        {"WalletCoins", &M::_walletCoins},
        {"Booth", &M::_booth},
        {"Wardrobe", &M::_wardrobe},
        {"Archive", &M::_archive},
        {"SubscribeBtn", &M::_subscribe},
        {"Like", &M::_like},
        {"LikeInactive", &M::_likeInactive},
        {"HomeBtn", &M::_home},
        {"VavezeviProgress", &M::_vavezevi},
        {"StopSocialActivity", &M::_stopSocialActivity},
        {"Put", &M::_put},
        {"Movement", &M::_movement},
        {"Rotation", &M::_rotation},
        {"Shop", &M::_shop},
        {"WalletTickets", &M::_walletTickets},
        {"Settings", &M::_settings},
        {"WishesList", &M::_wishesList},
        {"SocialMedia", &M::_socialMedia},
        {"CrossPromo", &M::_crossPromo},
        {"Dot", &M::_dot},
    };
    return inOrder;
}

void SetUIActivityMaskCommand::Execute() {
    for (const Switch& one : Switches()) UIManager::Instance()->SetButtonState(one.buttonName, this->*one.flag);
}

void SetUIInteractableMaskCommand::Execute() {
    for (const Switch& one : Switches())
        if (one.flag != &HudMaskCommand::_vavezevi)
            UIManager::Instance()->SetButtonInteractable(one.buttonName, this->*one.flag);
    const Ref<GameAction> gate = GameActionsManager::Instance()->lockVavezeviButton;
    GameAction::Forbid({gate}, std::string(Scenario::forbidder), !_vavezevi);
}

}  // namespace Purrwick::Scenarios
