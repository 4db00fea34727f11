#pragma once
#include "game/Pets/Character.h"
#include "game/Wishes/Cards/BirthSteps.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"

/// How the sign over a pet with a task looks.
struct MarkersSprites {
    WishView view;  // the sign's colour; its picture is that of the wish
    FIELDS(view)
};

/// A task of the kitten's story: a wish that a pet gets from the story, not from `WishesManager`.
class Objective final : public Component, public IObjective {
public:
    /// Gives the wish to the pet. When there is no free place for it, returns false and removes the wish again.
    bool Run(Ref<Character> character, bool isFreeKitten);
    /// The wish while it runs, otherwise null.
    Ref<WishBehaviour> Behaviour() const { return running; }
    Ref<WishBehaviour> BehaviourTemplate() const { return behaviour; }
    /// Ends it without a reward.
    void Drop();

    std::string GetSubtaskByIndex(int index) const override;
    std::string SatisfiedLocalizationKey() const { return GetSubtaskByIndex(int(subtasks.size())); }
    Event<>& OnSatisfied() override { return onSatisfied; }

    Event<Ref<Objective>> OnActivated, OnWishSatisfied, OnDone;
    bool IsForced = false;  // a tester wants this task next

    // Set in the scene.
    std::string id;  // saved when the task is done
    MarkersSprites markersSprites;
    Ref<WishBehaviour> behaviour;
    Ref<PointOfInterest> poi;    // where the pet must be; null: in the basket, or wherever the wish finds a place
    bool skipIfHasWish = false;  // not chosen while a pet has the same wish by itself
    bool isStationary = false;   // the pet stays where it lies, in the basket
    std::vector<std::string> subtasks;  // terms of the translations for its steps; the last one says thank you
    FIELDS(id, markersSprites, behaviour, poi, skipIfHasWish, isStationary, subtasks)
    void Check(ContentCheck& check) const override;

private:
    void WishActivated() { OnActivated(this); }
    void WishSatisfied();
    void WishDone();
    Ref<WishBehaviour> running;
    Event<> onSatisfied;
};
