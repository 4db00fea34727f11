#include "game/Care/Appliances.h"
#include "game/Common/SceneObject.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet rummages in the bin under the closed lid, until the player opens the bin and lifts the pet out.
class DigWishBehaviour final : public WishBehaviour {
public:
    Routine WaitAtPoint() override {
        Play(waitAnimation);
        Activate();
        bin = SceneObject::Find<Trashbin>("Trashbin");
        if (!bin) Log::Error(this, "[Wish] there is no trash bin to dig in");
        if (bin) {
            bin->SetInteractableState(true);
            bin->Close();
            bin->VFXState(true);
        }
        rumbling = SoundManager::Instance()->PlaySound(audioClipID, true, EntityRef());
        AWAIT(Pause(0.15f));  // until the lid has fallen
        HidePet(bool(bin));   // otherwise hats and large ears would stick out of the bin
        while (bin && !bin->IsOpened()) AWAIT(NextFrame());
        if (bin) bin->SetInteractableState(false);
        HidePet(false);
        canTake = true;
        while (IsActive()) AWAIT(NextFrame());
    }
    void OnHands(Ref<Item>) override {
        if (item) item->onTake.RemoveAll(this, &WishBehaviour::OnHands);
        if (!canTake) return;
        Satisfied();
        Done();
    }
    bool CanTakeAsItem() override { return canTake; }
    bool CanInteract(Ref<Item>) override { return false; }

    AudioClipID audioClipID = AudioClipID::trash_raccoon;
    FIELDS(audioClipID)

protected:
    void GiveBack() override {
        SoundManager::Stop(rumbling);
        const Ref<Trashbin> left = std::exchange(bin, nullptr);
        if (!left) return;
        left->Open();
        left->SetInteractableState(false);
        left->VFXState(false);
    }

private:
    Ref<Trashbin> bin;
    int rumbling = -1;
    bool canTake = false;  // the lid is open
};

REGISTER(DigWishBehaviour, WishBehaviour)
