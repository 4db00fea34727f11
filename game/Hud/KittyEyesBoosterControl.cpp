#include "game/Hud/KittyEyesBoosterControl.h"

REGISTER(KittyEyesBoosterControl)

void KittyEyesBoosterControl::After(float seconds, void (KittyEyesBoosterControl::*next)()) {
    makeBlinkTween.Stop();
    makeBlinkTween = CallLaterReal(this, seconds, {this, next});
}

void KittyEyesBoosterControl::EyesOpen() {
    eyes->picture = eyesOpenSprite;
    After(Random::Range(minimalTimeBetweenBlink, maximumTimeBetweenBlink), &KittyEyesBoosterControl::MakeBlink);
}

void KittyEyesBoosterControl::MakeBlink() {
    EyesClose();
    After(blinkDuration, &KittyEyesBoosterControl::EyesOpen);
}

void KittyEyesBoosterControl::EyesClose() { eyes->picture = eyesCloseSprite; }
