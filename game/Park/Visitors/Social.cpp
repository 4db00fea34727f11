/*
 * Runs what the park asks of a visitor: showing an emoji, liking a neighbour, racing for
 * checkpoints and sitting on a ride. A field or call from outside makes a behaviour valid, and its
 * job then runs over many frames. Emoji, like and ride clear that state themselves when they end,
 * whereas a race stays valid until its points and both its flags are gone. The race steers along a
 * path of its own and leaves the shared one untouched.
 */
#include "game/Park/Visitors/Social.h"

#include "game/Common/CollectionExtensions.h"
#include "game/Common/DebugPen.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Park/Rides/SocialActivity.h"
#include "game/Park/Visitors/RavidoduzNPC.h"

using Corvale::Utils::CollectionExtensions;

REGISTER(QB_Emoji, RavidoduzBehaviour)
REGISTER(QB_Like, RavidoduzBehaviour)
REGISTER(QB_Race, QB_Move)
REGISTER(QB_SocialActivity, RavidoduzBehaviour)

// ---- emojis ----

Routine QB_Emoji::Job() {
    if (emojiTarget) {
        // The direction is taken once, so a target that walks on is not followed. Turning uses up
        // the delay: with 2 seconds armed and half a second spent turning, the pause below lasts
        // 1.5.
        const Vec3 to = DirectionTo(emojiTarget->Position());
        const Quat wanted = to == Vec3(0) ? Body().Rotation() : LookRotation(to);
        while (DegreesBetween(Body().Rotation(), wanted) > 1) {
            timer -= Time::Delta();
            Body().SetRotation(BlendTurnSpherical(Body().Rotation(), wanted, 5 * Time::Delta()));
            co_await NextFrame();
        }
    }
    AWAIT(Pause(timer));
    timer = 0;
    const Ref<AnimationClip> clip = CollectionExtensions::GetRandomItem(emojiAnimations);
    if (!clip) co_return;
    condition->owner->PlayEmoji(clip, false, false);
    Events<GameEvents>::Invoke(GameEvents::NPCPlayEmoji);
    // Only a looping clip obeys the duration; others play through once, as does a loop with 0 or
    // less.
    AWAIT(Pause(duration > 0 && clip->loop ? duration : clip->length));
}

void QB_Emoji::Exit() {
    play = false;
    RavidoduzBehaviour::Exit();
}

// ---- likes ----

void QB_Like::Enter() {
    RavidoduzBehaviour::Enter();
    timer = Random::Range(1.0f, 3.0f);
}

Routine QB_Like::Job() {
    constexpr float REACH = 5;  // metres
    AWAIT(Pause(timer));
    while (target) {
        // Read anew each frame, since the target may walk on; beyond five metres the like is
        // dropped.
        const Vec3 place = target->GetEntity().Position(), to = DirectionTo(place);
        if (glm::distance(place, Body().Position()) > REACH) {
            target = nullptr;
            break;
        }
        const Quat wanted = to == Vec3(0) ? Body().Rotation() : LookRotation(to);
        Body().SetRotation(BlendTurn(Body().Rotation(), wanted, 10 * Time::Delta()));
        if (DegreesBetween(Body().Rotation(), wanted) < 3) {
            const Ref<Ravidoduz> liked = target;
            target = nullptr;  // reset before the call, in which the other may like this visitor back
            condition->owner->Like(liked);
        }
        co_await NextFrame();
    }
}

// ---- races ----

Ref<RaceCheckpoint> QB_Race::Target() const {
    // The index may be -1, or past the end after a checkpoint was removed, and then there is no
    // target.
    return targetPointInd >= 0 && size_t(targetPointInd) < points.size() ? points[size_t(targetPointInd)] : nullptr;
}

int QB_Race::GetNearestPointInd() const {
    int nearest = -1;
    float least = std::numeric_limits<float>::max();
    for (size_t i = 0; i < points.size(); ++i) {
        // An empty entry counts as no nearer than the best so far, so it is skipped; -1 remains if
        // none is left.
        const float distance = points[i] ? glm::distance(points[i]->GetEntity().Position(), Body().Position()) : least;
        if (distance < least) least = distance, nearest = int(i);
    }
    return nearest;
}

void QB_Race::ChooseTarget(bool mayTakeNearest) {
    const bool takesNearest = smart || (mayTakeNearest && Random::Value() < 0.25f);
    targetPointInd = takesNearest ? GetNearestPointInd() : Random::Range(0, int(points.size()));
    if (const Ref<RaceCheckpoint> target = Target()) CreatePath(target->GetEntity().Position());
}

void QB_Race::CreatePath(Vec3 targetPos) {
    constexpr float ENOUGH = 0.1f;  // metres
    const auto tell = [&](const char* what, Vec3 from, Vec3 to) {
        if (log) Log::Info(this, Format("{0} {1} {2}", what, from, to));
    };
    path.clear();
    const Vec3 here = Body().Position();
    tell("[Race] Create path", here, targetPos);
    Vec3 from = here, to = targetPos;
    if (!VisitorWay::Ground(here, from)) from = here;
    if (!VisitorWay::Ground(targetPos, to)) to = targetPos;
    tell("[Race] Create path", from, to);
    VisitorWay::Find(from, to, path);
    // The way may end beside the checkpoint, on the nearest ground, so the checkpoint itself is
    // added as the last corner.
    if (!path.empty() && glm::distance(path.back(), targetPos) > ENOUGH) path.push_back(targetPos);
    if (!path.empty() && glm::distance(path.back(), here) >= ENOUGH) {
        if (log)
            Log::Info(this, Format("[Race] result path {0} {1} {2}", int(path.size()), path.back(),
                                   glm::distance(path.back(), here)));
        return;
    }
    tell("[Race] cannot create path", here, targetPos);
    // No way, or one that ends where the visitor stands: it heads straight for the checkpoint.
    path.assign(1, targetPos);
}

void QB_Race::Enter() {
    QB_Move::Enter();
    if (!points.empty()) ChooseTarget(false);
    recalculatePathTimer = Random::Range(0.5f, 1.5f);
    SetSpeed(0);
}

Routine QB_Race::Job() {
    while (!points.empty()) {
        while (!gameStarted) co_await NextFrame();
        Run();
        co_await NextFrame();
    }
}

void QB_Race::Run() {
    SetSpeed(1);
    recalculatePathTimer -= Time::Delta();
    if (recalculatePathTimer < 0)
        if (const Ref<RaceCheckpoint> target = Target()) {
            CreatePath(target->GetEntity().Position());
            recalculatePathTimer = Random::Range(0.5f, 1.5f);
        }
    if (path.empty()) {
        if (points.empty()) return;
        ChooseTarget(true);
    }
    const Ref<RaceCheckpoint> target = Target();
    // A checkpoint that hangs higher is reached by hopping beneath it: at 0.3 metres along the
    // ground and 0.6 metres up both tests hold, at 0.3 up the second fails.
    if (path.size() == 1 && target) {
        const Vec3 left = path.front() - Body().Position();
        if (glm::length(AlongGround(left)) < 0.5f && target->GetEntity().Position().y - Body().Position().y > 0.4f)
            Jump();
    }
    MoveLogic(path);
    // Arriving removed the last corner, but only CheckPoint counts a checkpoint as reached. Until
    // that call the visitor keeps heading for the same place.
    if (path.empty() && Target()) path.push_back(Target()->GetEntity().Position());
    if (path.empty()) SetSpeed(0);
}

void QB_Race::CheckPoint(const Ref<RaceCheckpoint>& checkPoint) {
    if (!checkPoint || Target() != checkPoint) return;
    // The index stays, so it now names the checkpoint that moved up: with three left and index 1,
    // the former third one. Checkpoints touched by the way do not count, as the test above
    // returns.
    points.erase(points.begin() + targetPointInd);
    if (!path.empty()) path.erase(path.begin());
}

void QB_Race::Stop() {
    gameStarted = false;
    SetSpeed(0);
}

void QB_Race::DrawDebug(DebugPen& pen) const {
    if (drawPath) pen.Way(path, Color(1, 0, 1));
}

// ---- rides ----

void QB_SocialActivity::ForceSet(Ref<Hearthlings::SocialActivity::SocialActivity> activity,
                                 Ref<Hearthlings::SocialActivity::SocialActivityPlace> socialActivityPlace) {
    // A roll of 12 seconds on a ride whose shortest stay is 20 gives 20.
    interactSocialActivityDuration =
        std::max(Random::Range(minimalActiveNPCDelay, maximumActiveNPCDelay), activity->shortestStay);
    condition->path.clear();
    condition->pathDone = false;
    socialActivity = activity;
    const Ref<RavidoduzNPC> owner = condition->owner;
    activity->TryActivate(owner, socialActivityPlace);
    if (owner->currentBehaviour) owner->currentBehaviour->Exit();
    owner->SetBehaviour(this);
    _priority = SEATED;
    running = true;
}

Routine QB_SocialActivity::Job() {
    while (interactSocialActivityDuration > 0) {
        Body().SetLocalRotation(NO_TURN);  // in line with the seat
        interactSocialActivityDuration -= Time::Delta();
        co_await NextFrame();
    }
    _priority = FREE;
}

void QB_SocialActivity::Exit() {
    interactSocialActivityDuration = 0;
    // Held locally, because Break clears the member, and the ride may call it while letting go.
    if (const Ref<Hearthlings::SocialActivity::SocialActivity> held = socialActivity)
        held->TryDeactivate(condition->owner);
    socialActivity = nullptr;
    RavidoduzBehaviour::Exit();
}

void QB_SocialActivity::Break() { socialActivity = nullptr; }

bool QB_SocialActivity::Deactivate() {
    const Ref<Hearthlings::SocialActivity::SocialActivity> held = socialActivity;
    return held && held->TryDeactivate(condition->owner);
}
