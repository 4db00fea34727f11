#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The pet waits at a device until the player, or the device itself, has made it ready; then it uses it.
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
    /// From now on it serves this pet alone.
    virtual void Use() = 0;
    Ref<Device> device;
};

/// At a bowl the pet walks up until its nose is in it.
template <class Bowl> class BowlWish : public DeviceWish<Bowl> {
public:
    void Exit() override {
        DeviceWish<Bowl>::Exit();
        if (this->device) this->device->HideServing(meal);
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
    Ref<AnimationsContainer> walkAnim;  // none: it eats where it stands
    FIELDS(noseName, walkAnim)

protected:
    int meal = 0;  // that it has begun

private:
    /// A small pet steps faster, and eats near the rim: its body would not fit otherwise.
    Routine Approach(float size) {
        constexpr float rim = 0.16f;
        const Vec3 bowl = this->device->GetEntity().Position(), way = this->Body().Position() - bowl;
        this->Play(walkAnim);
        this->controller->SetSpeed(1 / size);
        this->applyRootMotion = true;
        this->pet->SetEnabled(false);  // it would push against the bowl; Exit brings it back
        AWAIT(this->GoToPoint(bowl + Normalized(AlongGround(way)) * (rim * (1 - size)), this->PartOfPet(noseName)));
    }
};
