#pragma once
#include "game/Park/Visitors/Social.h"
#include "game/States/BehaviourChooser.h"

/// A visitor of the park. Runs its most important possible behaviour, and moves up and down when it falls or hops.
class RavidoduzNPC final : public Ravidoduz {
public:
    /// Sets the visitor up before its first frame, so that it can be used at once.
    void Init();
    void SetBehaviour(Ref<RavidoduzBehaviour> behaviour);
    /// Hops at once, or when the visitor lands within a moment.
    void Jump() { jumpTimer = JUMP_PATIENCE; }
    void FreePoint() { condition->FreeTargetPoint(); }
    /// To be called after the visitor was moved. The old way would lead it straight on from there, perhaps into the
    /// pond.
    void FindWayAnew();
    /// Whether the visitor is standing, so that it has time to like others.
    bool StandsAbout() const;

    /// Whoever is looked through can neither light up nor bear a name, so a click means whoever is behind.
    bool Active() const override { return Enabled() && !IsLookedThrough(); }
    // When the player acts on a visitor, that gives it a like.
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
    int nameInd = 0;   // number of its nickname, from 1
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

    // A jump that is asked for up to so many seconds before a landing still counts.
    static constexpr float JUMP_PATIENCE = 0.1f;
    static constexpr float JUMP_WINDOW = 0.15f;  // seconds after a landing
    BehaviourChooser<RavidoduzBehaviour> behaviours;
    std::shared_ptr<RavidoduzBehaviour::Condition> condition;
    Vec3 moveDirection{0};  // metres a second; only up and down, because behaviours move the body sideways
    float canJumpTimer = 0, jumpTimer = 0;
};
