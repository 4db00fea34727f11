#pragma once
#include "engine/Prelude.h"

/// The parts that visitors' own names are made of, and the rules that put them together.
struct RandomNames {
    /// Throws for an unknown key.
    static const std::vector<std::string>& GetSyllableSet(const std::string& key);
    /// Each token: the chance in percent, then the set that one part is taken from.
    static const std::vector<std::string>& GetRules();
};

/// Makes a new name at each request, by one rule of its name set that is drawn.
class RandomNameGenerator final : public Component {
public:
    /// Throws when there is no such name set.
    void Init();
    std::string GetNextRandomName();

    void OnCreated() override { Init(); }

    std::string nameSet = "RandomNames";  // the struct that has parts and rules
    FIELDS(nameSet)
    void Check(ContentCheck& check) const override;

private:
    struct Token {
        int chance;  // percent
        const std::vector<std::string>* parts;
    };
    std::vector<std::vector<Token>> rules;
};
