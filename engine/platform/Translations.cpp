#include "engine/platform/Translations.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <map>

#include "engine/content/Content.h"
#include "engine/core/Text.h"

namespace engine {

struct TranslationTable {
    std::vector<Translations::Language> languages;
    std::map<std::string, std::map<std::string, std::string>> texts;  // by language, then by term
    std::string current;
    Event<> onChanged;

    static TranslationTable& Get() {
        static TranslationTable table;
        return table;
    }
};

/// Calls `take(left, right, line)` for each "left = right"; empty lines and # comments are passed over.
template <class F> static void ReadPairs(const std::string& file, const F& take) {
    std::string text;
    if (!Content::ReadText(file, text)) return;
    int number = 0;
    for (const std::string& line : Split(text, '\n')) {
        ++number;
        const std::string trimmed = Trim(line);
        if (trimmed.empty() || trimmed[0] == '#') continue;
        const size_t middle = trimmed.find('=');
        if (middle == std::string::npos || middle == 0)
            Content::Report(file, number, "expected \"term = text\", found \"" + Utf8Cut(trimmed, 40) + "\"");
        else
            take(Trim(trimmed.substr(0, middle)), Trim(trimmed.substr(middle + 1)), number);
    }
}

void Translations::Load() {
    TranslationTable& table = TranslationTable::Get();
    table.languages.clear();
    table.texts.clear();

    ReadPairs("translations/languages.txt", [&](const std::string& name, const std::string& value, int) {
        // English = en        or, for one that is not offered yet:  Greek = el, off
        std::vector<std::string> parts = Split(value, ',');
        for (std::string& part : parts) part = Trim(part);
        table.languages.push_back({name, parts[0], parts.back() != "off"});
    });
    for (const Language& language : table.languages) {
        std::map<std::string, std::string>& texts = table.texts[language.name];
        for (const std::string& file : Content::Files(".txt", "translations/" + language.name))
            ReadPairs(file, [&](const std::string& term, const std::string& text, int line) {
                if (!texts.emplace(term, Replace(text, "\\n", "\n")).second)
                    Content::Report(file, line, "\"" + term + "\" has a text already");
            });
    }

    if (table.current.empty())
        for (const Language& language : table.languages)
            if (language.enabled && (table.current.empty() || MachineCode() == language.code))
                table.current = language.name;
}

/// Reports terms of the first language that another offered language lacks. The other way round is no fault: windows
/// contain their texts in the first language, so its files need not have them.
static void ValidateTranslations() {
    Translations::Load();
    const TranslationTable& table = TranslationTable::Get();
    if (table.languages.empty()) return;
    for (const std::string& file : Content::Files(".txt", "translations/" + table.languages[0].name))
        ReadPairs(file, [&](const std::string& term, const std::string&, int line) {
            for (const auto& language : table.languages)
                if (language.enabled && !table.texts.at(language.name).count(term))
                    Content::Report(file, line, "\"" + term + "\" has no text in " + language.name);
        });
}
CONTENT_VALIDATOR("translations", ValidateTranslations)

std::string Translations::MachineCode() {
    const char* const machine = std::getenv("LANG");  // "ru_RU.UTF-8"
    return machine && std::strchr(machine, '_') ? std::string(machine, std::strchr(machine, '_')) : "";
}

const std::vector<Translations::Language>& Translations::Languages() { return TranslationTable::Get().languages; }
const std::string& Translations::Current() { return TranslationTable::Get().current; }
Event<>& Translations::OnChanged() { return TranslationTable::Get().onChanged; }

void Translations::SetCurrent(const std::string& name) {
    TranslationTable& table = TranslationTable::Get();
    if (table.current == name) return;
    table.current = name;
    table.onChanged.RaiseGuarded();
}

std::string Translations::Get(const std::string& term) {
    const TranslationTable& table = TranslationTable::Get();
    const auto texts = table.texts.find(table.current);
    if (texts == table.texts.end()) return "";
    const auto text = texts->second.find(term);
    return text == texts->second.end() ? "" : text->second;
}

std::map<std::string, std::string> Translations::InEveryLanguage(const std::string& term) {
    std::map<std::string, std::string> found;
    for (const auto& [language, texts] : TranslationTable::Get().texts)
        if (const auto text = texts.find(term); text != texts.end()) found[language] = text->second;
    return found;
}

std::string Translations::Get(const std::string& term, const std::string& whenMissing) {
    const std::string text = Get(term);
    return text.empty() ? whenMissing : text;
}

/// 0 for one, 1 for a few, 2 for many, by the language's grammar.
static size_t CountForm(const std::string& languageCode, int count) {
    const int tens = std::abs(count % 100), ones = std::abs(count % 10);
    if (languageCode != "ru") return count == 1 ? 0 : 1;
    if (tens >= 11 && tens <= 14) return 2;
    return ones == 1 ? 0 : ones >= 2 && ones <= 4 ? 1 : 2;
}

std::string Translations::ForCount(const std::string& term, int count) {
    std::string code;
    for (const Language& language : Languages())
        if (language.name == Current()) code = language.code;
    const std::vector<std::string> forms = Split(Get(term), '|');
    return Format(Trim(forms[std::min(CountForm(code, count), forms.size() - 1)]), count);
}

}  // namespace engine
