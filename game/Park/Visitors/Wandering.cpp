/*
 * Moves visitors about the park and lets them stand. QB_ChoosePoint reserves a point and writes
 * the shared path, QB_Move walks it corner by corner and then sets pathDone, and QB_Idle clears
 * that flag when it begins. A follower instead keeps its own path to a place near its leader, and
 * makes a new one when the leader has moved on. Both walk through MoveLogic, which takes the path
 * as a parameter and shortens it.
 */
#include "game/Park/Visitors/Wandering.h"

#include "game/Common/DebugPen.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

REGISTER(QB_ChoosePoint, RavidoduzBehaviour)
REGISTER(QB_Move, RavidoduzBehaviour)
REGISTER(QB_MoveToLeader, QB_Move)
REGISTER(QB_Idle, RavidoduzBehaviour)
REGISTER(QB_Stupid, RavidoduzBehaviour)

static Vec3 SomeDirection() {
    const Vec3 any = Random::InSphere();
    return Normalized(AlongGround(any));
}

Routine QB_ChoosePoint::Job() {
    co_await NextFrame();
    if (const Ref<PointOfInterest> point = PointOfInterest::GetRandom(true)) {
        // The old point is freed first, so the visitor holds one at a time. When no point is
        // found, the old one and the path stay.
        condition->FreeTargetPoint();
        point->Occupy(condition->owner);
        condition->targetPoint = point;
        const Vec3 target = point->GetEntity().Position();
        if (!VisitorWay::Find(Body().Position(), target, condition->path)) condition->path.assign(1, target);
        condition->pathDone = false;
    }
    co_await NextFrame();
}

// ---- walking ----

void QB_Move::SetSpeed(float value) const { condition->owner->animatorController->SetFloat("Speed", value); }
void QB_Move::Jump() { condition->owner->Jump(); }

void QB_Move::Enter() {
    RavidoduzBehaviour::Enter();
    condition->owner->EndGesture();
    SetSpeed(1);
    decisionTimer = Random::Range(0.0f, 5.0f);
    stuckTimer = Random::Range(0.0f, 2.0f);
}

void QB_Move::Exit() {
    SetSpeed(0);
    RavidoduzBehaviour::Exit();
}

Routine QB_Move::Job() {
    condition->FindWayAnew();  // a race, a ride or a farewell may have moved the visitor
    while (!condition->path.empty()) {
        co_await NextFrame();
        MoveLogic(condition->path);
    }
    // Reached only at the end of the path; an interrupted walk keeps its remaining corners, and
    // the next Job finds the way to the same goal anew.
    condition->pathDone = true;
}

bool QB_Move::MoveLogic(std::vector<Vec3>& path) {
    if (log) Log::Info(this, "Move " + std::to_string(path.size()));
    if (path.empty()) return false;
    constexpr float HOP_CHANCE = 0.2f;
    const Vec3 from = Body().Position(), target = path.front(), direction = DirectionTo(target);
    const float distance = glm::length(AlongGround(target - from));
    const float step = moveSpeed * Time::Delta();
    if (log) Log::Info(this, Format("Move {0} {1} {2}", target, step, distance));

    const bool isArriving = step >= distance;
    // The last step is cut to the distance left: with a step of 0.06 metres and a corner 0.05
    // away, the visitor moves 0.05 and the corner is removed.
    const float wanted = isArriving ? distance : step;
    condition->owner->characterController->Move(direction * wanted);
    if (isArriving) path.erase(path.begin());
    // Moving less than half as far as meant, as against a wall, counts as being stuck. That time
    // adds up over blocked frames, and free ones in between do not reset it; when it is used up,
    // the visitor hops.
    if (glm::distance(Body().Position(), from) < wanted * 0.5f) stuckTimer -= Time::Delta();
    if (distance > 0.1f && !isArriving) TurnTo(direction, 10);

    decisionTimer -= Time::Delta();
    if (decisionTimer <= 0) {
        decisionTimer = Random::Range(0.0f, 5.0f);
        if (Random::Value() < HOP_CHANCE) Jump();
    }
    if (stuckTimer <= 0) {
        stuckTimer = Random::Range(0.0f, 1.0f);
        Jump();
    }
    return true;
}

// ---- following ----

void QB_MoveToLeader::SetLeader(Ref<Ravidoduz> newLeader) {
    const Ref<RavidoduzNPC> owner = condition->owner;
    if (newLeader) {
        const Ref<QB_MoveToLeader> own = newLeader->GetInChildren<QB_MoveToLeader>();
        if (own && own->leader == Ref<Ravidoduz>(owner))
            Log::Error(this, "????? Set leader " + Log::NameOf(newLeader.Get()) + " for " + Log::NameOf(owner.Get()));
    }
    // Removed before adding, so a former leader's emojis no longer arrive, and setting the same
    // leader twice does not listen twice.
    if (leader) leader->OnPlayEmoji.RemoveAll(this, &QB_MoveToLeader::OnLeaderPlayEmoji);
    if (newLeader) newLeader->OnPlayEmoji.Add(this, &QB_MoveToLeader::OnLeaderPlayEmoji);
    if (newLeader && newLeader == Ref<Ravidoduz>(owner)) Log::Error(this, "????");
    leader = newLeader;
    condition->FreeTargetPoint();
    condition->path.clear();
    condition->pathDone = false;
    CreatePath();
}

void QB_MoveToLeader::CreatePath() {
    path.clear();
    if (!leader) {
        path.push_back(Body().Position());
        return;
    }
    prevLeaderPos = leader->GetEntity().Position();
    // The place beside the leader is kept for several paths, so that the follower does not swap
    // sides at each one. A counter of 5 serves the path that rolled it and the five after it.
    if (shiftChangeCounter <= 0) {
        shift = SomeDirection() * Random::Range(1.0f, 3.0f);
        shiftChangeCounter = Random::Range(5, 10);
    } else {
        --shiftChangeCounter;
    }
    Vec3 place;
    if (VisitorWay::Ground(prevLeaderPos + shift, place)) VisitorWay::Find(Body().Position(), place, path);
}

void QB_MoveToLeader::OnLeaderPlayEmoji(Ref<Ravidoduz>) {
    if (Random::Value() < 0.5f) shouldPlayEmoji = true;
    noMotionTimer = 0;
}

void QB_MoveToLeader::Enter() {
    QB_Move::Enter();
    // The base class has just started the walking animation, but a follower may begin by standing;
    // Walk turns it on again when needed.
    SetSpeed(0);
    move = false;
    noMotionTime = Random::Range(3.0f, 5.0f);
}

Routine QB_MoveToLeader::Job() {
    constexpr float FOLLOWED_FROM = 0.75f;  // metres that the leader has gone on
    for (;;) {
        co_await NextFrame();
        if (leader && glm::distance(leader->GetEntity().Position(), prevLeaderPos) > FOLLOWED_FROM) CreatePath();
        path.empty() ? Stand() : Walk();
        // Walking or an emoji of the leader starts the count over. While the visitor goes on
        // standing, the event is repeated after each further noMotionTime.
        if (noMotionTimer < noMotionTime) continue;
        noMotionTimer = 0;
        Events<RavidoduzsEvents>::Invoke(RavidoduzsEvents::DontMove, Ref<Ravidoduz>(condition->owner));
    }
}

void QB_MoveToLeader::Stand() {
    noMotionTimer += Time::Delta();
    if (move) SetSpeed(0);
    move = false;
    if (shouldPlayEmoji && emojiBehaviour) emojiBehaviour->Arm(Random::Range(1.0f, 3.0f));
    shouldPlayEmoji = false;
    if (leader) TurnTo(DirectionTo(leader->GetEntity().Position()), 10);
}

void QB_MoveToLeader::Walk() {
    noMotionTimer = 0;
    const float distance = leader ? glm::distance(leader->GetEntity().Position(), Body().Position()) : 0;
    // Base speed up to 10 metres behind, half way to the maximum at 15, and full speed from 20 on.
    moveSpeed = baseSpeed + Clamp01(distance / 10 - 1) * (maxSpeed - baseSpeed);
    MoveLogic(path);
    if (!move) SetSpeed(1);
    move = true;
}

void QB_MoveToLeader::DrawDebug(DebugPen& pen) const {
    pen.Way(path, Color(0, 1, 0));
    if (leader) pen.Line(Body().Position(), leader->GetEntity().Position(), Color(1, 1, 0));
}

// ---- standing ----

void QB_Idle::ForceSet() {
    idleTimer = Random::Range(3.0f, 10.0f);
    condition->pathDone = false;
    condition->path.clear();
}

void QB_Idle::Enter() {
    RavidoduzBehaviour::Enter();
    condition->pathDone = false;
    idleTimer = followers.empty() ? Random::Range(1.0f, 10.0f) : Random::Range(10.0f, 20.0f);
    const bool isInGroup = !followers.empty() || (moveToLeaderBehaviour && moveToLeaderBehaviour->IsFollowing());
    // The emoji is rolled to come at least a second before the end. With 6 seconds of idling it
    // falls within the first 5, or the timer gets 7, which is longer than the idling lasts.
    emojiTimer = Random::Value() < (isInGroup ? 0.75f : 0.6f) ? Random::Range(0.0f, idleTimer - 1) : idleTimer + 1;
}

void QB_Idle::Exit() {
    idleTimer = 0;
    RavidoduzBehaviour::Exit();
}

Vec3 QB_Idle::DirectionToFollowers() const {
    Vec3 middle(0);
    int count = 0;
    for (const Ref<Ravidoduz>& one : followers)
        if (one) middle += one->GetEntity().Position(), ++count;
    return count > 0 ? DirectionTo(middle / float(count)) : Vec3(0);
}

Routine QB_Idle::Job() {
    // Kept for the whole stay when nobody follows; with followers it is replaced each frame by the
    // direction to their middle.
    Vec3 direction = SomeDirection();
    while (idleTimer > 0) {
        if (!followers.empty()) direction = DirectionToFollowers();
        TurnTo(direction, 10);
        idleTimer -= Time::Delta();
        if (emojiTimer > 0) {
            emojiTimer -= Time::Delta();
            if (emojiTimer <= 0 && emojiBehaviour) emojiBehaviour->Arm(0);
        }
        co_await NextFrame();
    }
}

Routine QB_Stupid::StopNowAndThen() {
    for (;;) {
        AWAIT(Seconds(Random::Range(1.0f, 10.0f)));
        if (Random::Value() < 0.5f) timer = Random::Range(0.5f, 2.0f);
    }
}

Routine QB_Stupid::Job() {
    while (timer > 0) {
        co_await NextFrame();
        timer -= Time::Delta();
    }
    // The last frame usually overshoots, so the timer is brought back from below zero.
    timer = 0;
}
