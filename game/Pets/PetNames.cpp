#include "game/Pets/PetNames.h"

#include <algorithm>
#include <cwctype>

#include "engine/platform/Translations.h"
#include "game/Common/StringConstants.h"
#include "game/Saving/SaveHolder.h"

static bool IsLetterOrDigit(char32_t c) {
    // `isalnum` may know ASCII only, so beyond that everything counts as a letter except blocks of punctuation and
    // symbols.
    return c < 0x80
               ? std::isalnum(int(c))
               : c >= 0xAA && c != 0xD7 && c != 0xF7 && !(c >= 0x2000 && c < 0x2C00) && !(c >= 0x3000 && c < 0x3005);
}

std::string PetNames::IsAppropriateName(const std::string& newName, const std::string& oldName, bool isTutorial) {
    const std::u32string letters = Utf8Decode(newName);
    const auto isBlank = [](char32_t c) { return c == ' ' || (c >= 9 && c <= 13) || c == 0xA0 || c == 0x3000; };
    if (std::all_of(letters.begin(), letters.end(), isBlank))
        return Translations::Get(StringConstants::emptyNameCautionKey, "A name is needed");
    if (newName == oldName && !isTutorial)
        return Translations::Get(StringConstants::sameNameCautionKey, "That is the old name");
    if (int(letters.size()) > nameSymbolCount)
        return Replace(Translations::Get(StringConstants::symbolLimitCautionKey, "At most {0} letters"), "{0}",
                       std::to_string(nameSymbolCount));
    if (letters.front() == ' ' || std::none_of(letters.begin(), letters.end(), IsLetterOrDigit))
        return Translations::Get(StringConstants::oneCharNameCautionKey, "A name needs a letter");
    return "";
}

std::string PetNames::OfSkin(const std::string& skinID) { return Translations::Get("Interactive_Items/" + skinID); }

bool PetNames::IsAnyTranslation(const std::string& name, const std::string& skinID) {
    const std::map<std::string, std::string> all = Translations::InEveryLanguage("Interactive_Items/" + skinID);
    return std::any_of(all.begin(), all.end(), [&](const auto& one) { return one.second == name; });
}

std::string PetNames::GivenName(const std::string& id, const std::string& skinID) {
    ISaveService& saves = *SaveHolder::SaveService();
    const std::string key = StringConstants::PET_GIVENNAME + id, other = StringConstants::PET_USE_ANOTHER_NAME + id;
    const std::string bySkin = StringConstants::PET_GIVENNAME + skinID;  // older versions kept it there
    if (saves.HasKey(key)) {
        if (saves.HasKey(other)) return saves.GetString(other, "");
        const std::string stored = saves.GetString(key, "");
        if (!IsAnyTranslation(stored, skinID)) return stored;  // the player chose it
        const std::string present = OfSkin(skinID);
        return present.empty() ? stored : present;
    }
    if (saves.HasKey(bySkin)) {
        const std::string stored = saves.GetString(bySkin, "");
        saves.SetString(key, stored);
        return stored;
    }
    return OfSkin(skinID);
}

bool PetNames::Store(const std::string& id, const std::string& newName) {
    const std::string warning = IsAppropriateName(newName, "", false);
    if (!warning.empty()) {
        Log::Error("Skip SetNewName: " + warning);
        return false;
    }
    SaveHolder::SaveService()->SetString(StringConstants::PET_GIVENNAME + id, newName);
    return true;
}

void PetNames::Forget(const std::string& id) {
    for (const char* key : {StringConstants::PET_GIVENNAME, StringConstants::PET_USE_ANOTHER_NAME})
        SaveHolder::SaveService()->DeleteKey(key + id);
}
