#pragma once
// A story, such as the birth of a kitten, may give a wish to a pet and show its steps on the story's panel instead of a
// card.

#include "engine/Prelude.h"

/// What the player has to do in this part of the story.
class IObjective {
public:
    virtual ~IObjective() = default;
    /// The text of that step. For an index that does not exist, the text of the last step.
    virtual std::string GetSubtaskByIndex(int index) const = 0;
    virtual Event<>& OnSatisfied() = 0;
};

enum class EDescriptionType { ONLY_DESCRIPTION, WISH, WISH_COMPLETED, TIMER };

/// The story's panel.
class IBirthOfPetView {
public:
    virtual ~IBirthOfPetView() = default;
    /// Shows one of the panel's descriptions and hides the others.
    virtual void SetDescription(EDescriptionType kind) = 0;
    /// `isAdvancing`: the step before it has just been done.
    virtual void UpdateWishDescription(const std::string& subtask, bool isAdvancing) = 0;
};
