#pragma once
#include "engine/Prelude.h"

/// What is special about a pet for a while: expecting, caring for a kitten, or nothing.
class PetStatus : public Component {
public:
    void Init(std::string petId) { id = std::move(petId); }
    /// For the pet's card.
    std::string GetInfo() const;
    void Load(const std::string& savePrefix);
    void Save(const std::string& savePrefix) const;

    std::string infoLocalizationId, saveId;
    FIELDS(infoLocalizationId, saveId)

protected:
    std::string id;
};

class DefaultPetStatus final : public PetStatus {};
class PregnantPetStatus final : public PetStatus {
public:
    bool isLayed = false;  // in the maternity box
};
class ChildCarePetStatus final : public PetStatus {
public:
    bool isLayed = false;
};
