#include "game/UniquePets/UniquePetAudioController.h"

#include "engine/physics/Collider.h"
#include "game/Common/SceneObject.h"
#include "game/Sound/UniquePetsAudio.h"

REGISTER(UniquePetAudioController)

void UniquePetAudioController::Initialize(std::function<std::string()> newGetPetId, Ref<Entity> newPlayer,
                                          float triggerRadius) {
    getPetId = std::move(newGetPetId);
    player = newPlayer;
    if (const Ref<SphereCollider> zone = Get<SphereCollider>()) zone->SetSphere(zone->Center(), triggerRadius);
    Unsubscribe();  // another cat may have come to this place, so this may be called again
    if (const Ref<TriggerEventsReceiver> zone = Get<TriggerEventsReceiver>())
        zone->OnEnter.Add(this, &UniquePetAudioController::OnZoneTriggerEnter);
}

void UniquePetAudioController::Unsubscribe() {
    if (const Ref<TriggerEventsReceiver> zone = Get<TriggerEventsReceiver>())
        zone->OnEnter.RemoveAll(this, &UniquePetAudioController::OnZoneTriggerEnter);
}

void UniquePetAudioController::OnZoneTriggerEnter(Ref<Collider> other) {
    if (!player || !other || other->EntityRef() != player) return;
    const Ref<UniquePetsAudio> voices = UniquePetsAudio::Instance();
    if (!std::exchange(isZoneEnterFirstTime, false)) return voices->PlayZoneEnterRepeat(getPetId());
    // A player who looks at the cat hears its own melody. A player who looks away only hears that somebody is there.
    const Ref<Entity> camera = SceneObject::Find<Entity>("PlayerCamera");
    const bool isBehind =
        camera && glm::dot(Normalized(camera->Position() - GetEntity().Position()), camera->Forward()) >= 0.5f;
    isBehind ? voices->PlayZoneEnterFirst() : voices->PlayZoneEnterFirstLook(getPetId());
}
