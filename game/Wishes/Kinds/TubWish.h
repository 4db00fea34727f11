#pragma once
#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet is muddy until it has been rinsed in the tub. Then it jumps out and shakes itself.
template <class Base> class TubWish : public Base, public IWashWish {
public:
    /// Cleans the pet, because without the wish nobody would ask the player to wash it.
    void OnDestroyed() override {
        Base::OnDestroyed();
        if (dirty) dirty->SetDirty(0);
    }
    Routine WishJob() override {
        this->pet->SetEnabled(false);
        this->applyRootMotion = true;
        this->scaleY = 0.6f;
        AWAIT(this->PlayThrough(turnAnim));
        AWAIT(this->PlayThrough(jumpAnim));
        this->pet->SetEnabled(true);
        this->applyGravity = true;
        AWAIT(this->Pause(1));
        SplashOnFloor(this->Body().Position());
        this->Play(shakingAnim);
        AWAIT(this->Pause(3));
    }

    void StartInteraction(Ref<Item> with, Ref<IItemHolder>) override {
        if (!IsShampoo(with)) return;
        with->Use();
        if (this->CanApply(with)) bath->BringPlayer();
    }
    std::optional<Vec3> TouchedPlace(Ref<Item> with) override { return bath->TouchedPlace(with); }
    void Apply(Ref<Item> with, Ref<IItemHolder>) override {
        if (IsShampoo(with)) soaped = true;
    }
    bool IsSoaped() const override { return soaped; }
    void SetSoaped(bool value) override { soaped = value; }
    Event<>& OnExit() override { return onExit; }

    // Turning to the edge and leaping out of the tub, then shaking itself.
    Ref<AnimationsContainer> turnAnim, jumpAnim, shakingAnim;
    FIELDS(turnAnim, jumpAnim, shakingAnim)
    void Check(ContentCheck& check) const override {
        Base::Check(check);
        check.Needs(jumpAnim, "jumpAnim");
    }

protected:
    void GiveBack() override {
        Base::GiveBack();
        soaped = false;
        onExit();
    }
    static bool IsShampoo(const Ref<Item>& with) { return dynamic_cast<Shampoo*>(with.Get()); }

    Ref<DirtyScript> dirty;
    Ref<Bath> bath;
    bool soaped = false;

private:
    Event<> onExit;
};
