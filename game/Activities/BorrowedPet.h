#pragma once
#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/AnimationsContainer.h"

/// A pet that an activity takes away from its own life for a while, to dance or to listen. It goes back by itself.
class BorrowedPet {
public:
    BorrowedPet() = default;
    /// Takes the pet to that place, where it plays the movement. The speed varies a little from pet to pet.
    BorrowedPet(Ref<PetAI> pet, Vec3 position, Quat rotation, const Ref<AnimationsContainer>& movement);
    BorrowedPet(BorrowedPet&& other) noexcept : mind(std::exchange(other.mind, nullptr)) {}
    BorrowedPet& operator=(BorrowedPet&& other) noexcept {
        if (this != &other) GiveBack(), mind = std::exchange(other.mind, nullptr);
        return *this;
    }
    ~BorrowedPet() { GiveBack(); }

    void GiveBack();
    Ref<PetAI> Pet() const { return mind; }
    explicit operator bool() const { return bool(mind); }

    /// The pets that can be borrowed: without a wish, not held by the player, and not riding on anything.
    static std::vector<Ref<PetAI>> FindFree();

private:
    Ref<PetAI> mind;
};
