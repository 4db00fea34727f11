#pragma once
#include <string>
#include <vector>

/// Names for pets that come when every pet of the road has its own already.
struct PetNamesAtRandom {
    /// One that no other pet bears; when all are taken, none of the newest pets' and of those of the same skin. A pet
    /// that comes for the first time keeps the name by which the road has promised it.
    static std::string For(const std::string& skinId);

private:
    static std::string GetRandomPetName(const std::vector<std::string>& ignoringNames);
    static std::vector<std::string> UsedNames(const std::string& skinId);  // empty: of all pets, the newest last
};
