#pragma once
// A story may give a pet a wish of its own and show the steps on its own panel instead of a card.

#include "engine/Prelude.h"

/// What the story wants to be done.
class IObjective {
public:
    virtual ~IObjective() = default;
    /// What the player reads for that step; the last one for an index that does not exist.
    virtual std::string GetSubtaskByIndex(int index) const = 0;
    virtual Event<>& OnSatisfied() = 0;
};

enum class EDescriptionType { ONLY_DESCRIPTION, WISH, WISH_COMPLETED, TIMER };

/// The story's panel.
class IBirthOfPetView {
public:
    virtual ~IBirthOfPetView() = default;
    /// One of its descriptions takes the place of the others.
    virtual void SetDescription(EDescriptionType kind) = 0;
    /// `isAdvancing`: the step before it has just been done.
    virtual void UpdateWishDescription(const std::string& subtask, bool isAdvancing) = 0;
};
