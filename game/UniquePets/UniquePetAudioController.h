#pragma once
#include "game/Scenes/TriggerEventsReceiver.h"

/// Greets the player who comes near, in the voice of the cat that waits there.
class UniquePetAudioController final : public Component {
public:
    /// `getPetId` answers a skin, anew at each visit.
    void Initialize(std::function<std::string()> getPetId, Ref<Entity> player, float triggerRadius);
    /// Nobody waits here any more.
    void Unsubscribe();

private:
    void OnZoneTriggerEnter(Ref<Collider> other);

    std::function<std::string()> getPetId;
    Ref<Entity> player;
    bool isZoneEnterFirstTime = true;
};
