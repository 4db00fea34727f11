#pragma once
#include "engine/Prelude.h"
#include "game/Pets/Pet.h"
#include "game/Toys/TVSet.h"

namespace Purrwick::Scenarios {

/// Finds a thing of the scene for triggers and commands.
class InteractableProvider : public Asset {
public:
    virtual Ref<Entity> GetInteractable();
    virtual std::string GetId() { return id; }

    std::string id;  // id of a `SceneObject`
    FIELDS(id)

protected:
    Ref<Entity> interactable;
};

class PetProvider final : public InteractableProvider {
public:
    Ref<Pet> GetPet();
    const std::string& GetPetId() const { return petId; }
    Ref<Entity> GetInteractable() override;
    std::string GetId() override { return petId; }

    std::string petId;  // the pet's skin
    FIELDS(petId)

private:
    Ref<Pet> pet;
};

/// Finds one of the discs with films.
class DiscProvider : public InteractableProvider {
public:
    virtual Ref<TVDisc> GetTVDisc() = 0;
    Ref<Entity> GetInteractable() override;
    std::string GetId() override;

protected:
    /// All discs; entries may be null.
    static std::vector<Ref<TVDisc>> AllDiscs();
};
/// The disc that a pet wants to see.
class DesiredDiscProvider final : public DiscProvider {
public:
    Ref<TVDisc> GetTVDisc() override;

private:
    Ref<TVDisc> desiredDisc;
};
/// The disc that is nearest to the player.
class NearestDiscProvider final : public DiscProvider {
public:
    Ref<TVDisc> GetTVDisc() override;

private:
    std::vector<Ref<TVDisc>> discs;
};

/// A scene that the player only watches. Its animator plays it, and the clip calls `SetCompleted` at its end.
class Cutscene final : public Component {
public:
    void SetCompleted() { IsCompleted = true; }
    METHODS(SetCompleted)
    bool IsCompleted = false;
};

}  // namespace Purrwick::Scenarios
