#pragma once
// The texts of the game in every language it speaks.

#include <map>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace engine {

/// content/translations/languages.txt lists the languages; beside it each has a folder of text files
/// with lines "term = text". In a text, \n is a line break.
struct Translations {
    struct Language {
        std::string name;     // "Russian": what is stored, and the folder's name
        std::string code;     // "ru"
        bool enabled = true;  // offered to players
    };

    /// Reads all languages anew.
    static void Load();

    static const std::vector<Language>& Languages();
    /// The language of the machine, such as "ru", even if the game does not speak it; empty when it is not known.
    static std::string MachineCode();
    /// At first the machine's language when it is offered, otherwise the first.
    static const std::string& Current();
    /// An unknown name is kept as well; all its texts are then empty.
    static void SetCurrent(const std::string& name);
    /// Raised after every change, so that all texts can be shown anew.
    static Event<>& OnChanged();

    /// Empty when the current language has none: the caller says what then.
    static std::string Get(const std::string& term);
    static std::string Get(const std::string& term, const std::string& whenMissing);
    /// What the languages say for it by their names, those that say anything.
    static std::map<std::string, std::string> InEveryLanguage(const std::string& term);
    /// The form for a count, out of a text such as "день | дня | дней", with {0} for the count.
    static std::string ForCount(const std::string& term, int count);
};

}  // namespace engine
