#include "game/Activities/Train.h"

#include <algorithm>

#include "game/Common/Utils.h"
#include "game/Pets/Pet.h"
#include "game/Sound/SoundManager.h"
#include "game/Toys/Track.h"

REGISTER(Train, RewardActivity)

static constexpr float EYES = 1.1f;    // over the seat, metres
static constexpr float BESIDE = 0.5f;  // of the seat, metres

void Train::OnStart() {
    RewardActivity::OnStart();
    const Entity* before = &GetEntity();
    for (const Ref<Entity>& carriage : carriages) {
        displaces.push_back(carriage ? glm::distance(carriage->Position(), before->Position()) : 0);
        if (carriage) before = carriage.Get();
    }
    const Spline track(PointsOf(spline), true);
    if (track.Length() > 0) Place(track, 0, 0);
}

static float LengthOf(const Ref<AudioClip>& clip) { return clip ? clip->Length() : 0; }

// ---- who rides ----

void Train::OnActivate(Ref<Item> item, Ref<IItemHolder> holder) {
    if (running || !CanRide(Spline(PointsOf(spline), true), speed) || (item && !item->IsPet())) return Done();
    item ? SeatPet(item, holder) : SeatPlayer();
    Run();
}

void Train::SeatPlayer() {
    if (!Player() || !placePoint) return;
    isPlayerAboard = true;
    forbidTake = forbidMovement = forbidActing = true;
    SetForbids(true);
    Player()->GetEntity().SetParent(EntityRef());
    Player()->LockPositionTr(placePoint, {}, EYES, {}, false);
    // The player has looked down at the cab to get in, and now looks along the track.
    Player()->LookAlong(placePoint, 33);
    const std::vector<Ref<PetAI>> free = BorrowedPet::FindFree();
    MyDebug::Log("[Train] Passanger " + (free.empty() ? std::string("nobody") : free.front()->Name()), this);
    if (free.empty() || !passangerPoint) return;
    passanger = BorrowedPet(free.front(), passangerPoint->Position(), passangerPoint->Rotation(), passAnim);
    free.front()->GetEntity().SetParent(passangerPoint);
}

void Train::SeatPet(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!petPlacePoint) return;
    if (holder) holder->Remove();
    currPet = item;
    item->busy = true;
    item->GetEntity().SetParent(petPlacePoint);
    item->GetEntity().SetPlace(petPlacePoint->Position(), petPlacePoint->Rotation());
    if (const Ref<PetAI> mind = item->Get<PetAI>()) mind->AddBehavior(onTrainBehaviour);
    if (const Ref<CharacterBody> body = item->Get<CharacterBody>()) body->SetEnabled(false);
}

// ---- the ride ----

void Train::Run() {
    if (running) return;
    running = true;
    riding = StartRoutine(Ride());
}

void Train::Smoke() {
    if (smoke) smoke->SetActive(true);
    smoking.Stop();
    const Callback<> cease(this, [this] {
        if (smoke) smoke->SetActive(false);
    });
    smoking = CallLater(this, 2.5f, cease);
    SoundManager::Instance()->PlaySound(beepSoud, false, EntityRef());
}

/// The engine at `way`, each carriage behind the one before it; `gone` turns the wheels.
void Train::Place(const Spline& track, float way, float gone) {
    const auto wrapped = [&](float at) { return at < 0 ? at + track.Length() : at; };
    GetEntity().SetPosition(track.At(way));
    GetEntity().SetRotation(
        BlendTurn(GetEntity().Rotation(), LookRotation(track.Tangent(way)), running ? Time::Delta() * 5 : 1));
    for (size_t i = 0; i < carriages.size(); ++i) {
        way = wrapped(way - displaces[i]);
        if (carriages[i]) carriages[i]->SetPlace(track.At(way), LookRotation(track.Tangent(way)));
    }
    constexpr float radius = 0.1f;
    for (const Ref<Entity>& wheel : wheels)
        if (wheel && gone > 0)
            wheel->SetLocalRotation(wheel->LocalRotation() * FromAxis(RIGHT, glm::degrees(gone / radius)));
}

Routine Train::Ride() {
    const Ref<SoundManager> sounds = SoundManager::Instance();
    const Spline track(PointsOf(spline), true);
    const float whole = track.Length() / speed, stopLength = LengthOf(trainStop);
    float played = 0;
    bool isStopping = false, isHalfWay = false;
    sounds->PlaySound(trainStart, false, EntityRef());
    Smoke();
    for (float t = 0; t < whole;) {
        AWAIT(NextFrame());
        if (currPet && !currPet->GetEntity().Active()) LetPetOff();  // the pet was sent on holiday
        const float step = Time::Delta() * std::max(acceleration.At(t / whole), 0.01f);
        t += step;
        played += Time::Delta();
        Place(track, std::min(t, whole) * speed, step * speed);
        if (!isHalfWay && t > whole / 2) isHalfWay = true, Smoke();
        if (!isStopping && t >= whole + 1 - stopLength) {
            isStopping = true;
            sounds->PlaySound(trainStop, false, EntityRef());
            SoundManager::Stop(loopSound);
        } else if (!isStopping && loopSound < 0 && played >= LengthOf(trainStart)) {
            loopSound = sounds->PlaySound(trainLoop, true, EntityRef());
        }
    }
    if (currPet && petPlacePoint) {  // it looks where it will jump off
        const Quat aside = LookRotation(-petPlacePoint->Right());
        for (float turned = 0; turned < 2 && currPet && DegreesBetween(currPet->GetEntity().Rotation(), aside) > 1;
             turned += Time::Delta()) {
            currPet->GetEntity().SetRotation(BlendTurn(currPet->GetEntity().Rotation(), aside, Time::Delta() * 5));
            AWAIT(NextFrame());
        }
        AWAIT(HopOff());
    }
    if (isPlayerAboard && exitPoint) {
        Player()->LockPositionTr(exitPoint, {}, EYES, {}, false);  // takes the player from the seat to the exit
        AWAIT(Seconds(0.5));
    }
    GetOff();
}

Routine Train::HopOff() {
    constexpr float SECONDS = 0.45f, HEIGHT = 0.2f;
    if (!currPet) co_return;
    currPet->GetEntity().SetParent(nullptr);
    const Vec3 from = currPet->GetEntity().Position(), ahead = from + currPet->GetEntity().Forward() * BESIDE;
    const Vec3 to(ahead.x, GetEntity().Position().y, ahead.z);
    for (float share = 0; share < 1 && currPet && currPet->GetEntity().Active();) {
        share = std::min(share + Time::Delta() / SECONDS, 1.0f);
        currPet->GetEntity().SetPosition(AlongArc(from, to, HEIGHT, share));
        AWAIT(NextFrame());
    }
}

void Train::LetPetOff() {
    const Ref<Item> pet = std::exchange(currPet, nullptr);
    if (!pet) return;
    pet->busy = false;
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (mind) mind->RemoveBehavior(onTrainBehaviour);
    if (pet->GetEntity().IsBelow(GetEntity()) || (petPlacePoint && pet->GetEntity().IsBelow(*petPlacePoint))) {
        pet->GetEntity().SetParent(nullptr);
        const Vec3 beside = pet->GetEntity().Position() + pet->GetEntity().Forward() * BESIDE;
        pet->GetEntity().SetPosition({beside.x, GetEntity().Position().y, beside.z});
    }
    if (const Ref<CharacterBody> body = pet->Get<CharacterBody>()) body->SetEnabled(true);
    if (mind) mind->Condition()->FindWayFromHere(mind->agentName);  // a wish may have given it a goal during the ride
}

void Train::GetOff() {
    running = false;
    SoundManager::Stop(loopSound);
    LetPetOff();
    // A guest that was sent on holiday during the ride is not on the train any more.
    if (const Ref<PetAI> guest = passanger.Pet();
        guest && passangerPoint && guest->GetEntity().IsBelow(*passangerPoint)) {
        guest->GetEntity().SetParent(nullptr);
        const Vec3 beside = guest->GetEntity().Position() + GetEntity().Right() * 0.6f;
        guest->GetEntity().SetPlace({beside.x, GetEntity().Position().y, beside.z}, LookRotation(GetEntity().Right()));
    }
    passanger.GiveBack();
    if (std::exchange(isPlayerAboard, false) && Player()) {
        // The next ride may be without the player, who must stay free then.
        forbidTake = forbidMovement = forbidActing = false;
        Player()->GetEntity().SetParent(nullptr);
        Player()->LockPositionTr(nullptr, {}, {}, {}, true);
    }
    Done();
}

void Train::OnDisabled() {
    if (running && !Application::Quitting()) GetOff();
    RewardActivity::OnDisabled();
}

void Train::Check(ContentCheck& check) const {
    RewardActivity::Check(check);
    check.That(speed > 0, "speed is 0: the ride would never end");
    check.Needs(onTrainBehaviour, "onTrainBehaviour");
}
