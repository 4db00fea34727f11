#pragma once
#include "game/Park/Visitors/Social.h"
#include "game/States/BehaviourChooser.h"

/// A visitor of the park: does whatever matters most to it, falls and hops.
class RavidoduzNPC final : public Ravidoduz {
public:
    /// Gets it ready before its first frame, for anyone who needs it that early.
    void Init();
    void SetBehaviour(Ref<RavidoduzBehaviour> behaviour);
    /// At once, or as soon as it lands.
    void Jump() { jumpTimer = JUMP_PATIENCE; }
    void FreePoint() { condition->FreeTargetPoint(); }
    /// After it was put elsewhere on its way: straight on there may be the pond.
    void FindWayAnew();
    /// Stands for a while beside others, so that it may like them.
    bool StandsAbout() const;

    // Whoever acts on a visitor likes it.
    bool AnswersAct() const override;
    void OnInteract(IInteractAbility&) override;

    void DrawDebug(DebugPen& pen) const {
        if (currentBehaviour) currentBehaviour->DrawDebug(pen);
    }

    // What it can do, by kind; each may be absent.
    Ref<QB_Idle> idle;
    Ref<QB_Stupid> stupid;
    Ref<QB_MoveToLeader> moveToLeader;
    Ref<QB_Emoji> emoji;
    Ref<QB_Like> like;
    Ref<QB_Race> race;
    Ref<QB_SocialActivity> social;

    Ref<RavidoduzBehaviour> currentBehaviour;
    int nameInd = 0;   // which nickname it bears, from 1 on
    int numLikes = 0;  // as shown to the player

    void OnStart() override {
        Init();
        Ravidoduz::OnStart();
    }
    void OnFrame() override;

    // Set in the template.
    Ref<BehaviourMachine> behaviourMachine;
    float gravity = 20, jumpForce = 8;
    FIELDS(behaviourMachine, gravity, jumpForce)

private:
    void Fall();

    static constexpr float JUMP_PATIENCE = 0.1f;  // seconds before a landing in which it may ask for the next jump
    static constexpr float JUMP_WINDOW = 0.15f;   // seconds after a landing
    BehaviourChooser<RavidoduzBehaviour> behaviours;
    std::shared_ptr<RavidoduzBehaviour::Condition> condition;
    Vec3 moveDirection{0};  // only up and down; behaviours move it sideways
    float canJumpTimer = 0, jumpTimer = 0;
};
