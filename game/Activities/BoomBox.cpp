#include "game/Activities/BoomBox.h"

#include <cmath>

#include "game/Common/Utils.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Sound/SoundManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(BoomBox, InterfaceApplyItem)

void BoomBox::Apply(Ref<Item> item, Ref<IItemHolder>) {
    if (item) return;
    if (!isOn) SwitchOn();
    onApply(item);
}

void BoomBox::SwitchOn() {
    using Corvale::Master::Analytics, Corvale::Master::AnalyticsProviderType;
    isOn = true;
    if (Notes) Notes->SetActive(true);
    if (musicId < 0) musicId = SoundManager::Instance()->PlaySound(song, true, EntityRef(), 0);
    isFading = true;
    SoundManager::Instance()->QuietMusic(this, 0, FADE);
    MyDebug::Log("[Boom] Play", this);
    Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "meta_activities", "boombox_active");
    CallLater(this, SECONDS, Callback<>(this, &BoomBox::SwitchOff));
}

void BoomBox::SwitchOff() {
    isOn = false;
    SoundManager::ReturnMusic(this);
    if (Notes) Notes->SetActive(false);
    for (const Ref<Entity>& speaker : speakers)
        if (speaker) speaker->SetLocalScale(Vec3(1));
}

void BoomBox::OnFrame() {
    if (isFading) CrossFade();
    if (!isOn) return;
    beat = std::fmod(beat + Time::Delta() * BEATS, 1.0f);
    const float grown = 1 + 0.12f * (1 - beat) * (1 - beat);
    for (const Ref<Entity>& speaker : speakers)
        if (speaker) speaker->SetLocalScale(Vec3(grown));
}

void BoomBox::CrossFade() {
    const Ref<SoundManager> sounds = SoundManager::Instance();
    ownVolume = Blend(ownVolume, isOn && sounds->SoundVolume() > 0 ? 1.0f : 0.0f, 2 * Time::Delta());
    if (Playback* own = sounds->GetAudio(musicId)) own->SetVolume(ownVolume);
    if (!isOn && ownVolume < 0.01f) EndCrossFade();
}

void BoomBox::EndCrossFade() {
    isFading = false;
    ownVolume = 0;
    SoundManager::Stop(musicId);
}

// The player may leave for the park, which unloads the house, in the middle of a song.
void BoomBox::OnDisabled() {
    if (isOn) SwitchOff();
    if (isFading && !Application::Quitting()) EndCrossFade();
}
