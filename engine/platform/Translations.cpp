#include "engine/platform/Translations.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>

#include "engine/core/Log.h"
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

/// Calls `line(left, right, number)` for each "left = right"; empty lines and # comments are passed over.
template <class F>
static void ReadPairs(const std::filesystem::path& file, std::vector<std::string>& faults, const F& line) {
    std::ifstream stream(file);
    if (!stream) {
        faults.push_back(file.string() + ": cannot be read");
        return;
    }
    std::string text;
    for (int number = 1; std::getline(stream, text); ++number) {
        const std::string trimmed = Trim(text);
        if (trimmed.empty() || trimmed[0] == '#') continue;
        const size_t middle = trimmed.find('=');
        if (middle == std::string::npos || middle == 0) {
            faults.push_back(file.string() + ":" + std::to_string(number) + ": expected \"term = text\", found \"" +
                             Utf8Cut(trimmed, 40) + "\"");
            continue;
        }
        line(Trim(trimmed.substr(0, middle)), Trim(trimmed.substr(middle + 1)), number);
    }
}

std::vector<std::string> Translations::Load(const std::string& folder) {
    TranslationTable& table = TranslationTable::Get();
    table.languages.clear();
    table.texts.clear();
    std::vector<std::string> faults;

    ReadPairs(folder + "/languages.txt", faults, [&](const std::string& name, const std::string& value, int) {
        // English = en, English        or, for one that is not offered yet:  Greek = el, Ελληνικά, off
        std::vector<std::string> parts = Split(value, ',');
        for (std::string& part : parts) part = Trim(part);
        parts.resize(3);
        table.languages.push_back({name, parts[0], parts[1].empty() ? name : parts[1], parts[2] != "off"});
    });

    for (const Language& language : table.languages) {
        std::map<std::string, std::string>& texts = table.texts[language.name];
        std::vector<std::filesystem::path> files;
        std::error_code fault;
        for (const auto& entry : std::filesystem::directory_iterator(folder + "/" + language.name, fault))
            if (entry.path().extension() == ".txt") files.push_back(entry.path());
        if (fault) faults.push_back(folder + "/" + language.name + ": " + fault.message());
        std::sort(files.begin(), files.end());
        for (const std::filesystem::path& file : files)
            ReadPairs(file, faults, [&](const std::string& term, const std::string& text, int number) {
                if (!texts.emplace(term, Replace(text, "\\n", "\n")).second)
                    faults.push_back(file.string() + ":" + std::to_string(number) + ": \"" + term + "\" has a text already");
            });
    }
    for (const std::string& fault : faults) Log::Error("[Translations] " + fault);

    const char* machine = std::getenv("LANG");
    if (table.current.empty())
        for (const Language& language : table.languages)
            if (language.enabled && (table.current.empty() || (machine && StartsWith(machine, language.code + "_"))))
                table.current = language.name;
    return faults;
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

std::vector<std::string> Translations::Terms(const std::string& language) {
    std::vector<std::string> terms;
    for (const auto& [term, text] : TranslationTable::Get().texts[language]) terms.push_back(term);
    return terms;
}

}  // namespace engine
