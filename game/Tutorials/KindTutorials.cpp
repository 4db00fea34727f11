// Tutorials for kinds of wishes whose things cannot be found by name, or whose steps differ from those on the card.
#include "game/Care/Appliances.h"
#include "game/Care/Bath.h"
#include "game/Care/CareItems.h"
#include "game/Care/SaunaBench.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Utils.h"
#include "game/Common/WishTutorials.h"
#include "game/Pets/Looks/PetLooks.h"
#include "game/Pets/Pet.h"
#include "game/Pets/PetsManager.h"
#include "game/Playground/RaceWishSettings.h"
#include "game/Toys/LaserPointer.h"
#include "game/Toys/TVSet.h"
#include "game/Tutorials/WishTutorial.h"
#include "game/Wishes/Kinds/OpenDoorWish.h"

namespace {

class KindTutorial : public WishTutorial {
public:
    Ref<Entity> GetTarget(const std::string& target) override {
        return target == "Pet" ? WishTutorial::GetTarget(target) : Find(target);
    }

protected:
    virtual Ref<Entity> Find(const std::string& target) = 0;
    /// The first component of that class in the scene.
    template <class T> static Ref<Entity> The() {
        const Ref<T> found = Scenes::Find<T>();
        return found ? found->EntityRef() : nullptr;
    }
    Ref<Entity> Unknown(const std::string& target) const {
        MyDebug::LogError("Unknown item " + target + " in " + NameInLog(), this);
        return nullptr;
    }
    bool UnknownStep(int step) const {
        MyDebug::LogError(Format("Unknown step {0} in {1}", step, NameInLog()), this);
        return false;
    }
    virtual std::string NameInLog() const { return Class()->shortName + "."; }
    /// What the player holds; may be absent.
    static Ref<Item> Held() {
        const Ref<IItemHolder> paws = SceneObject::Find<IItemHolder>("Player");
        return paws ? paws->CurrentItem() : nullptr;
    }
};

class YummyWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"Yummy"}; }
    Ref<Entity> Find(const std::string& target) override { return target == "Yummy" ? The<Yummy>() : Unknown(target); }
};

class HeaterWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"Heater"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "Heater" ? The<Heater>() : Unknown(target);
    }
};

class StopFightWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"WaterSpray"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "WaterSpray" ? The<WaterSpray>() : Unknown(target);
    }
};

class VitaminsWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"Vitamins", "FirstAidKit"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "Vitamins" ? The<Vitamins>() : target == "FirstAidKit" ? The<FirstAidKit>() : Unknown(target);
    }
};

/// For wishes for one of several things. The steps: take it, then give it to the pet.
class DesiredThingTutorial : public KindTutorial {
protected:
    /// The thing that the pet wants.
    Ref<Item> Desired() const {
        const auto* wanting = dynamic_cast<IToyWish*>(wish.Get());
        return wanting ? wanting->DesiredToy() : nullptr;
    }
    bool HoldsDesired() const { return Held() && Held() == Desired(); }
    Ref<Entity> Place(const Ref<Item>& thing) const { return thing ? thing->EntityRef() : nullptr; }
};

class PetToyWishTutorial : public DesiredThingTutorial {
    std::vector<std::string> OwnTargets() const override { return {"Toy"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "Toy" ? Place(Desired()) : Unknown(target);
    }
    bool IsStepDone(int step) override {
        if (!wish) return false;
        if (step == 0) return HoldsDesired();
        return step == 1 ? !Held() && !dynamic_cast<IToyWish*>(wish->Get<WishBehaviour>().Get()) : UnknownStep(step);
    }
};
class RinseWishTutorial final : public PetToyWishTutorial {};
class ChillWishTutorial final : public PetToyWishTutorial {};

class PetCartoonWishTutorial final : public DesiredThingTutorial {
    std::vector<std::string> OwnTargets() const override { return {"TVDisk", "TVSet"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "TVDisk" ? Place(Desired()) : target == "TVSet" ? The<TVSet>() : Unknown(target);
    }
    bool IsStepDone(int step) override {
        const Ref<TVSet> television = Scenes::Find<TVSet>();
        const bool isPlaying =
            television && television->CurrentDisc() && Ref<Item>(television->CurrentDisc()) == Desired();
        if (step == 0) return isPlaying || HoldsDesired();
        return step == 1 ? isPlaying : UnknownStep(step);
    }
    std::string NameInLog() const override { return "watch cartoo toturial."; }
};

/// Leads the player with the frozen pet to a warm place.
class PetFrostWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"UnfreezeArea"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "UnfreezeArea" ? The<SaunaBench>() : nullptr;
    }
    bool IsStepDone(int step) override {
        if (!wish) return false;
        const auto* frost = dynamic_cast<IUnfreezes*>(wish.Get());
        if (!frost || !frost->IsFrozen()) return true;
        if (step == 0) return Held() && Held() == wish->item;
        return step == 1 ? false : UnknownStep(step);
    }
    std::string NameInLog() const override { return "FrostWishTutorial."; }
};

/// Not used in the house, because the laser pointer gives that wish silently, and silent wishes have no tutorial.
class LaserPointerWishTutorial final : public KindTutorial {
    std::vector<std::string> OwnTargets() const override { return {"LaserPointer"}; }
    Ref<Entity> Find(const std::string& target) override {
        return target == "LaserPointer" ? The<LaserPointer>() : Unknown(target);
    }
};

/// Here "Pet" is the opponent in the race: the pet without a wish that is nearest to the player. While all pets have
/// wishes, the tutorial for one of those comes first.
class RaceTutorial final : public WishTutorial {
    Ref<Entity> GetTarget(const std::string& target) override {
        return target != "Pet" ? WishTutorial::GetTarget(target) : secondPet ? secondPet->EntityRef() : nullptr;
    }
    bool UpdateTarget() override {
        if (Time::RealNow() < nextLook) return false;
        nextLook = Time::RealNow() + 0.5;
        const Ref<Entity> player = SceneObject::Find<Entity>("Player");
        if (!wish || !player) return false;
        const auto way = [&](const Ref<Pet>& pet) {
            constexpr float STAIRS = 4;  // times the height: whoever is right above is far away
            const Vec3 gap = pet->GetEntity().Position() - player->Position();
            return glm::length(AlongGround(gap)) + STAIRS * std::abs(gap.y);
        };
        const Ref<Pet> before = secondPet;
        if (!IsFree(secondPet)) secondPet = nullptr;
        // Pets walk about, and the sign must not jump from one to the next: another one has to be much nearer.
        float least = secondPet ? way(secondPet) / 2 : INFINITY;
        Ref<WishBehaviour> other;
        for (const Ref<Pet>& pet : PetsManager::Instance()->ActivePets()) {
            if (&pet->GetEntity() == &wish->GetEntity()) continue;
            if (!RaceWishSettings::MayRace(*pet)) {
                other = pet->Get<WishBehaviour>();
            } else if (IsFree(pet) && way(pet) < least) {
                secondPet = pet;
                least = way(pet);
            }
        }
        if (!secondPet && other && other != helped && IsCurrentTutorial()) {
            helped = other;  // only once, because the player may want to look at this wish's card anyway
            if (const Ref<IWishTutorials> guide = SceneObject::Find<IWishTutorials>()) guide->StartWishTutorial(other);
        }
        return secondPet != before;
    }
    bool IsStepDone(int step) override {
        return wish && (wish->State() == WishBehaviourState::Satisfied || WishTutorial::IsStepDone(step));
    }
    void Init() override { UpdateTarget(); }

    /// Not a mother in the kittens' basket, who cannot be taken either.
    static bool IsFree(const Ref<Pet>& pet) {
        const Ref<Item> body = pet ? pet->Get<Item>() : nullptr;
        return body && pet->GetEntity().Active() && RaceWishSettings::MayRace(*pet) &&
               (body->holder || body->MayBeTaken());
    }
    Ref<Pet> secondPet;
    Ref<WishBehaviour> helped;
    double nextLook = 0;
};

/// Points only at the door.
class DoorTutorial final : public WishTutorial {
    Ref<Entity> GetTarget(const std::string&) override {
        const auto* opening = dynamic_cast<OpenDoorWishBehaviour*>(wish.Get());
        const Ref<Door> door = opening ? opening->WantedDoor() : nullptr;
        return door ? door->EntityRef() : nullptr;
    }
};

/// Shared by the wishes for a bath and for a shower: soap and water.
class SoapTutorial : public KindTutorial {
protected:
    std::vector<std::string> OwnTargets() const override { return {"Shampoo", "BathTap", "Bath"}; }
    Ref<Entity> Find(const std::string& target) override {
        if (target == "Shampoo") return shampoo ? shampoo->EntityRef() : nullptr;
        if (target == "BathTap") return bath && bath->waterSwitch ? bath->waterSwitch->EntityRef() : nullptr;
        return target == "Bath" && bath ? bath->EntityRef() : nullptr;
    }
    void Init() override {
        bath = Scenes::Find<Bath>();
        const Ref<Entity> named = Tutorial::GetTarget("Shampoo");
        shampoo = named ? named->Get<Item>() : nullptr;
    }
    bool IsStepDone(int step) final {
        if (!wish) return false;
        if (const Ref<Item> held = Held(); dynamic_cast<Shampoo*>(held.Get())) shampoo = held;
        return IsDone(step);
    }
    virtual bool IsDone(int step) = 0;

    bool IsSoaped() const {
        const auto* wash = dynamic_cast<IWashWish*>(wish.Get());
        return wash && wash->IsSoaped();
    }
    bool HasShampoo() const { return shampoo && shampoo->holder; }
    bool IsTapOn() const { return bath && bath->waterSwitch && bath->waterSwitch->IsOn(); }

    Ref<Bath> bath;
    Ref<Item> shampoo;
};

class WashTutorial final : public SoapTutorial {
    bool IsDone(int step) override {
        const bool isInBath =
            bath && bath->CurrentCharacter() && &bath->CurrentCharacter()->GetEntity() == &wish->GetEntity();
        const bool isSoaped = isInBath && IsSoaped();
        switch (step) {
            case 0: return isInBath || (wish->item && wish->item->holder);
            case 1: return isInBath;
            case 2: return isSoaped || HasShampoo();
            case 3: return isSoaped;
            case 4: return isSoaped && IsTapOn();
            default: return false;
        }
    }
};

/// For the shower the pet goes into the tub by itself, so the player need not carry it.
class ShowerTutorial final : public SoapTutorial {
    bool IsDone(int step) override {
        if (wish->State() == WishBehaviourState::Done) return true;
        switch (step) {
            case 0: return IsSoaped() || HasShampoo();
            case 1: return IsSoaped();
            case 2: return IsSoaped() && IsTapOn();
            default: return false;
        }
    }
};

}  // namespace

REGISTER(YummyWishTutorial, WishTutorial)
REGISTER(HeaterWishTutorial, WishTutorial)
REGISTER(StopFightWishTutorial, WishTutorial)
REGISTER(VitaminsWishTutorial, WishTutorial)
REGISTER(PetToyWishTutorial, WishTutorial)
REGISTER(RinseWishTutorial, PetToyWishTutorial)
REGISTER(ChillWishTutorial, PetToyWishTutorial)
REGISTER(PetCartoonWishTutorial, WishTutorial)
REGISTER(PetFrostWishTutorial, WishTutorial)
REGISTER(LaserPointerWishTutorial, WishTutorial)
REGISTER(RaceTutorial, WishTutorial)
REGISTER(DoorTutorial, WishTutorial)
REGISTER(WashTutorial, WishTutorial)
REGISTER(ShowerTutorial, WishTutorial)
