#pragma once
#include "game/Pets/Pet.h"
#include "game/Rewards/Reward.h"
#include "game/States/Blackboard.h"
#include "game/Subscription/PetActivator.h"

/// Puts the kitten of the story into the house, always in the coat that it was born with, and removes it again.
class KittenActivator final : public Component {
public:
    /// `onComplete` is called when the kitten is in its place. Returns false when the kitten is in the house already or
    /// about to appear; then `onComplete` is not called.
    bool TryActivateKitten(std::shared_ptr<Blackboard> memory, Callback<> onComplete, bool isInMaternityBox);
    void DeactivateKitten();
    /// Null before the kitten is born.
    static Ref<Pet> GetKitten(const Blackboard& memory);

    void OnDestroyed() override;

    // Set in the scene.
    Ref<PetActivator> petActivator;
    Ref<PetReward> kitten;
    std::vector<std::string> kittenMaterials;  // names of coats; each kitten gets a random one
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
