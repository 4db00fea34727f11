#pragma once
#include "game/Birth/Objective.h"
#include "game/Birth/View/BirthOfPetView.h"
#include "game/Markers/Billboard.h"
#include "game/Pets/Pet.h"
#include "game/States/HierarchicalFSM.h"

enum class EObjective { Mother, Kitten, FreeKitten };
DESCRIBE_ENUM(EObjective, Mother, Kitten, FreeKitten)

/// Draws the tasks of the kitten's story: none twice for the same kitten, as long as there are others.
/// While one runs it leads the player to it, and pays for it.
class BirthOfPetObjectives final : public Component {
public:
    enum class Answer { Started, NothingToDo, NotNow };
    /// What could be drawn for a stage in which `current` of `most` tasks are done.
    /// None when there are no tasks at all.
    Ref<Objective> Draw(EObjective kind, int current, int most) const;
    /// Starts one; `started` gets it. NotNow: its place is taken, or the pet is away; try again later.
    Answer Start(EObjective kind, int current, int most, Ref<Objective>& started);
    /// Ends one that is not done, without a reward.
    void Cancel(const Ref<Objective>& objective);
    void UpdateBarView(int current, int most) const;
    void Save() const { hfsm->Save(); }
    Ref<Objective> CurrentObjective() const { return currentObjective; }
    /// The pet that has it; none while there is no task.
    Ref<Pet> TaskPet() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

    bool UseForcedObjectives = false;  // testers choose

    // Set in the scene.
    Ref<HFSM::HierarchicalFSM> hfsm;
    std::vector<Ref<Objective>> motherObjectives, kittenObjectives, freeKittenObjectives;
    FIELDS(hfsm, motherObjectives, kittenObjectives, freeKittenObjectives)
    void Check(ContentCheck& check) const override { check.Needs(hfsm, "hfsm"); }

private:
    const std::vector<Ref<Objective>>& ListOf(EObjective kind) const;
    /// The kind of wish belongs to the game already: vitamins lie behind a door.
    static bool IsPossible(const Objective& objective);
    void OnObjectiveActivated(Ref<Objective> objective);
    void OnObjectiveSatisfied(Ref<Objective> objective);
    void OnObjectiveDone(Ref<Objective> objective);
    void StopLeading(const Ref<WishBehaviour>& wish);
    void ShowMarker();
    void HideMarker();

    Ref<Objective> currentObjective;
    Ref<Billboard> marker;
    Ref<Entity> markedPet;
};
