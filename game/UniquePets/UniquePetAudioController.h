#pragma once
#include "game/Scenes/TriggerEventsReceiver.h"

/// Plays the voice of the cat that waits at a place when the player comes near.
class UniquePetAudioController final : public Component {
public:
    /// `getPetId` returns the skin of the cat. It is called each time, because another cat may wait there.
    void Initialize(std::function<std::string()> getPetId, Ref<Entity> player, float triggerRadius);
    /// To be called when no cat waits here any more.
    void Unsubscribe();

private:
    void OnZoneTriggerEnter(Ref<Collider> other);

    std::function<std::string()> getPetId;
    Ref<Entity> player;
    bool isZoneEnterFirstTime = true;
};
