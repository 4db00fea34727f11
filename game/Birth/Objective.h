#pragma once
#include "game/Pets/Character.h"
#include "game/Wishes/Cards/BirthSteps.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"

/// The looks of the sign over a pet that has a task.
struct MarkersSprites {
    WishView view;  // its colour; the picture is the wish's own
    FIELDS(view)
};

/// A task of the kitten's story: a wish that a pet gets outside of all turns.
class Objective final : public Component, public IObjective {
public:
    /// Puts the wish on the pet. False when it finds no place for it now; nothing is left of it then.
    bool Run(Ref<Character> character, bool isFreeKitten);
    /// The running wish; none otherwise.
    Ref<WishBehaviour> Behaviour() const { return running; }
    Ref<WishBehaviour> BehaviourTemplate() const { return behaviour; }
    /// Ends it without a reward.
    void Drop();

    std::string GetSubtaskByIndex(int index) const override;
    std::string SatisfiedLocalizationKey() const { return GetSubtaskByIndex(int(subtasks.size())); }
    Event<>& OnSatisfied() override { return onSatisfied; }

    Event<Ref<Objective>> OnActivated, OnWishSatisfied, OnDone;
    bool IsForced = false;  // testers want it next

    // Set in the scene.
    std::string id;  // remembered when it is done
    MarkersSprites markersSprites;
    Ref<WishBehaviour> behaviour;
    Ref<PointOfInterest> poi;           // where it must happen; else in the basket, or where the wish finds a place
    bool skipIfHasWish = false;         // not while somebody wishes the same by himself
    bool isStationary = false;          // the pet stays where it lies, in the basket
    std::vector<std::string> subtasks;  // terms of its steps; the last one is the thanks
    FIELDS(id, markersSprites, behaviour, poi, skipIfHasWish, isStationary, subtasks)
    void Check(ContentCheck& check) const override;

private:
    void WishActivated() { OnActivated(this); }
    void WishSatisfied();
    void WishDone();
    Ref<WishBehaviour> running;
    Event<> onSatisfied;
};
