/*
 * A pull starts a coroutine that sets the flags and shows the water, while OnFrame() turns the
 * bucket a little each frame towards the side that isTipped names.
 */
#include "game/Care/ColdShower.h"

#include "game/Items/HandsAnimationSettings.h"
#include "game/Sound/SoundManager.h"

REGISTER(ColdShower, InterfaceApplyItem)

void ColdShower::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (running) return;
    InterfaceApplyItem::Apply(item, holder);
    StartRoutine(Pour());
}

Routine ColdShower::Pour() {
    running = isTipped = true;
    AWAIT(Seconds(0.5));
    ShowWater(true);
    SoundManager::Instance()->PlaySound(AudioClipID::bath_water, false, EntityRef());
    AWAIT(Seconds(0.5));
    running = false;
    AWAIT(Seconds(0.5));
    // A new pull is accepted from 1.0 s on, before this routine ends at 1.5 s. After pulls at 0
    // and 1.2 s, the first routine leaves here and the second one stops the water at 2.7 s.
    if (running) co_return;  // it was pulled again
    isTipped = false;
    ShowWater(false);
}

void ColdShower::ShowWater(bool shown) {
    if (waterVFX) waterVFX->SetActive(shown);
}

void ColdShower::OnFrame() {
    const float target = isTipped ? 1.0f : 0.0f;
    if (!bucket || bucketRotation == target) return;
    const float step = Time::Delta() / tipTime;
    bucketRotation = Clamp01(isTipped ? bucketRotation + step : bucketRotation - step);
    bucket->SetLocalRotation(glm::slerp(FromEuler(bucketOffRotation), FromEuler(bucketOnRotation), bucketRotation));
}

void ColdShower::OnDisabled() {
    running = isTipped = false;
    ShowWater(false);
}
