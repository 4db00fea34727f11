#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Arrival.h"
#include "engine/ui/Label.h"
#include "game/Views/UiSoundWindowComponent.h"

/// A speech bubble that says why something cannot be done. It comes, can be read, and goes again.
class BlockedMessageBubblePanelController final : public Component {
public:
    /// A term of the translations.
    void SetMessageKey(const std::string& messageKey);
    void OnTranslate();
    /// Shows the bubble with its tip at `position`, where the element that refuses is.
    void ShowBubble(Vec3 position);

    void OnDisabled() override;

    // Set in the template, ui/SpeechBubble.
    Ref<Arrival> _animator;
    Ref<Label> _messageText;
    std::string _messageKey;
    float seconds = 2.5f;  // of the real clock, until it goes
    FIELDS(_animator, _messageText, _messageKey, seconds)
    void Check(ContentCheck& check) const override { check.Needs(_messageText, "_messageText"); }

private:
    void SwitchOff() { GetEntity().SetActive(false); }
    UiSoundWindowComponent _uiSoundWindowComponent;
};
