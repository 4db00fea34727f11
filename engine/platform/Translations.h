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
        std::string name;     // such as "Russian"; used in saved settings and as the folder's name
        std::string code;     // "ru"
        bool enabled = true;  // offered to players
    };

    /// Reads the files of all languages.
    static void Load();

    static const std::vector<Language>& Languages();
    /// The language of the machine, such as "ru", even if the game does not speak it; empty when it is not known.
    static std::string MachineCode();
    /// The name of the current language. At first it is the machine's language if the game offers that, otherwise the
    /// first one.
    static const std::string& Current();
    /// Also accepts an unknown name; all texts are then empty.
    static void SetCurrent(const std::string& name);
    /// Raised after every change, so that all texts can be shown anew.
    static Event<>& OnChanged();

    /// The text for a term. Empty when the current language has none; the caller decides what to show instead.
    static std::string Get(const std::string& term);
    static std::string Get(const std::string& term, const std::string& whenMissing);
    /// The text for a term in every language that has one. The key is the language's name.
    static std::map<std::string, std::string> InEveryLanguage(const std::string& term);
    /// Picks the grammatical form that fits the count from a text such as "день | дня | дней", and replaces {0} by the
    /// count.
    static std::string ForCount(const std::string& term, int count);
};

}  // namespace engine
