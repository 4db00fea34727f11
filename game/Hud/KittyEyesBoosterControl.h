#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Image.h"

/// The kitten on the booster's card blinks now and then. On the real clock.
class KittyEyesBoosterControl final : public Component {
public:
    void EyesOpen();
    void MakeBlink();
    void EyesClose();
    void OnEnabled() override { EyesOpen(); }
    void OnDisabled() override { makeBlinkTween.Stop(); }

    Ref<Image> eyes;
    std::string eyesOpenSprite, eyesCloseSprite;
    float minimalTimeBetweenBlink = 2, maximumTimeBetweenBlink = 5, blinkDuration = 0.15f;  // seconds
    FIELDS(eyes, eyesOpenSprite, eyesCloseSprite, minimalTimeBetweenBlink, maximumTimeBetweenBlink, blinkDuration)
    void Check(ContentCheck& check) const override { check.Needs(eyes, "eyes"); }

private:
    void After(float seconds, void (KittyEyesBoosterControl::*next)());
    RoutineHandle makeBlinkTween;
};
