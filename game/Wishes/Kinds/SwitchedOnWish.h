#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The pet waits at a device until the player switches that on, and enjoys it while it runs. If there are several such
/// devices, it uses the first in the scene.
template <class Device> class SwitchedOnWish : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        device = Scenes::Find<Device>();
        if (!device) return Log::Error(this, "[Wish] there is nothing to switch on for " + wishId);
        WishBehaviour::Run(forcedPoi);
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (IsActive() && device && !device->IsOn()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }

protected:
    Ref<Device> device;
};

/// The player cannot pick the pet up before the device has finished.
template <class Device> class UnderDeviceWish : public SwitchedOnWish<Device> {
public:
    Routine WishJob() override {
        this->KeepPet(true);
        while (this->device && this->device->IsOn()) AWAIT(NextFrame());
        AWAIT(this->Pause(0.5f));
        this->KeepPet(false);
    }
};
