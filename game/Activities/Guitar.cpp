#include "game/Activities/Guitar.h"

#include <algorithm>

#include "engine/tween/Tween.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Common/SceneObject.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/AdMarkers.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"
#include "services/master/ads/Ads.h"
#include "services/master/analytics/Analytics.h"

REGISTER(Guitar, OwnedThing)

// ---- who may play ----

void Guitar::OnStart() {
    OwnedThing::OnStart();
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &Guitar::OnWishesChanged);
    Events<WishEvents>::AddListener(WishEvents::OnWishDone, this, &Guitar::OnWishesChanged);
}
void Guitar::OnDestroyed() {
    Events<WishEvents>::RemoveListener(WishEvents::OnWishActivated, this, &Guitar::OnWishesChanged);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishDone, this, &Guitar::OnWishesChanged);
}

bool Guitar::IsWished() const { return WishesManager::Instance()->WishIsActive("GuitarWish"); }
bool Guitar::IsLent() const { return Corvale::Master::Ads::HasAnyNoAdsReason() && IsWished(); }
void Guitar::OnWishesChanged(Ref<Wish>) {
    highlight.SetIntensiveHighlight(IsWished());
    if (IsLocked() && IAdMarkers::instance && Corvale::Master::Ads::HasAnyNoAdsReason())
        IAdMarkers::instance->SetUnlocked(EntityRef(), IsWished());
}

bool Guitar::CanApply(Ref<Item> item) {
    if (!player) player = SceneObject::Find<FirstPersonController>("Player");
    if (item || !player || phase != Phase::Rest) return false;
    const Vec3 way = player->GetEntity().Position() - GetEntity().Position();
    return glm::dot(GetEntity().Forward(), Normalized(AlongGround(way))) > interactionAngleKoef;
}

void Guitar::Apply(Ref<Item> item, Ref<IItemHolder>) {
    if (IsOffer()) return AskToUnlock(item);
    if (phase != Phase::Rest || item) return;
    if (!player) player = SceneObject::Find<FirstPersonController>("Player");
    if (!player || !playPoint) return;
    Take();
    onApply(item);
}

// ---- the song ----

void Guitar::ForbidPlayer(bool forbid) {
    const Ref<GameActionsManager> actions = GameActionsManager::Instance();
    if (!actions) return;
    GameAction::Forbid(
        {actions->playerMovement, actions->playerRotation, actions->lockInterface, actions->interactions},
        Ref<Object>(this), forbid);
}

void Guitar::PlayPaws(const Ref<HandsAnimationSettings>& animation, void (Guitar::*then)()) {
    const Ref<PlayerAnimatorController> paws = player->GetInChildren<PlayerAnimatorController>();
    if (!paws || !animation) return (this->*then)();
    paws->PlayClip(animation->clip, animation->hand, 1, nullptr, {{"Done", Callback<>(this, then)}});
}

void Guitar::Take() {
    phase = Phase::Taking;
    input = player->GetInChildren<MobileFPCInput>();
    ForbidPlayer(true);
    Vec3 place = playPoint->Position();
    place.y = player->GetEntity().Position().y;
    player->LockPosition(place, playPoint->Forward(), height, tilt, false);
    if (guitar) guitar->SetActive(false);
    const Ref<TakeItemAbility> hands = player->Get<TakeItemAbility>();
    if (inPaws && hands && hands->rootTransform) {
        inPaws->SetParent(hands->rootTransform, false);
        inPaws->SetLocalPosition(guitarPositionDown);
        inPaws->SetLocalEuler(guitarRotationDown);
        inPaws->SetActive(true);
        Tween::MoveLocal(inPaws, guitarPositionUp, guitarTakeDuration).With(Ease::OutSine);
    }
    SeatListeners();
    PlayPaws(takeAnimation, &Guitar::StartMusic);
    Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "meta_activities",
                                          "guitar_active");
}

void Guitar::SeatListeners() {
    std::vector<Ref<PetAI>> pets = BorrowedPet::FindFree();
    for (const WishesManager::CharacterSettings& entry : WishesManager::Instance()->CharactersList()) {
        const Ref<WishBehaviour> wish = entry.currentWish ? entry.currentWish->Behaviour : nullptr;
        IGuitarWish* wishes = wish && wish->IsActive() ? dynamic_cast<IGuitarWish*>(wish.Get()) : nullptr;
        if (!wishes) continue;
        wishedPet = wishes;
        wishedPet->SatisfiedWish();
        if (const Ref<PetAI> mind = entry.character->Get<PetAI>()) pets.insert(pets.begin(), mind);
        break;
    }
    for (size_t i = 0; i < std::min(pets.size(), catsPositions.size()); ++i)
        if (const Ref<Entity> seat = catsPositions[i])
            listeners.emplace_back(pets[i], seat->Position(), seat->Rotation(), catAnimation);
}

void Guitar::StartMusic() {
    if (phase != Phase::Taking) return;
    phase = Phase::Playing;
    if (const Ref<PlayerAnimatorController> paws = player->GetInChildren<PlayerAnimatorController>()) {
        paws->ResetHands();
        if (playAnimation) paws->PlayClip(playAnimation->clip, playAnimation->hand);
    }
    const Ref<AudioClip> song = listeners.empty() ? noListenersClipID : clipID;
    musicId = SoundManager::Instance()->PlaySound(song, false, EntityRef());
    music.Begin(gameMusicVolume, fadeVolumeDuration);
    timer = 0;
    playTime = std::max(SoundManager::Duration(song), stopAfterSeconds);
}

void Guitar::OnFrame() {
    if (phase != Phase::Playing) return;
    playTime -= Time::Delta();
    timer = input && (input->movement() > 0 || input->rotation() > 0) ? timer + Time::Delta() : 0;
    if (IsAnyReleased(stops) || playTime <= 0 || timer >= 1) StopMusic();
}

void Guitar::StopMusic() {
    phase = Phase::Returning;
    SoundManager::Stop(musicId);
    music.End();
    listeners.clear();
    if (const Ref<IGuitarWish> served = std::exchange(wishedPet, nullptr)) served->DoneWish();
    if (inPaws) Tween::MoveLocal(inPaws, guitarPositionDown, guitarReturnDuration).With(Ease::InSine);
    PlayPaws(returnAnimation, &Guitar::ReleasePlayer);
}

void Guitar::ReleasePlayer() {
    if (phase == Phase::Rest) return;
    phase = Phase::Rest;
    ForbidPlayer(false);
    if (inPaws) {
        inPaws->SetActive(false);
        inPaws->SetParent(EntityRef(), false);
    }
    if (guitar) guitar->SetActive(true);
    if (!player) return;
    player->LockPosition({}, {}, {}, {}, true);
    // Looks at the listeners, who sit further away than LockPosition() assumes for a pet.
    player->LookAlong(nullptr, 20);
    if (const Ref<PlayerAnimatorController> paws = player->GetInChildren<PlayerAnimatorController>())
        paws->ResetHands();
}

// The player may leave for the park, which unloads the house, in the middle of a song.
void Guitar::OnDisabled() {
    OwnedThing::OnDisabled();
    if (phase == Phase::Rest || Application::Quitting()) return;
    SoundManager::Stop(musicId);
    music.End();
    listeners.clear();
    if (const Ref<IGuitarWish> served = std::exchange(wishedPet, nullptr)) served->DoneWish();
    ReleasePlayer();
}

void Guitar::Check(ContentCheck& check) const {
    OwnedThing::Check(check);
    check.Needs(takeAnimation, "takeAnimation");
    check.Needs(playAnimation, "playAnimation");
}
