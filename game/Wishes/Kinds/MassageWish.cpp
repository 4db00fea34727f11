#include "game/Items/HandsAnimationSettings.h"
#include "game/Wishes/Kinds/PlayerHoldingWish.h"
#include "general/SerializableDictionary.h"

/// The pet wants a massage, for which the player's paws must be empty.
class MassageWishBehaviour final : public PlayerHoldingWish {
public:
    Routine WaitAtPoint() override {
        wait = true;
        KeepPet(true);
        AWAIT(ActivationJob());
        while (wait && IsActive()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        AWAIT(PlayThrough(massageAnim, 3));
        KeepPet(false);
        AWAIT(NextFrame());
        Satisfied();
    }

    Ref<HandsAnimationSettings> ApplyAnimation() override { return massageAnimation; }
    bool CanInteract(Ref<Item> with) override { return !with; }
    bool IsAppropriateItem(Ref<Item> with) override { return !with; }
    bool CanApply(Ref<Item>) override { return IsActive() && wait; }
    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        if (with || !CanApply(with)) return;
        SoundManager::Instance()->PlaySound(AudioClipID::cat_hairbrush, false, EntityRef());
        HoldPlayer(PlayerStand());
        wait = false;
    }

    Ref<AnimationsContainer> massageAnim;          // the pet's
    Ref<HandsAnimationSettings> massageAnimation;  // the paws'
    // Height of the player's eyes for each build of pet; `controlPlayerHeight` for builds that are not listed.
    Module::General::SerializableDictionary<SkeletonType, float> playerHeight;
    float controlPlayerHeight = 1.35f;
    FIELDS(massageAnim, massageAnimation, playerHeight, controlPlayerHeight)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.Needs(massageAnim, "massageAnim");
        check.Needs(massageAnimation, "massageAnimation");
    }

private:
    /// Where the player stands: the point's `targetObject` if it has one.
    Stand PlayerStand() const {
        const Ref<Entity> place = poi ? poi->targetObject : nullptr;
        const float* height = playerHeight.Find(skeletonType);
        Stand stand = place ? Stand{.position = place->Position(), .look = place->Forward()} : Before(0.8f);
        stand.eyeHeight = height ? *height : controlPlayerHeight;
        stand.tilt = 32;
        return stand;
    }
    bool wait = false;  // until the paws begin
};

REGISTER(MassageWishBehaviour, WishBehaviour)
