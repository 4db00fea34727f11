#include "game/Trackers/ABTestsManager.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/script/ScriptWords.h"
#include "game/Saving/SaveHolder.h"
#include "general/RandomObjectPool.h"
#include "services/master/analytics/Analytics.h"

REGISTER(ABTestsManager)

int ABTestsManager::Test::GetRandomVInd() const {
    // Each variant's index, which saved games contain, and its weight.
    std::vector<std::pair<int, float>> weights;
    for (const Variant& variant : variants) weights.push_back({int(weights.size()), variant.weight});
    int index = -1;
    Module::General::Utils::RandomObjectPool<int>(std::move(weights)).TryGetRandomIndex(index);
    return index;
}

void ABTestsManager::Test::SetVariant() const { SaveHolder::SaveService()->SetInt(KeyOf(*this), forceIndex); }
void ABTestsManager::Test::ClearVariant() const { SaveHolder::SaveService()->DeleteKey(KeyOf(*this)); }

const ABTestsManager::Test* ABTestsManager::Find(const std::string& id) const {
    return FindFirst(tests, [&](const Test& test) { return test.id == id; });
}

int ABTestsManager::Dealt(const Test& test) {
    const auto saved = SaveHolder::SaveService();
    if (saved->HasKey(KeyOf(test))) return saved->GetInt(KeyOf(test), -1);
    const int dealt = test.GetRandomVInd();
    saved->SetInt(KeyOf(test), dealt);
    if (!test.dontSendAnalytics)
        Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "AB_Tests",
                                              {{test.id, test.GetVariantID(dealt)}});
    return dealt;
}

std::string ABTestsManager::GetVariantID(const std::string& testID) {
    const Test* test = Find(testID);
    if (!test) return "NoTest";
    const bool wasDealt = SaveHolder::SaveService()->HasKey(KeyOf(*test));
    const int index = Dealt(*test);
    if (!wasDealt || index >= 0) return test->GetVariantID(index);
    Log::Error(this, "No vind for " + testID);
    return "NoVariant";
}

// ---- for scripts ----

SCRIPT_COMMAND("variant TEST INDEX", [](ScriptRun& run, const std::vector<std::string>& words) {
    const ABTestsManager::Test* found = ABTestsManager::Instance()->Find(words[1]);
    if (!found) return run.Fail("there is no test " + words[1]);
    ABTestsManager::Test forced = *found;
    forced.forceIndex = int(ParseNumber(words[2], -1));
    forced.forceIndex < 0 ? forced.ClearVariant() : forced.SetVariant();
})
SCRIPT_READING("variant TEST", [](const std::vector<std::string>& words) {
    return Node(ABTestsManager::Instance()->GetVariantID(words[1]));
})
