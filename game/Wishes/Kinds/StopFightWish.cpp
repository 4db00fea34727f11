#include "engine/render/ParticleEffect.h"
#include "game/Care/SaunaBench.h"
#include "game/Common/CollectionExtensions.h"
#include "game/Hud/PlayerDamageVFX.h"
#include "game/Interactions/Outline.h"
#include "game/Pets/PetsManager.h"
#include "game/Player/PlayerTrigger.h"
#include "game/Trackers/AbTestVarioqubLoader.h"
#include "game/Wishes/Kinds/StopFightAggressorWish.h"
#include "game/Wishes/WishesManager.h"

/// Two pets leap at each other and fight in a cloud of dust. The player parts them with three squirts of the water
/// spray.
class StopFightWishBehaviour final : public FightingWish, public ISprayed {
public:
    bool IsAllowed() const override {
        return !AbTestVarioqubLoader::Instance()->GetTutorialIsShort() ||
               PetsManager::Instance()->CountActivePets() >= minPetsCountForActive;
    }
    void Run(Ref<PointOfInterest> forcedPoi) override {
        const auto isFreeFloor = [this](const PointOfInterest& point) {
            return !point.behaviour && point.level == 0 && point.allowRandomSelect && point.IsVacant(EntityRef());
        };
        const Ref<PointOfInterest> place =
            forcedPoi ? forcedPoi : PointOfInterest::GetRandom(isFreeFloor, IsFreeWalkKitten, Prototype);
        const Ref<Character> other = FindAggressor();
        if (!place || !other || !StandsOnFloor()) return;  // `WishesManager` tries again later

        aggressorPoi = Entity::New("AgressorPoi")->Add<PointOfInterest>();
        aggressorPoi->isUsedByWish = true;
        const Entity& here = place->GetEntity();
        aggressorPoi->GetEntity().SetPlace(here.Position() + here.Forward() * fightDistance,
                                           here.Rotation() * FromAxis(UP, 180));
        auto* prototype =
            dynamic_cast<StopFightAggressorWishBehaviour*>(aggressorWishTemplate->BehaviourPrototype().Get());
        if (!prototype) return Log::Error(this, "[Wish] aggressorWishTemplate is no aggressor's wish");
        prototype->FightPoint = aggressorPoi;
        WishesManager::Instance()->SetupWishForced(aggressorWishTemplate, other, true);
        aggressor = other->Get<StopFightAggressorWishBehaviour>();
        if (!aggressor || !aggressor->valid) return;
        WishBehaviour::Run(place);
    }
    Routine WaitAtPoint() override {
        while (aggressor && !AreReady()) AWAIT(Pause(detectionTick));
        if (aggressor) {
            KeepPet(true);
            aggressor->Keep(true);
            AWAIT(Pause(detectionTick));
        }
        if (!aggressor) {  // the other pet was called away, so there is no fight
            WishesManager::Instance()->WishIsNotValid(this, false, true);
            for (;;) AWAIT(NextFrame());
        }
        AWAIT(ActivationJob());
        AWAIT(LeapIntoCloud());
        AWAIT(Fight());
        PartThem();
        AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        Play(runAnim);
        applyRootMotion = applyGravity = true;
        AWAIT(Pause(1));
    }
    void OnSprayApplied() override { isSprayApplied = true; }

    Ref<Wish> aggressorWishTemplate;
    Ref<Entity> fightFxTemplate;      // the cloud, with a PlayerTrigger
    float fightDistance = 0.5f;       // metres between the two pets
    float detectionTick = 0.5f;       // seconds between two checks whether both pets have arrived
    float jumpAnimationDuration = 1;  // seconds from the leap until the pets are hidden
    float fightFxDelay = 0.3f;        // seconds from the leap until the cloud appears
    // Their sum is the time between two scratches for a player in the cloud.
    float damageFxDuration = 0.5f, damageFxDelay = 1.5f;
    float _repeatWishSoundDuration = 30;
    Ref<AnimationsContainer> jumpAnimation, runAnim;  // into the fight and away from it
    std::string triggerLocKey = "Interactive_Items/wish_pet_fight";
    int minPetsCountForActive = 4;
    FIELDS(aggressorWishTemplate, fightFxTemplate, fightDistance, detectionTick, jumpAnimationDuration, fightFxDelay,
           damageFxDuration, damageFxDelay, _repeatWishSoundDuration, jumpAnimation, runAnim, triggerLocKey,
           minPetsCountForActive)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.Needs(aggressorWishTemplate, "aggressorWishTemplate");
        check.Needs(fightFxTemplate, "fightFxTemplate");
    }

protected:
    void GiveBack() override {
        PartThem();
        if (aggressor && State() != WishBehaviourState::Satisfied)
            WishesManager::Instance()->WishIsNotValid(std::exchange(aggressor, nullptr), false, false);
    }
    void OnDestroyed() override {
        WishBehaviour::OnDestroyed();
        if (aggressorPoi) Destroy(aggressorPoi->EntityRef());
    }

private:
    static constexpr float SPRAY_RADIUS = 0.5f;  // metres

    Ref<Character> FindAggressor() const {
        std::vector<Ref<Character>> others = WishesManager::Instance()->GetFreeCharacters(false);
        std::erase_if(others, [this](const Ref<Character>& one) {
            const Ref<Item> body = one->Get<Item>();
            return one->EntityRef() == EntityRef() || !one->GetEntity().Active() || one->Get<WishBehaviour>() ||
                   (body && body->busy);
        });
        return others.empty() ? nullptr : CollectionExtensions::GetRandomItem(others);
    }
    bool AreReady() const {
        const auto isFree = [](const Ref<Item>& body) { return body && !body->holder && !body->busy; };
        return aggressor->OnPosition() && isFree(aggressor->item) && isFree(item);
    }
    Routine LeapIntoCloud() {
        const float ground = Body().Position().y;
        applyRootMotion = true;
        Play(jumpAnimation);
        if (aggressor) aggressor->Leap(jumpAnimation);
        AWAIT(Pause(fightFxDelay));
        const Vec3 middle =
            poi ? poi->GetEntity().Position() + poi->GetEntity().Forward() * (fightDistance / 2) : Body().Position();
        fightFx = Clone(fightFxTemplate, middle + fightFxTemplate->LocalPosition(), NO_TURN);
        if (const Ref<PlayerTrigger> edge = fightFx->Get<PlayerTrigger>()) {
            edge->OnEnter.Add(Callback<Ref<Collider>>(this, &StopFightWishBehaviour::OnFightEnter));
            edge->OnExit.Add(Callback<Ref<Collider>>(this, &StopFightWishBehaviour::OnFightExit));
        }
        if (const Ref<ParticleEffect> cloud = fightFx->Get<ParticleEffect>(); cloud && aggressor)
            cloud->SetCoats({Get<Pet>()->GetMaterials(), aggressor->Get<Pet>()->GetMaterials()});
        AWAIT(Pause(jumpAnimationDuration - fightFxDelay));
        SetBothHidden(true);
        for (Entity* one : {&GetEntity(), aggressor ? &aggressor->GetEntity() : &GetEntity()}) {
            const Vec3 at = one->Position();
            one->SetPosition({at.x, ground, at.z});
        }
    }
    /// Returns when the player has used the spray, or one of the two pets has left the house.
    Routine Fight() {
        const Ref<Entity> target = Entity::New("WaterSprayTriger");
        target->SetPosition(fightFx->Position());
        target->layer = Layers::Index("Interactable");
        const Ref<SphereCollider> form = target->Add<SphereCollider>();
        form->SetTrigger(true);
        form->SetSphere(Vec3(0), SPRAY_RADIUS);
        const Ref<WaterSprayTrigger> trigger = target->Add<WaterSprayTrigger>();
        trigger->SetInteractableName(triggerLocKey);
        trigger->SetStopFightWish(this);
        target->Add<Outline>()->cloud = fightFx->Get<ParticleEffect>();
        waterSprayTrigger = target;
        const auto goesOn = [this] {
            return !isSprayApplied && IsActive() && aggressor && aggressor->GetEntity().Active();
        };
        for (float timer = 0; goesOn(); timer -= Time::Delta()) {
            if (timer <= 0) {
                SoundManager::Instance()->PlaySound(AudioClipID::raccoon_fight, false, fightFx);
                timer = _repeatWishSoundDuration;
            }
            AWAIT(NextFrame());
        }
    }
    void PartThem() {
        scratching.Stop();
        Destroy(std::exchange(waterSprayTrigger, nullptr));
        SetBothHidden(false);
        KeepPet(false);
        if (aggressor) {
            aggressor->Keep(false);
            aggressor->Sprayed();
        }
        const Ref<Entity> cloud = std::exchange(fightFx, nullptr);
        if (!cloud) return;
        Destroy(cloud->Get<PlayerTrigger>());
        cloud->VisitChildren<ParticleEffect>(true, [](ParticleEffect& effect) { effect.Stop(); });
        DestroyLater(cloud, 3);
    }
    void SetBothHidden(bool hidden) {
        SetHidden(hidden);
        if (aggressor) aggressor->SetHidden(hidden);
    }

    void OnFightEnter() {
        scratching.Stop();
        scratching = StartRoutine(ScratchPlayer());
    }
    void OnFightExit() { scratching.Stop(); }
    Routine ScratchPlayer() {
        for (;;) {
            if (const Ref<PlayerDamageVFX> scratches = PlayerDamageVFX::Instance()) scratches->Show();
            AWAIT(Seconds(damageFxDuration + damageFxDelay));
        }
    }

    Ref<StopFightAggressorWishBehaviour> aggressor;
    Ref<PointOfInterest> aggressorPoi;
    Ref<Entity> fightFx, waterSprayTrigger;
    RoutineHandle scratching;
    bool isSprayApplied = false;
};

REGISTER(StopFightWishBehaviour, FightingWish)
