#pragma once
#include "game/Birth/Objective.h"
#include "game/Birth/View/BirthOfPetView.h"
#include "game/Markers/Billboard.h"
#include "game/Pets/Pet.h"
#include "game/States/HierarchicalFSM.h"

enum class EObjective { Mother, Kitten, FreeKitten };
DESCRIBE_ENUM(EObjective, Mother, Kitten, FreeKitten)

/// Chooses the tasks of the kitten's story at random. For the same kitten no task comes twice as long as there are
/// others. While a task runs, this shows the player the way to it, and pays the hearts at its end.
class BirthOfPetObjectives final : public Component {
public:
    enum class Answer { Started, NothingToDo, NotNow };
    /// Chooses a task for a stage in which `current` of `most` tasks are done. Null when there are no tasks at all.
    Ref<Objective> Draw(EObjective kind, int current, int most) const;
    /// Starts a task and stores it in `started`. `NotNow`: its place is taken or the pet is away, so try again later.
    Answer Start(EObjective kind, int current, int most, Ref<Objective>& started);
    /// Ends an unfinished task without a reward.
    void Cancel(const Ref<Objective>& objective);
    void UpdateBarView(int current, int most) const;
    void Save() const { hfsm->Save(); }
    Ref<Objective> CurrentObjective() const { return currentObjective; }
    /// The pet with the present task; null while there is none.
    Ref<Pet> TaskPet() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;

    bool UseForcedObjectives = false;  // testers choose the next task with `Objective::IsForced`

    // Set in the scene.
    Ref<HFSM::HierarchicalFSM> hfsm;
    std::vector<Ref<Objective>> motherObjectives, kittenObjectives, freeKittenObjectives;
    FIELDS(hfsm, motherObjectives, kittenObjectives, freeKittenObjectives)
    void Check(ContentCheck& check) const override { check.Needs(hfsm, "hfsm"); }

private:
    const std::vector<Ref<Objective>>& ListOf(EObjective kind) const;
    /// Whether the player can do this task yet. Vitamins, for instance, are in a room that may still be locked.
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
