#include "game/Common/CollectionExtensions.h"
#include "game/Toys/ChillPool.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet sits at the pool's edge and wants to see a toy swim.
class ChillWishBehaviour final : public WishBehaviour, public IToyWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        pool = Scenes::Find<ChillPool>();
        const std::vector<Ref<SwimToy>> toys = Scenes::FindAll<SwimToy>();
        if (!pool || toys.empty()) return Log::Error(this, "[Wish] there is no pool, or nothing that swims");
        desiredToy = CollectionExtensions::GetRandomItem(toys);
        icon = desiredToy->icon;
        WishBehaviour::Run(forcedPoi);
    }
    Routine WaitAtPoint() override {
        AWAIT(ActivationJob());
        while (waiting && IsActive()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        Satisfied();
        AWAIT(Pause(0.5f));
    }
    Routine WishJob() override {
        AWAIT(StartAnswer());
        AWAIT(Pause(2 * (anim ? anim->GetDuration(skeletonType, 1) : 1)));
    }

    bool CanInteract(Ref<Item> with) override { return IsSwimToy(with); }
    bool IsAppropriateItem(Ref<Item> with) override { return IsSwimToy(with); }
    bool CanApply(Ref<Item> with) override { return IsActive() && waiting && IsSwimToy(with); }
    void Apply(Ref<Item> with, Ref<IItemHolder> holder) override {
        const Ref<SwimToy> toy = dynamic_cast<SwimToy*>(with.Get());
        if (!toy || !pool) return;
        if (holder) holder->Remove();
        toy->SetPhysics(false);
        toy->GetEntity().SetParent(nullptr);
        toy->GetEntity().SetRotation(NO_TURN);
        if (!pool->RunToy(toy)) return toy->Drop();  // another one still swims
        waiting = false;
    }
    Ref<Item> DesiredToy() const override { return desiredToy; }

private:
    static bool IsSwimToy(const Ref<Item>& with) { return dynamic_cast<SwimToy*>(with.Get()); }
    Ref<ChillPool> pool;
    Ref<SwimToy> desiredToy;
    bool waiting = true;
};

REGISTER(ChillWishBehaviour, WishBehaviour)
