#include "game/Park/Crowd/RandomNames.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/content/Content.h"
#include "game/Common/CollectionExtensions.h"

REGISTER(RandomNameGenerator)

static std::vector<std::string> Letters(char from) {
    std::vector<std::string> letters;
    for (int i = 0; i < 26; ++i) letters.emplace_back(1, char(from + i));
    return letters;
}

static std::vector<std::string> NamesOf(const std::string& file) {
    std::string text;
    Content::ReadText("tables/names/" + file + ".txt", text);
    std::vector<std::string> names = Split(text, '\n');
    std::erase(names, "");
    return names;
}

const std::vector<std::string>& RandomNames::GetSyllableSet(const std::string& key) {
    static const std::map<std::string, std::vector<std::string>> syllableSets{
        {"start", Letters('A')},
        {"middle", Letters('a')},
        // clang-format off
        {"end", {"123", "12432", "45664", "4389", "3678", "2671", "23", "1213", "865",
                 "21", "54", "5464", "134", "9604", "4378", "2434", "348", "435"}},
        {"vowels", {"a", "e", "i", "o", "u", "y"}},
        {"consonants", {"b", "c", "ch", "ck", "cz", "d", "dh", "f", "g", "gh", "h", "j", "k", "kh", "l", "m", "n",
                        "p", "ph", "q", "r", "rh", "s", "sh", "t", "th", "ts", "tz", "v", "w", "x", "z", "zh"}},
        // clang-format on
        {"male", NamesOf("male")},
        {"female", NamesOf("female")},
        {"surnames", NamesOf("surnames")}};
    return syllableSets.at(key);
}

const std::vector<std::string>& RandomNames::GetRules() {
    static const std::vector<std::string> rules{
        "%100start%50middle%50vowels%50middle%50consonants%50vowels%50consonants%50middle%20end",
        "%100male%20end",
        "%100female%20end",
    };
    return rules;
}

// ---- putting them together ----

namespace {
struct NameSet {
    std::string_view name;
    const std::vector<std::string>& (*getSyllableSet)(const std::string& key);
    const std::vector<std::string>& (*getRules)();
};
constexpr NameSet NAME_SETS[] = {{"RandomNames", &RandomNames::GetSyllableSet, &RandomNames::GetRules}};
}  // namespace

static const NameSet* FindNameSet(const std::string& name) {
    const auto* const found = std::ranges::find(NAME_SETS, name, &NameSet::name);
    return found == std::end(NAME_SETS) ? nullptr : found;
}

void RandomNameGenerator::Init() {
    if (!rules.empty()) return;
    const NameSet* const names = FindNameSet(nameSet);
    if (!names) throw std::invalid_argument("there is no name set '" + nameSet + "'");
    for (const std::string& rule : names->getRules()) {
        std::vector<Token>& tokens = rules.emplace_back();
        for (const std::string& written : Split(rule, '%')) {
            if (written.empty()) continue;
            size_t digits = 0;
            const int chance = std::stoi(written, &digits);
            tokens.push_back({chance, &names->getSyllableSet(written.substr(digits))});
        }
    }
}

void RandomNameGenerator::Check(ContentCheck& check) const {
    check.That(FindNameSet(nameSet), "there is no name set '" + nameSet + "'");
}

std::string RandomNameGenerator::GetNextRandomName() {
    using Corvale::Utils::CollectionExtensions;
    Init();
    std::string name;
    for (const Token& token : CollectionExtensions::GetRandom(rules))
        if (Random::Range(0, 100) < token.chance) name += CollectionExtensions::GetRandomItem(*token.parts);
    std::replace(name.begin(), name.end(), '_', ' ');
    return name;
}
