#include "game/Language/LocalizationManager.h"

#include "engine/platform/Translations.h"

namespace Quarlo::Localization {

REGISTER(Quarlo::Localization::LocalizationManager)

void LocalizationManager::Register(Ref<ILocalizable> localizable) { AddOnce(localizables, localizable); }

void LocalizationManager::OnEnabled() {
    Translations::OnChanged().RemoveAll(this, &LocalizationManager::Localize);
    Translations::OnChanged().Add(this, &LocalizationManager::Localize);
}

void LocalizationManager::Localize() {
    // A copy, because objects may register or leave during the calls.
    const std::vector<Ref<ILocalizable>> told = localizables;
    for (const Ref<ILocalizable>& one : told)
        if (one) one->Localize();
}

}  // namespace Quarlo::Localization
