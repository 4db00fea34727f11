#pragma once
#include "engine/audio/AudioClip.h"
#include "game/Items/InterfaceApplyItem.h"

/// Plays a song of its own for a few seconds; the game's music fades out for that time. Free for everybody.
class BoomBox final : public InterfaceApplyItem {
public:
    bool CanInteract(Ref<Item> item) override { return !item; }
    bool CanApply(Ref<Item> item) override { return !item; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool IsOn() const { return isOn; }

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Entity> Notes;                  // shown while it plays
    std::vector<Ref<Entity>> speakers;  // grow with the beat
    Ref<Entity> danceSpot;              // where the player dances to it
    Ref<AudioClip> song;
    FIELDS(Notes, speakers, danceSpot, song)

private:
    static constexpr float SECONDS = 5, BEATS = 2;  // a second
    static constexpr float FADE = 1;                // seconds in which the game's music goes and returns
    void SwitchOn();
    void SwitchOff();
    void CrossFade();
    void EndCrossFade();

    bool isOn = false, isFading = false;
    int musicId = -1;
    float ownVolume = 0;
    float beat = 0;
};
