#pragma once
#include "game/Birth/GuestTakingKitten.h"
#include "game/Birth/KittenActivator.h"
#include "game/Birth/View/BirthOfPetView.h"
#include "game/Doors/Door.h"
#include "game/States/StateBehaviour.h"

class TakeItemAbility;

/// The last step of the story: a guest knocks and takes the kitten to its new home. If the player has not unlocked the
/// house door yet, a copy of it takes its place for this time. The copy opens, and an obstacle keeps the player inside.
class KittenGiveAwayStateBehaviour final : public StateBehaviour {
public:
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnStateTick(float) override {}
    void OnDestroyed() override { StopKnocking(); }
    /// To be called when the player has chosen a home.
    void Done() { GoTo(""); }
    METHODS(Done)

    // Set in the scene.
    Ref<Door> realDoor, fakeDoor;
    Ref<Entity> obstacle, knockKnockVFX;
    Ref<GuestTakingKitten> guest;
    Ref<StateTransition> transition;
    Ref<KittenActivator> kittenActivator;
    FIELDS(realDoor, fakeDoor, obstacle, knockKnockVFX, guest, transition, kittenActivator)
    void Check(ContentCheck& check) const override;

private:
    /// Shows the copy in place of the house door, or the door itself.
    void ShowDouble(bool shown);
    void OnDoorSwitch();
    void OnRealDoorDisableState(bool disabled);
    void Greet();
    void StopKnocking();
    void ShowWay(bool shown);
    void Listen(bool on);
    void OnDefaultGiveAway() { GoTo("Birth/to_shelter"); }
    void OnRewardGiveAway() { GoTo("Birth/to_family"); }
    void OnIAPGiveAway() { GoTo("Birth/to_island"); }
    /// The last words of the story; none for an unknown home.
    void GoTo(const char* lastWords);
    Ref<Pet> GetKitten() const { return KittenActivator::GetKitten(*blackboard); }
    Routine FinalizeCoro(std::string lastWords);

    Ref<TakeItemAbility> taker;
    int knockKnockSoundId = -1;
    bool isGoingAway = false;
};
