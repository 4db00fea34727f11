#include "game/Scenarios/ScenariosManager.h"

#include "game/Common/StringConstants.h"
#include "game/Saving/SaveHolder.h"

REGISTER(Purrwick::Scenarios::ScenariosManager)

namespace Purrwick::Scenarios {

bool ScenariosManager::IsTutorialCompleted() const {
    if (SaveHolder::SaveService()->GetInt(tutorialCompletedSavePrefix, 0) == 1) return true;
    return IsHasProgressionButNotTutorialProgression() || Disabled;
}

bool ScenariosManager::IsHasProgressionButNotTutorialProgression() {
    const auto saves = SaveHolder::SaveService();
    return saves->GetInt(StringConstants::PROGRESSION_KEY, 0) > 0 && saves->GetInt(tutorialHasProgressionSaveKey, 0) == 0;
}

}  // namespace Purrwick::Scenarios
