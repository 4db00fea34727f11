#include "game/Toys/TennisMachine.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet waits beside the ball machine, runs after the ball and plays with it.
class FetchWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        fetchMachine = poi && poi->targetObject ? poi->targetObject->Get<TennisMachine>() : nullptr;
        if (!fetchMachine) Log::Error(this, "[Wish] no ball machine stands at the pet's place");
        AWAIT(ActivationJob());
        while (IsActive() && fetchMachine && !fetchMachine->Ball()) AWAIT(NextFrame());
        if (!IsActive() || !fetchMachine) co_return;
        ball = fetchMachine->Ball();
        fetchMachine->canShoot = true;
        Satisfied();
    }
    Routine WishJob() override {
        for (float watched = 0; watched < WATCH_SECONDS && ball; watched += Time::Delta()) {
            Steer(ball->GetEntity().Position() - Body().Position(), 5 * Time::Delta());
            AWAIT(NextFrame());
        }
        if (!ball) co_return;
        Play(anim);
        applyRootMotion = applyGravity = true;
        // The ball may have rolled on while the pet ran, so it runs up to three times.
        for (int ways = 0; ways < 3 && IsBallAway(); ++ways) AWAIT(FollowPath(ball->GetEntity().Position(), {}));
        applyRootMotion = false;
        if (!ball || ball->holder) co_return;  // the player was quicker
        Play(playAnim);
        ball->SetPhysics(false);
        ball->GetEntity().SetPosition(GetEntity().PointToWorld(BEFORE_PAWS));
        ball->SetPhysics(true);
        AWAIT(Pause(3));
    }

    Ref<AnimationsContainer> playAnim;  // `anim` is the run
    FIELDS(playAnim)

protected:
    void GiveBack() override {
        if (fetchMachine) fetchMachine->canShoot = false;
    }

private:
    static constexpr float WATCH_SECONDS = 1.5f;
    static constexpr float NEAR = 0.3f;                  // metres from the ball
    static constexpr Vec3 BEFORE_PAWS{0, 0.09f, 0.25f};  // metres
    bool IsBallAway() const {
        return ball && !ball->holder &&
               glm::length(AlongGround(ball->GetEntity().Position() - Body().Position())) > NEAR;
    }

    Ref<TennisMachine> fetchMachine;
    Ref<TennisBall> ball;
};

REGISTER(FetchWishBehaviour, WishBehaviour)
