#pragma once
#include <string>
#include <vector>

/// Chooses names for pets of the endless road. They are the same pets as on the first road, so their own names are in
/// use already.
struct PetNamesAtRandom {
    /// A name that no other pet has. If all are taken, one that differs from those of the newest pets and of pets with
    /// the same skin. A pet that comes for the first time keeps the name that the road has shown.
    static std::string For(const std::string& skinId);

private:
    static std::string GetRandomPetName(const std::vector<std::string>& ignoringNames);
    // Names of pets with that skin, or of all pets if `skinId` is empty; the newest is last.
    static std::vector<std::string> UsedNames(const std::string& skinId);
};
