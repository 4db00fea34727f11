#include "game/Catnap/CatnapRage.h"

#include <algorithm>

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/PointsOfInterest/HeightAreas.h"
#include "game/Sound/SoundManager.h"

REGISTER(CatnapHitDetector)
REGISTER(CatnapRageMode)
REGISTER(CatnapRageBehaviour, ClipMovedBehaviour)

// ---- hits ----

void CatnapHitDetector::OnStart() {
    Events<GameEvents>::AddListener(GameEvents::OnItemThrown, this, &CatnapHitDetector::ItemThrown);
}
void CatnapHitDetector::OnDestroyed() {
    Events<GameEvents>::RemoveListener(GameEvents::OnItemThrown, this, &CatnapHitDetector::ItemThrown);
}

void CatnapHitDetector::ItemThrown(Ref<Item> item) {
    if (!item) return;
    const Ref<RigidBody> body = item->ItemRigidbody();
    if (!body) {
        if (const Ref<PetAI> pet = item->Get<PetAI>()) AddOnce(trackingPetAI, pet);
    } else if (!Contains(trackingItems, body)) {
        AddOnce(candidatesItems, body);
    }
}

bool CatnapHitDetector::Hits(const Entity& thing, float distance) {
    if (glm::distance(thing.Position(), GetEntity().Position()) > distance) return false;
    SoundManager::Instance()->PlaySound(AudioClipID::cat_bumped, false, EntityRef());
    Hit();
    return true;
}

void CatnapHitDetector::OnFrame() {
    if (candidatesItems.empty() && trackingItems.empty() && trackingPetAI.empty()) return;
    const auto flies = [this](const Ref<RigidBody>& body) {
        return glm::length(body->Velocity()) > _detectVelocityMagnitude;
    };
    std::erase_if(candidatesItems, [&](const Ref<RigidBody>& body) {
        if (body && !flies(body)) return false;
        if (body) trackingItems.push_back(body);
        return true;
    });
    std::erase_if(trackingItems, [&](const Ref<RigidBody>& body) {
        return !body || !flies(body) || Hits(body->GetEntity(), _minHitDistance);
    });
    std::erase_if(trackingPetAI, [&](const Ref<PetAI>& pet) {
        return !pet || !pet->Condition()->isFlung || Hits(pet->GetEntity(), _minHitDistanceToPet);
    });
}

// ---- how long ----

void CatnapRageMode::OnStart() {
    if (_catnapHitDetector) _catnapHitDetector->Hit.Add(this, &CatnapRageMode::WasHit);
}

void CatnapRageMode::WasHit() {
    if (!IsPossibleStart()) return;
    isActive = true;
    remainingTime = _duration;
    if (_carryingCat) _carryingCat->SetPauseTimer(true);
    ReportCatnap("ragemod");
}

void CatnapRageMode::OnFrame() {
    if (!isActive) return;
    remainingTime -= Time::Delta();
    if (remainingTime <= 0) OnTimeEnd();
}

void CatnapRageMode::OnTimeEnd() {
    isActive = false;
    if (_carryingCat) _carryingCat->SetPauseTimer(false);
}

// ---- the run ----

void CatnapRageBehaviour::Enter() {
    constexpr float AWAY = 1;  // metres
    ClipMovedBehaviour::Enter();
    condition->SetTeleporting(false);
    chase.agent = ai->agentName;
    chase.skeletonType = skeletonType;
    chase.goalSeconds = _delayToChangeDirection;
    chase.runAnim = anim;
    chase.jumpAnim = jumpAnim;
    chase.turnLeftAnim = turnLeftAnim;
    chase.turnRightAnim = turnRightAnim;
    chase.isGoal = [this](const PointOfInterest& point) {
        return Contains(point.RelevantEntityes, EntityType::Catnap) && point.level == 0 &&
               glm::distance(point.GetEntity().Position(), Body().Position()) >= AWAY;
    };
    chase.Start(ai);
    _rageActiveSoundId = SoundManager::Instance()->PlaySound(_rageActiveAudioClip, true, pet->EntityRef());
    if (isPetRageSoundRepeat) crying = StartRoutine(Cry());
}

Routine CatnapRageBehaviour::Cry() {
    for (;;) {
        SoundManager::Stop(_rageEnterSoundIndex);
        _rageEnterSoundIndex = SoundManager::Instance()->PlaySound(_rageEnterAudioClip, false, pet->EntityRef());
        AWAIT(Seconds(_rageEnterSoundRepeatTimeDelay));
    }
}

Routine CatnapRageBehaviour::Job() {
    applyRootMotion = applyGravity = true;
    pet->SetEnabled(true);
    for (;;) {
        const Chase::Next next = chase.RunAbout(false);
        const bool isHigh = Body().Position().y > HeightAreasManager::FloorHeight(Body().Position()) + 0.1f;
        if (next == Chase::Next::Leap || (next == Chase::Next::Stand && isHigh))
            AWAIT(Leap());
        else if (next == Chase::Next::Stand)
            Play(waitAnimation);
        AWAIT(NextFrame());
    }
}

Routine CatnapRageBehaviour::Leap() {
    applyGravity = false;
    scaleXZ = 0.7f;
    AWAIT(PlayThrough(jumpAnim, 1));
    scaleXZ = 1;
    applyGravity = true;
    chase.Landed();
}

void CatnapRageBehaviour::OnAnimatorMoveCallback() {
    ClipMovedBehaviour::OnAnimatorMoveCallback();
    chase.Turn();
}

void CatnapRageBehaviour::Exit() {
    ClipMovedBehaviour::Exit();
    chase.End();
    crying.Stop();
    if (condition) condition->ForgetWay();
    SoundManager::Stop(_rageActiveSoundId);
    SoundManager::Stop(_rageEnterSoundIndex);
}
