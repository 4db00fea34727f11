#include "game/Language/L2LocalizationService.h"

#include <algorithm>

#include "engine/platform/Preferences.h"
#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"

REGISTER(L2LocalizationService)

Routine L2LocalizationService::InitializeAsync() {
    ApplyChoice();
    isInitialized = true;
    co_return;
}

void L2LocalizationService::ApplyChoice() { Translations::SetCurrent(CurrentLanguage()); }

std::string L2LocalizationService::CurrentLanguage() {
    const std::string chosen = Preferences::GetString(StringConstants::LANGUAGE_KEY);
    return IsContainsLanguage(chosen) ? chosen : Translations::Current();
}

void L2LocalizationService::SetCurrentLanguage(const std::string& language) {
    Preferences::SetString(StringConstants::LANGUAGE_KEY, language);
    Preferences::Commit({StringConstants::LANGUAGE_KEY});
}

std::vector<std::string> L2LocalizationService::Languages() {
    std::vector<std::string> names;
    for (const Translations::Language& language : Translations::Languages())
        if (language.enabled) names.push_back(language.name);
    return names;
}

bool L2LocalizationService::IsContainsLanguage(const std::string& languageKey) {
    const std::vector<std::string> names = Languages();
    return Contains(names, languageKey);
}

bool L2LocalizationService::TrySetLanguageByLanguageKey(const std::string& languageKey) {
    if (!IsContainsLanguage(languageKey)) {
        MyDebug::LogError("Country " + languageKey + " not found. Return.", this);
        return false;
    }
    SetCurrentLanguage(languageKey);
    Translations::SetCurrent(languageKey);
    return true;
}

void L2LocalizationService::SetNextLanguage() {
    const std::vector<std::string> names = Languages();
    SetLanguageByLanguageIndex(int(std::find(names.begin(), names.end(), CurrentLanguage()) - names.begin()) + 1);
}

void L2LocalizationService::SetLanguageByLanguageIndex(int languageIndex) {
    const std::vector<std::string> names = Languages();
    if (names.empty()) return;
    const bool isOffered = languageIndex >= 0 && languageIndex < int(names.size());
    TrySetLanguageByLanguageKey(names[isOffered ? size_t(languageIndex) : 0]);
}
