#pragma once
// The voices of the special cats. They talk when the player comes near, picks one up or has bought one.

#include "game/Sound/SoundManager.h"
#include "game/Sound/UniquePetProducts.h"
#include "general/CircularCollection.h"
#include "general/Timer.h"

enum class MainOrExtra { Main, Extra };
DESCRIBE_ENUM(MainOrExtra, Main, Extra)

/// The clips of one cat.
struct UniquePetAudioClips {
    std::string Id;  // skin
    Ref<AudioClip> MainClip, AggroClip;
    std::vector<Ref<AudioClip>> SadClips;
    FIELDS(Id, MainClip, AggroClip, SadClips)
};

class UniquePetsAudioConfig final : public Asset {
public:
    float Volume = 0.7f;
    float ZoneEnterCooldown = 15, PetTapCooldown = 60;  // seconds of real time
    std::vector<UniquePetAudioClips> petClips;
    // Clips that any cat uses, played in turn.
    std::vector<Ref<AudioClip>> startClips, extraClips, extraSadClips, extraAggroClips;
    std::vector<MainOrExtra> zoneEnterSequence{MainOrExtra::Main, MainOrExtra::Extra, MainOrExtra::Extra};
    Ref<AudioClip> nowWeHaveClip;  // played before the melody of a new cat
    Ref<AudioClip> phoneRingClip;
    float phoneRingReach = 12;  // metres
    float MainMusicThemeVolumeOnPhoneRing = 0.5f, MainMusicThemeFadeSecondsOnPhoneRing = 0.5f;
    FIELDS(Volume, ZoneEnterCooldown, PetTapCooldown, petClips, startClips, extraClips, extraSadClips, extraAggroClips,
           zoneEnterSequence, nowWeHaveClip, phoneRingClip, phoneRingReach, MainMusicThemeVolumeOnPhoneRing,
           MainMusicThemeFadeSecondsOnPhoneRing)
    void Check(ContentCheck& check) const override;
};

/// Plays sounds one after another, in real time.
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

/// Decides which clip is played, and makes pauses so that the cats do not talk all the time.
class UniquePetsAudio final : public AbstractSingleton<UniquePetsAudio>, public IBootstrapService {
public:
    // ---- called when the player comes near; ids are skins ----
    void PlayZoneEnterFirst();
    void PlayZoneEnterFirstLook(const std::string& id);
    void PlayZoneEnterRepeat(const std::string& id);

    void PlayPetTap(const std::string& id);
    /// "Now we have ...", for a new cat. Without an id it uses a cat that the player can still buy.
    void PlayBoxOpen(const std::string& id = "");
    /// Called when an offer for all cats opens.
    void PlayVipPopup();
    void PlayPurchaseRefuse(MainOrExtra mainOrExtra, const std::string& id);
    void PlayCallOut(const std::string& id);
    void PlaySpecialAnimation(const std::string& id);

    /// While the telephone rings, the music is quieter and the cats do not talk.
    void PlayPhoneRing(Ref<Entity> source);
    void StopPhoneRing();

    /// Skin of a cat that the player does not have yet, or of any if the player has all.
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
