#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Button.h"

/// Stands beside a button that starts an advert. While no advert is ready it shows that, and a tap opens a message that
/// says why nothing happens.
class AdNotReadyChecker final : public Component {
public:
    void ApplyState(bool isReady);
    void ShowNoAds();
    void HideMessage();
    /// Whether an advert was ready at the last check.
    bool IsReady() const { return prevState; }

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override { HideMessage(); }

    // Set in the scene; each may be absent.
    Ref<Entity> tv, circle;  // shown while an advert is ready, and while none is
    Ref<Entity> message;
    FIELDS(tv, circle, message)

private:
    void SwitchAuthoredCalls(bool isOn) const;

    static constexpr float POLL_SECONDS = 0.1f;
    Ref<Button> button;
    bool prevState = true;
    float timer = 0;
};
