/*
 * Runs a visitor's frame: first it falls or hops, then the chooser picks among the valid
 * behaviours, and last the state machine updates the chosen one. The behaviours found in the
 * entity's children share one condition, made in Init, through which a path or a reserved point
 * passes from one to the next.
 */
#include "game/Park/Visitors/RavidoduzNPC.h"

#include "game/Common/SceneObject.h"
#include "game/Park/LikesInfo.h"
#include "game/Park/LikesManager.h"

REGISTER(RavidoduzNPC, Ravidoduz)

void RavidoduzNPC::Init() {
    // OnStart calls this too, so a visitor that was set up early keeps its condition and its
    // behaviours.
    if (condition) return;
    condition = std::make_shared<RavidoduzBehaviour::Condition>();
    condition->path.reserve(Navigation::USUAL_CORNERS);
    condition->owner = this;
    condition->ownerTransform = EntityRef();
    const std::vector<Ref<RavidoduzBehaviour>> own = GetAllInChildren<RavidoduzBehaviour>(true);
    for (const Ref<RavidoduzBehaviour>& one : own) behaviours.Add(one);
    idle = behaviours.Find<QB_Idle>();
    stupid = behaviours.Find<QB_Stupid>();
    moveToLeader = behaviours.Find<QB_MoveToLeader>();
    emoji = behaviours.Find<QB_Emoji>();
    like = behaviours.Find<QB_Like>();
    race = behaviours.Find<QB_Race>();
    social = behaviours.Find<QB_SocialActivity>();
    // A second loop, so that a behaviour's Init already finds the condition and the owner's fields
    // filled.
    for (const Ref<RavidoduzBehaviour>& one : own) {
        one->SetCondition(condition);
        one->Init();
    }
}

void RavidoduzNPC::SetBehaviour(Ref<RavidoduzBehaviour> behaviour) {
    if (behaviour && behaviour == currentBehaviour && behaviour->running) return;
    currentBehaviour = behaviour;
    behaviourMachine->SetState(behaviour);
}

void RavidoduzNPC::FindWayAnew() {
    condition->FindWayAnew();
    // The follower keeps a path of its own, which the shared condition does not reach.
    if (moveToLeader && moveToLeader->IsFollowing()) moveToLeader->CreatePath();
}

bool RavidoduzNPC::StandsAbout() const {
    return currentBehaviour && (currentBehaviour == stupid || currentBehaviour == idle ||
                                (currentBehaviour == moveToLeader && moveToLeader->dontMove()));
}

bool RavidoduzNPC::AnswersAct() const {
    const Ref<LikesInfo> likes = SceneObject::Find<LikesInfo>();
    return likes && !likes->disable;
}

void RavidoduzNPC::OnInteract(IInteractAbility&) {
    LikesInfo::lastNPC = this;  // `LikesInfo` may still have the visitor that the player looked at before this frame
    if (const Ref<LikesManager> likes = LikesManager::Current()) likes->GiveLike();
}

void RavidoduzNPC::OnFrame() {
    Fall();
    behaviours.Choose([](RavidoduzBehaviour& one) { return one.IsValid(); },
                      [this](const Ref<RavidoduzBehaviour>& one) { SetBehaviour(one); });
    behaviourMachine->UpdateState();
}

void RavidoduzNPC::Fall() {
    // A hop needs a request and a recent landing together. Both timers are then cleared, so one
    // request gives one hop. With the default 8 and 20 it rises for 0.4 seconds, to about 1.6
    // metres.
    if (canJumpTimer > 0) {
        if (jumpTimer > 0) {
            moveDirection.y = jumpForce;
            animatorController->SetTrigger("Jump");
            canJumpTimer = jumpTimer = 0;
        } else {
            canJumpTimer -= Time::Delta();
        }
    }
    if (jumpTimer > 0) jumpTimer -= Time::Delta();
    if (!characterController->Enabled()) return;
    characterController->Move(moveDirection * Time::Delta());
    if (!characterController->IsGrounded()) {
        moveDirection.y -= gravity * Time::Delta();
    } else if (moveDirection.y < 0) {
        moveDirection.y = 0;
        canJumpTimer = JUMP_WINDOW;
    }
}
