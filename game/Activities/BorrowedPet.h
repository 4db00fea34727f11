#pragma once
#include "game/Pets/PetAI.h"
#include "game/PointsOfInterest/AnimationsContainer.h"

/// A pet that an activity takes away from its own life for a while, to dance or to listen. It goes back by itself.
class BorrowedPet {
public:
    BorrowedPet() = default;
    /// It plays that movement at a pace of its own.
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

    /// Pets without a wish that nobody holds, and that ride on nothing.
    static std::vector<Ref<PetAI>> FindFree();

private:
    Ref<PetAI> mind;
};
