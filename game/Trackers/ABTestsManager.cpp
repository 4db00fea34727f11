#include "game/Trackers/ABTestsManager.h"

#include <algorithm>

#include "game/Saving/SaveHolder.h"
#include "services/master/analytics/Analytics.h"

REGISTER(ABTestsManager)

int ABTestsManager::Test::GetRandomVInd() const {
    float total = 0;
    for (const Variant& variant : variants) total += variant.weight;
    float left = Random::Range(0.0f, total);
    for (size_t i = 0; i < variants.size(); ++i) {
        if (left <= variants[i].weight) return int(i);
        left -= variants[i].weight;
    }
    return -1;
}

const ABTestsManager::Test* ABTestsManager::Find(const std::string& id) const {
    const auto found = std::ranges::find(tests, id, &Test::id);
    return found == tests.end() ? nullptr : &*found;
}

int ABTestsManager::Dealt(const Test& test) {
    const auto saved = SaveHolder::SaveService();
    if (saved->HasKey(KeyOf(test))) return saved->GetInt(KeyOf(test), -1);
    const int dealt = test.GetRandomVInd();
    saved->SetInt(KeyOf(test), dealt);
    const Variant* variant = test.At(dealt);
    if (!test.dontSendAnalytics)
        Corvale::Master::Analytics::SendEvent(Corvale::Master::AnalyticsProviderType::AppMetrica, "AB_Tests",
                                              {{test.id, variant ? variant->id : "NotSet"}});
    return dealt;
}

std::string ABTestsManager::GetVariantID(const std::string& testID) {
    const Test* test = Find(testID);
    if (!test) return "NoTest";
    const bool wasDealt = SaveHolder::SaveService()->HasKey(KeyOf(*test));
    const int index = Dealt(*test);
    if (const Variant* variant = test->At(index)) return variant->id;
    if (!wasDealt || index >= 0) return "NotSet";
    Log::Error(this, "No vind for " + testID);
    return "NoVariant";
}
