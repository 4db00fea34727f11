#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The pet waits at a device until the player, or the device itself, has made that ready. Then the pet uses it.
template <class Device> class DeviceWish : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        WishBehaviour::Run(forcedPoi);
        device = poi && poi->targetObject ? poi->targetObject->template Get<Device>() : nullptr;
        valid = valid && device;
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive() && device && !device->TryGetReady()) AWAIT(NextFrame());
        if (!IsActive() || !device) co_return;
        Use();
        AWAIT(NextFrame());
        Satisfied();
    }

protected:
    /// Reserves the device for this pet.
    virtual void Use() = 0;
    Ref<Device> device;
};

/// At a bowl the pet walks up until its nose is in it.
template <class Bowl> class BowlWish : public DeviceWish<Bowl> {
public:
    void Exit() override {
        DeviceWish<Bowl>::Exit();
        if (this->device) this->device->HideServing(meal);
        // As long as it is there, the pet is posed in every frame, also out of view. A model without a nose eats with
        // its whole body.
        if (!(nose == this->EntityRef())) Destroy(nose);
    }
    void OnAnimationEvent(const std::string& event) override {
        if (event == "Eat" && this->device) this->device->HideServing(meal);
    }
    Routine WishJob() override {
        if (walkAnim && this->device) {
            AWAIT(Approach(this->controller->anim->bodyScale));
            this->applyRootMotion = false;
        }
        AWAIT(DeviceWish<Bowl>::WishJob());
    }

    std::string noseName = "nose";
    Ref<AnimationsContainer> walkAnim;  // null: the pet eats where it stands
    FIELDS(noseName, walkAnim)

protected:
    int meal = 0;  // number of the serving that the pet has begun

private:
    Ref<Entity> nose;

    /// `size` is the pet's scale. A small pet takes faster steps and eats near the rim, because its body would not fit
    /// otherwise.
    Routine Approach(float size) {
        constexpr float rim = 0.16f;
        const Vec3 bowl = this->device->GetEntity().Position(), way = this->Body().Position() - bowl;
        this->Play(walkAnim);
        this->controller->SetSpeed(1 / size);
        this->applyRootMotion = true;
        this->pet->SetEnabled(false);  // the solid body would push against the bowl; `Exit` switches it on again
        nose = this->PartOfPet(noseName);
        AWAIT(this->GoToPoint(bowl + Normalized(AlongGround(way)) * (rim * (1 - size)), nose));
    }
};
