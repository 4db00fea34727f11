#include "game/Tables/VavezeviDatabase.h"

REGISTER(VavezeviDatabase)

void VavezeviDatabase::Check(ContentCheck& check) const {
    check.That(!levelScore.empty() && levelScore.front()[1] == 0, "the first level must cost 0, else a new player starts with hearts");
}

std::vector<int> VavezeviDatabase::ThresholdsOf(const LevelScore& levelScore) {
    std::vector<int> thresholds;
    int sum = 0;
    for (const auto& [level, score] : levelScore) thresholds.push_back(sum += score);
    return thresholds;
}
