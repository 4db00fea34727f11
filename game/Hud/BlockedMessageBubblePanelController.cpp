#include "game/Hud/BlockedMessageBubblePanelController.h"

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"

REGISTER(BlockedMessageBubblePanelController)

void BlockedMessageBubblePanelController::SetMessageKey(const std::string& messageKey) {
    _messageKey = messageKey;
    OnTranslate();
}

void BlockedMessageBubblePanelController::OnTranslate() { _messageText->text = Translations::Get(_messageKey); }

void BlockedMessageBubblePanelController::ShowBubble(Vec3 position) {
    Tween::StopAllOf(&GetEntity());
    GetEntity().SetLocalScale(Vec3(1));
    GetEntity().SetActive(true);
    GetEntity().SetPosition(position);
    if (_animator) _animator->Play();
    _uiSoundWindowComponent.WindowTooltipOpenPlay();
    OnTranslate();
    Tween::Scale(EntityRef(), Vec3(0), 0.15f)
        .After(seconds)
        .OnRealTime()
        .Then({this, &BlockedMessageBubblePanelController::SwitchOff});
}

/// The window closes. The bubble must be gone when it opens again.
void BlockedMessageBubblePanelController::OnDisabled() {
    Tween::StopAllOf(&GetEntity());
    SwitchOff();
}
