#include "game/Care/CareItems.h"
#include "game/Devices/PetTray.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/DeviceWish.h"

/// The pet needs a clean litter tray.
class TrayWishBehaviour final : public DeviceWish<PetTray> {
public:
    void OnAnimationEvent(const std::string& event) override {
        if (event != "Poo" || !device) return;
        SoundManager::Instance()->PlaySound(AudioClipID::cat_poop, false, EntityRef());
        device->FillUp();
    }
    void Done() override {
        DeviceWish::Done();
        FreeTray();
    }
    void OnDestroyed() override {
        DeviceWish::OnDestroyed();
        FreeTray();
    }

protected:
    void Use() override {
        device->StartFillUp();
        usesTray = true;
    }

private:
    // Called even if the pet was called away, because the next pet needs the tray.
    void FreeTray() {
        if (!device || !std::exchange(usesTray, false)) return;
        if (!device->IsPooActive()) Log::Error(this, "!tray.IsPooActive");
        device->SetFree();
    }
    bool usesTray = false;
};

class PetTrayChecker final : public HoldingChecker<Scoop> {};

REGISTER(TrayWishBehaviour, WishBehaviour)
REGISTER(PetTrayChecker, WishChecker)
