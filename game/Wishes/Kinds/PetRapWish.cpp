#include "game/Common/SceneObject.h"
#include "game/Hands/PlayerAnimatorController.h"
#include "game/Player/FirstPersonController.h"
#include "game/Sound/SecondaryMusic.h"
#include "game/Wishes/WishBehaviour.h"

/// The player claps a beat, and the pet beat-boxes to it and then raps.
class PetRapWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        wait = true;
        KeepPet(true);
        AWAIT(ActivationJob());
        while (wait && IsActive()) AWAIT(NextFrame());
        KeepPet(false);
        if (wait || !IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        Play(anim);
        if (const Ref<PlayerAnimatorController> paws = Paws(); isControlling && playerAnim2 && paws) {
            paws->PlayClip(playerAnim2->clip, playerAnim2->hand);
            clipOfMine = paws->ClipsStarted();
        }
        AWAIT(Pause(beatDelay));
        if (isControlling) {
            musicId = SoundManager::Instance()->PlaySound(AudioClipID::cat_beatbox, true, EntityRef());
            music.Begin(0.2f, 0.5f);
        }
        while (isControlling) AWAIT(NextFrame());
        EndBeat();
        Play(singAnim);
        AWAIT(Pause(2));
    }

    Ref<HandsAnimationSettings> ApplyAnimation() override { return playerAnim1; }
    bool CanInteract(Ref<Item> with) override { return !with; }
    bool IsAppropriateItem(Ref<Item> with) override { return !with; }
    bool CanApply(Ref<Item>) override { return IsActive() && wait; }
    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        const Ref<FirstPersonController> player = SceneObject::Find<FirstPersonController>("Player");
        const Ref<Entity> stand = poi ? poi->targetObject : nullptr;
        if (with || !CanApply(with) || !player || !stand) return;
        Vec3 place = stand->Position();
        place.y = player->GetEntity().Position().y;
        isControlling = true;
        const auto isOver = [self = Ref<PetRapWishBehaviour>(this)] { return !self || !self->isControlling; };
        player->ControllPlayer(SECONDS, Callback<>(this, &PetRapWishBehaviour::ControlEnded), place, stand->Forward(),
                               1.1f, TILT, false, isOver);
    }
    void Apply(Ref<Item>, Ref<IItemHolder>) override { wait = false; }

    Ref<HandsAnimationSettings> playerAnim1, playerAnim2;  // claps, and the beat
    Ref<AnimationsContainer> singAnim;                     // how it ends
    float beatDelay = 0.5f;
    FIELDS(playerAnim1, playerAnim2, singAnim, beatDelay)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.Needs(playerAnim1, "playerAnim1");
    }

protected:
    void GiveBack() override {
        EndBeat();
        isControlling = false;  // the routine that holds the player lets go in the next frame
    }

private:
    static constexpr float SECONDS = 5;
    static constexpr float TILT = 16;  // of the player's head, in degrees down
    static Ref<PlayerAnimatorController> Paws() {
        const Ref<Entity> player = SceneObject::Find<Entity>("Player");
        return player ? player->GetInChildren<PlayerAnimatorController>() : nullptr;
    }
    /// Counts as done even if the player cut the clapping short.
    void ControlEnded() { isControlling = wait = false; }
    void EndBeat() {
        SoundManager::Stop(musicId);
        music.End();
        const int beat = std::exchange(clipOfMine, 0);
        const Ref<PlayerAnimatorController> paws = beat ? Paws() : nullptr;
        // Not when they have taken up another pet meanwhile, which would hang in the air.
        if (paws && paws->ClipsStarted() == beat) paws->ResetHands();
    }

    SecondaryMusic music;
    int musicId = -1;
    bool wait = false;           // until the player has clapped
    bool isControlling = false;  // the player is held in front of the pet
    // PlayerAnimatorController::ClipsStarted() for the beat that the paws play; 0 without one.
    int clipOfMine = 0;
};

REGISTER(PetRapWishBehaviour, WishBehaviour)
