#pragma once
#include "game/Pets/Pet.h"
#include "game/Rewards/Reward.h"
#include "game/States/Blackboard.h"
#include "game/Subscription/PetActivator.h"

/// Brings the kitten of the story into the house, always in the coat it was born with, and takes it away again.
class KittenActivator final : public Component {
public:
    /// `onComplete` comes when it is in its place. False when it is here already, or on its way: nothing comes then.
    bool TryActivateKitten(std::shared_ptr<Blackboard> memory, Callback<> onComplete, bool isInMaternityBox);
    void DeactivateKitten();
    /// None before it is born.
    static Ref<Pet> GetKitten(const Blackboard& memory);

    void OnDestroyed() override;

    // Set in the scene.
    Ref<PetActivator> petActivator;
    Ref<PetReward> kitten;
    std::vector<std::string> kittenMaterials;  // coats; one is drawn for each kitten
    FIELDS(petActivator, kitten, kittenMaterials)
    void Check(ContentCheck& check) const override;

private:
    void NewPetAdded(Ref<Pet> pet);
    void Dress(Pet& pet);
    Routine Place(Ref<Pet> pet);

    std::shared_ptr<Blackboard> blackboard;
    Callback<> complete;
    bool laysItDown = false;
    RoutineHandle placing;
};
