// Components that answer for a wish tutorial whether a step is done, or what to point at. Each is on the entity of its
// tutorial.
#include "game/Items/Item.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/PlayerHoldingWish.h"

namespace {

class TutorHelper : public Component {
public:
    void OnCreated() override {
        if (!tutor) tutor = Get<WishTutorial>();
    }
    Ref<WishTutorial> tutor;  // when empty: the one on the same entity
    FIELDS(tutor)

protected:
    Ref<WishBehaviour> TutorWish() const { return tutor ? tutor->wish : nullptr; }
};
class TargetProvider : public TutorHelper, public ITutorialTargetProvider {
    bool UpdateTarget() override { return false; }
};
class StepChecker : public TutorHelper, public ITutorialStepChecker {};

/// Uses the steps on the wish's card.
class WishStepChecker final : public StepChecker {
    bool IsStepDone(int step) override {
        const Ref<WishBehaviour> wish = TutorWish();
        return wish && wish->runningChecker && step < wish->runningChecker->waitingStepInd();
    }
};

/// Done while the player carries the pet.
class PetOnHandsChecker final : public StepChecker {
    bool IsStepDone(int) override {
        const Ref<WishBehaviour> wish = TutorWish();
        if (!wish) return false;
        if (!petItem || &petItem->GetEntity() != &wish->GetEntity()) petItem = wish->Get<Item>();
        return petItem && petItem->holder;
    }
    Ref<Item> petItem;
};

/// Done while the player is held in front of the pet, for instance to massage it.
class MassagingChecker final : public StepChecker {
    bool IsStepDone(int) override {
        const auto* wish = dynamic_cast<PlayerHoldingWish*>(TutorWish().Get());
        return wish && wish->HoldsPlayer();
    }
};

class WishOwnerProvider final : public TargetProvider {
    Ref<Entity> GetTarget(const std::string&) override { return TutorWish() ? TutorWish()->EntityRef() : nullptr; }
};

/// Points at what the pet uses at its point: a bowl, litter tray or bed.
class WishPOITargetProvider final : public TargetProvider {
    Ref<Entity> GetTarget(const std::string&) override {
        const Ref<WishBehaviour> wish = TutorWish();
        return wish && wish->poi ? wish->poi->targetObject : nullptr;
    }
};

/// Points at the thing with that name that is nearest to the pet.
class NearestObjectProvider final : public TargetProvider {
    Ref<Entity> GetTarget(const std::string& id) override {
        const Ref<WishBehaviour> wish = TutorWish();
        Ref<Entity> nearest;
        float least = 0;
        if (!wish) return nullptr;
        for (const Ref<TutorialElement>& element : Scenes::FindAll<TutorialElement>()) {
            const float distance = glm::distance(element->GetEntity().Position(), wish->GetEntity().Position());
            if (element->elementID != id || (nearest && distance >= least)) continue;
            nearest = element->EntityRef();
            least = distance;
        }
        return nearest;
    }
};

}  // namespace

REGISTER(TutorHelper)
REGISTER(WishStepChecker, TutorHelper)
REGISTER(PetOnHandsChecker, TutorHelper)
REGISTER(MassagingChecker, TutorHelper)
REGISTER(WishOwnerProvider, TutorHelper)
REGISTER(WishPOITargetProvider, TutorHelper)
REGISTER(NearestObjectProvider, TutorHelper)
