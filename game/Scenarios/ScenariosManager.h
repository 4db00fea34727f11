#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Common/WishTutorials.h"

namespace Purrwick::Scenarios {

/// Tells the stories that guide a new player, and knows whether the tutorial is over.
class ScenariosManager final : public AbstractSingleton<ScenariosManager>, public IScenarios {
public:
    /// No story is told, and everybody counts as having seen the tutorial.
    static inline bool Disabled = true;

    bool IsTutorialCompleted() const override;
    bool IsAnyScenarioActive() const override { return false; }
    /// Somebody who played before there was a tutorial.
    static bool IsHasProgressionButNotTutorialProgression();

    static constexpr const char* tutorialCompletedSavePrefix = "tutorial_scenario_completed";  // int
    static constexpr const char* tutorialHasProgressionSaveKey = "tutoria_has_progression";    // int
};

}  // namespace Purrwick::Scenarios

using Purrwick::Scenarios::ScenariosManager;
