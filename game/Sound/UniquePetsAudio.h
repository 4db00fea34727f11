#pragma once
// The special cats talk: whoever comes near, takes one up or brings one home hears its melody.

#include "game/Sound/SoundManager.h"
#include "game/Sound/UniquePetProducts.h"
#include "general/CircularCollection.h"
#include "general/Timer.h"

enum class MainOrExtra { Main, Extra };
DESCRIBE_ENUM(MainOrExtra, Main, Extra)

/// What one of them says.
struct UniquePetAudioClips {
    std::string Id;  // skin
    Ref<AudioClip> MainClip, AggroClip;
    std::vector<Ref<AudioClip>> SadClips;
    FIELDS(Id, MainClip, AggroClip, SadClips)
};

class UniquePetsAudioConfig final : public Asset {
public:
    float Volume = 0.7f;
    float ZoneEnterCooldown = 15, PetTapCooldown = 60;  // seconds, also while the game stands still
    std::vector<UniquePetAudioClips> petClips;
    std::vector<Ref<AudioClip>> startClips, extraClips, extraSadClips, extraAggroClips;  // anybody's, in turn
    std::vector<MainOrExtra> zoneEnterSequence{MainOrExtra::Main, MainOrExtra::Extra, MainOrExtra::Extra};
    Ref<AudioClip> nowWeHaveClip;  // before the melody of one that moves in
    Ref<AudioClip> phoneRingClip;
    float phoneRingReach = 12;  // metres
    float MainMusicThemeVolumeOnPhoneRing = 0.5f, MainMusicThemeFadeSecondsOnPhoneRing = 0.5f;
    FIELDS(Volume, ZoneEnterCooldown, PetTapCooldown, petClips, startClips, extraClips, extraSadClips, extraAggroClips,
           zoneEnterSequence, nowWeHaveClip, phoneRingClip, phoneRingReach, MainMusicThemeVolumeOnPhoneRing,
           MainMusicThemeFadeSecondsOnPhoneRing)
    void Check(ContentCheck& check) const override;
};

/// Sounds one after another, on the clock that pauses do not stop.
class AudioSequence : public RoutineOwner {
public:
    struct SequenceableAudioClip {
        Ref<AudioClip> Clip;
        float Volume = 1, Delay = 0;  // seconds of silence before it
    };
    void Play(const Object* owner, std::vector<SequenceableAudioClip> clips);
    void Stop();
    bool IsPlaying() const { return routine.Running(); }

private:
    Routine Run(std::vector<SequenceableAudioClip> clips);
    RoutineHandle routine;
    int currentSoundId = -1;
};

/// Decides which line is heard, and when there was enough talk.
class UniquePetsAudio final : public AbstractSingleton<UniquePetsAudio>, public IBootstrapService {
public:
    // ---- the player comes near; ids are skins ----
    void PlayZoneEnterFirst();
    void PlayZoneEnterFirstLook(const std::string& id);
    void PlayZoneEnterRepeat(const std::string& id);

    void PlayPetTap(const std::string& id);
    /// "Now we have ...": one has moved in. Without an id, one that is still to be had.
    void PlayBoxOpen(const std::string& id = "");
    /// An offer of all of them opens.
    void PlayVipPopup();
    void PlayPurchaseRefuse(MainOrExtra mainOrExtra, const std::string& id);
    void PlayCallOut(const std::string& id);
    void PlaySpecialAnimation(const std::string& id);

    /// Meanwhile the music is quieter, and the cats say nothing.
    void PlayPhoneRing(Ref<Entity> source);
    void StopPhoneRing();

    /// One that the player does not have yet; any when all have moved in.
    static std::string GetRandomUnclaimedPetId() { return IUniquePetProduct::AnyMissing(); }

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<UniquePetsAudioConfig> config;
    FIELDS(config)
    void Check(ContentCheck& check) const override { check.Needs(config, "config"); }

private:
    using Clips = Module::General::CircularCollection<Ref<AudioClip>>;
    using Turns = Module::General::CircularCollection<MainOrExtra>;

    const UniquePetAudioClips* ClipsOf(const std::string& id) const;
    void Play(const Ref<AudioClip>& clip) const;
    void PlayNext(Clips& clips) const;
    void PlayMain(const std::string& id) const;
    bool MayGreet() const;
    void Combine(AudioSequence& sequence, const Ref<AudioClip>& first, const std::string& id);

    Clips startClipsCycle, extraClipsCycle, extraSadClipsCycle, extraAggroClipsCycle;
    std::map<std::string, Clips> sadClipsCycles;
    Turns zoneEnterMainOrExtraCycle, mainOrExtraCycle{{MainOrExtra::Main, MainOrExtra::Extra}};
    Module::General::Timer zoneEnterCooldownTimer, petTapCooldownTimer;
    AudioSequence comboNowWeHave, comboGenericSequence;
    int phoneRingSoundId = -1;
    bool isPhoneRingPlaying = false, isInitialized = false;
};
