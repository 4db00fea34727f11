#pragma once
#include "engine/Prelude.h"

/// The parts from which the names of visitors are made, and the rules that put them together.
struct RandomNames {
    /// Throws for an unknown key.
    static const std::vector<std::string>& GetSyllableSet(const std::string& key);
    /// Each token of a rule has a chance in percent, followed by the set from which a part is taken.
    static const std::vector<std::string>& GetRules();
};

/// Makes a new name at each call, by a random rule of its name set.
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
