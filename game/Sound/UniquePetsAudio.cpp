#include "game/Sound/UniquePetsAudio.h"

REGISTER(UniquePetsAudioConfig)
REGISTER(UniquePetsAudio)

void UniquePetsAudioConfig::Check(ContentCheck& check) const {
    check.That(!petClips.empty() && !zoneEnterSequence.empty(), "nobody says anything");
    for (const UniquePetAudioClips& pet : petClips)
        check.That(pet.MainClip && pet.AggroClip && !pet.SadClips.empty(), pet.Id + " lacks a line");
    check.That(!startClips.empty() && !extraClips.empty() && !extraSadClips.empty() && !extraAggroClips.empty(),
               "a list of lines is empty");
    check.Needs(nowWeHaveClip, "nowWeHaveClip");
    check.Needs(phoneRingClip, "phoneRingClip");
}

// ---- one after another ----

void AudioSequence::Play(const Object* owner, std::vector<SequenceableAudioClip> clips) {
    Stop();
    routine = StartTask(owner, Run(std::move(clips)));
}

void AudioSequence::Stop() {
    routine.Stop();
    SoundManager::Stop(currentSoundId);
}

Routine AudioSequence::Run(std::vector<SequenceableAudioClip> clips) {
    for (const SequenceableAudioClip& one : clips) {
        AWAIT(RealSeconds(one.Delay));
        if (!one.Clip) continue;
        currentSoundId = SoundManager::Instance()->PlaySound(one.Clip, false, nullptr, one.Volume);
        AWAIT(RealSeconds(one.Clip->Length()));
    }
    currentSoundId = -1;
}

// ---- the service ----

Routine UniquePetsAudio::InitializeAsync() {
    InitializeInstance();
    if (!config) co_return;
    startClipsCycle = Clips(config->startClips);
    extraClipsCycle = Clips(config->extraClips);
    extraSadClipsCycle = Clips(config->extraSadClips);
    extraAggroClipsCycle = Clips(config->extraAggroClips);
    for (const UniquePetAudioClips& pet : config->petClips) sadClipsCycles[pet.Id] = Clips(pet.SadClips);
    zoneEnterMainOrExtraCycle = Turns(config->zoneEnterSequence);
    zoneEnterCooldownTimer.SetDuration(config->ZoneEnterCooldown);
    petTapCooldownTimer.SetDuration(config->PetTapCooldown);
    isInitialized = true;
}

void UniquePetsAudio::OnFrame() {
    if (!isInitialized) return;
    zoneEnterCooldownTimer.Tick(Time::RealDelta());
    petTapCooldownTimer.Tick(Time::RealDelta());
}

// ---- lines ----

const UniquePetAudioClips* UniquePetsAudio::ClipsOf(const std::string& id) const {
    return FindFirst(config->petClips, [&](const UniquePetAudioClips& one) { return one.Id == id; });
}

void UniquePetsAudio::Play(const Ref<AudioClip>& clip) const {
    SoundManager::Instance()->PlaySound(clip, false, nullptr, config->Volume);
}

void UniquePetsAudio::PlayNext(Clips& clips) const {
    if (clips.Count() > 0) Play(clips.Next());
}

void UniquePetsAudio::PlayMain(const std::string& id) const {
    if (const UniquePetAudioClips* clips = ClipsOf(id)) Play(clips->MainClip);
}

bool UniquePetsAudio::MayGreet() const {
    return isInitialized && !isPhoneRingPlaying && !zoneEnterCooldownTimer.IsRunning() && !comboNowWeHave.IsPlaying();
}

void UniquePetsAudio::PlayZoneEnterFirst() {
    if (!MayGreet()) return;
    PlayNext(extraClipsCycle);
    zoneEnterCooldownTimer.Restart();
}

void UniquePetsAudio::PlayZoneEnterFirstLook(const std::string& id) {
    if (!MayGreet()) return;
    PlayMain(id);
    zoneEnterCooldownTimer.Restart();
}

void UniquePetsAudio::PlayZoneEnterRepeat(const std::string& id) {
    if (!MayGreet()) return;
    zoneEnterMainOrExtraCycle.Next() == MainOrExtra::Extra ? PlayNext(extraClipsCycle) : PlayMain(id);
    zoneEnterCooldownTimer.Restart();
}

void UniquePetsAudio::PlayPetTap(const std::string& id) {
    if (!isInitialized || isPhoneRingPlaying || petTapCooldownTimer.IsRunning() || !ClipsOf(id)) return;
    mainOrExtraCycle.Next() == MainOrExtra::Extra ? PlayNext(extraClipsCycle) : PlayMain(id);
    petTapCooldownTimer.Restart();
}

void UniquePetsAudio::PlayCallOut(const std::string& id) {
    if (!isInitialized || isPhoneRingPlaying) return;
    const UniquePetAudioClips* clips = ClipsOf(id);
    if (mainOrExtraCycle.Next() == MainOrExtra::Extra)
        PlayNext(extraAggroClipsCycle);
    else if (clips)
        Play(clips->AggroClip);
}

void UniquePetsAudio::PlayPurchaseRefuse(MainOrExtra mainOrExtra, const std::string& id) {
    if (!isInitialized) return;
    const auto own = sadClipsCycles.find(id);
    PlayNext(mainOrExtra == MainOrExtra::Extra || own == sadClipsCycles.end() ? extraSadClipsCycle : own->second);
}

void UniquePetsAudio::PlaySpecialAnimation(const std::string& id) {
    if (isInitialized && !isPhoneRingPlaying) PlayMain(id);
}

// ---- two lines as one ----

void UniquePetsAudio::Combine(AudioSequence& sequence, const Ref<AudioClip>& first, const std::string& id) {
    const UniquePetAudioClips* clips = ClipsOf(id);
    sequence.Play(this, {{first, config->Volume, 0}, {clips ? clips->MainClip : nullptr, config->Volume, 0.1f}});
}

void UniquePetsAudio::PlayBoxOpen(const std::string& id) {
    if (!isInitialized || comboNowWeHave.IsPlaying()) return;
    Combine(comboNowWeHave, config->nowWeHaveClip, id.empty() ? GetRandomUnclaimedPetId() : id);
}

void UniquePetsAudio::PlayVipPopup() {
    if (isInitialized && startClipsCycle.Count() > 0)
        Combine(comboGenericSequence, startClipsCycle.Next(), GetRandomUnclaimedPetId());
}

// ---- the telephone ----

void UniquePetsAudio::PlayPhoneRing(Ref<Entity> source) {
    if (!isInitialized || isPhoneRingPlaying) return;
    const Ref<SoundManager> sounds = SoundManager::Instance();
    phoneRingSoundId = sounds->PlaySound(config->phoneRingClip, true, source);
    if (Playback* ring = sounds->GetAudio(phoneRingSoundId)) {
        ring->rolloff = Rolloff::Linear;
        ring->maxDistance = config->phoneRingReach;
    }
    sounds->QuietMusic(this, config->MainMusicThemeVolumeOnPhoneRing, config->MainMusicThemeFadeSecondsOnPhoneRing);
    isPhoneRingPlaying = true;
}

void UniquePetsAudio::StopPhoneRing() {
    if (!isPhoneRingPlaying) return;
    isPhoneRingPlaying = false;
    SoundManager::Stop(phoneRingSoundId);
    SoundManager::ReturnMusic(this);
}
