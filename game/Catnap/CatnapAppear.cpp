#include "game/Catnap/CatnapAppear.h"

#include <algorithm>

#include "engine/navigation/Navigation.h"
#include "game/Catnap/CarryingPlayer.h"
#include "game/Common/SceneObject.h"
#include "game/Common/StringConstants.h"
#include "game/Sound/SoundManager.h"

REGISTER(CatnapAppear)

void CatnapAppear::Appear(Callback<> onCatSpawn) {
    summoning.Stop();
    summoning = StartRoutine(Summon(std::move(onCatSpawn)));
}

void CatnapAppear::MoveLever(Vec3 position, Quat rotation) {
    if (!_lever) return;
    Tween::MoveLocal(_lever, position, _leverAnimationDuration);
    Tween::TurnLocal(_lever, rotation, _leverAnimationDuration);
}

Routine CatnapAppear::Summon(Callback<> onCatSpawn) {
    constexpr float SHAKE = 0.03f;  // metres
    const Vec3 leverPlace = _lever ? _lever->LocalPosition() : Vec3(0);
    const Quat leverTurn = _lever ? _lever->LocalRotation() : NO_TURN;
    if (_targetLeverTransform)
        MoveLever(_targetLeverTransform->LocalPosition(), _targetLeverTransform->LocalRotation());
    AWAIT(Seconds(_leverAnimationDuration));
    SoundManager::Instance()->PlaySound(_gasAudioClip, false, EntityRef());
    if (_gas) _gas->Play();
    if (_toy) Tween::Shake(_toy, SHAKE, _toyAnimationDuration, 30);
    AWAIT(Seconds(std::max(_delayToSpawn, _toyAnimationDuration)));
    if (_toy) _toy->SetActive(false);
    AWAIT(Seconds(_delayToSpawn));
    Spawn();
    onCatSpawn();
    MoveLever(leverPlace, leverTurn);
}

/// The place for the creature. The player, who has just pulled the lever, may stand there; then it is moved a little.
Vec3 CatnapAppear::FreePlace(const Entity& wanted) const {
    constexpr float ROOM = 1.8f, STEP = 0.6f;  // metres
    const Ref<Entity> player = SceneObject::Find<Entity>("Player");
    for (float ahead = 0; player && ahead < 4; ahead += STEP) {
        const Vec3 place = wanted.Position() + wanted.Forward() * ahead;
        Vec3 onFloor;
        if (glm::distance(place, player->Position()) >= ROOM &&
            Navigation::NearestPoint(place, 0.2f, onFloor, StringConstants::CatnapAgentName))
            return place;
    }
    return wanted.Position();
}

void CatnapAppear::Spawn() {
    const Ref<Entity> place = _spawnPoint ? _spawnPoint : EntityRef();
    const Vec3 free = FreePlace(*place);
    const Quat towardsPlayer = LookRotation(place->Position() - free);
    catnap = Clone(_catnapTemplate, free, free == place->Position() ? place->Rotation() : towardsPlayer);
    mind = catnap->GetInChildren<CatnapAI>(true);
    if (!mind) Log::Error(this, "Component CatnapAI - not exist on " + catnap->name);
    if (const Ref<CarryingPlayer> ride = catnap->GetInChildren<CarryingPlayer>(true))
        ride->_homeEntryBlockerTemplate = _homeEntryBlockerTemplate;
    if (const Ref<DeactivateBehaviour> leaving = catnap->GetInChildren<DeactivateBehaviour>(true);
        leaving && _deactivationPoint)
        leaving->_deactivationPoint = _deactivationPoint->Position();
    SoundManager::Instance()->PlaySound(_catnapMeowAudioClip, false, catnap);
}

void CatnapAppear::StartDeactivate(Callback<> onGone) {
    gone = std::move(onGone);
    if (!mind) return DeactivateImmediately();
    mind->Deactivated.RemoveAll(this, &CatnapAppear::DeactivateImmediately);
    mind->Deactivated.Add(this, &CatnapAppear::DeactivateImmediately);
    mind->StartDeactivate();
}

void CatnapAppear::DeactivateImmediately() {
    if (!catnap) return;
    if (mind) mind->Deactivated.RemoveAll(this, &CatnapAppear::DeactivateImmediately);
    Destroy(std::exchange(catnap, nullptr));
    mind = nullptr;
    if (_toy) _toy->SetActive(true);
    std::exchange(gone, Callback<>())();
}

void CatnapAppear::OnDestroyed() {
    summoning.Stop();
    gone = {};
    // The creature is no child of this entity, so it would stay when the house is unloaded.
    if (catnap) Destroy(catnap);
}
