#pragma once
#include "game/Wishes/WishBehaviour.h"

/// The pet waits at a device until somebody switches that on, and enjoys it while it runs.
/// The first of the house serves.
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

/// Nobody takes it away from there until the device has run.
template <class Device> class UnderDeviceWish : public SwitchedOnWish<Device> {
public:
    Routine WishJob() override {
        this->KeepPet(true);
        while (this->device && this->device->IsOn()) AWAIT(NextFrame());
        AWAIT(this->Pause(0.5f));
        this->KeepPet(false);
    }
};
