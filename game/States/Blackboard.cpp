#include "game/States/Blackboard.h"

#include "engine/platform/Preferences.h"
#include "game/Saving/SaveHolder.h"

namespace {

/// The tables as they are stored: lists of names and values.
struct StoredBlackboard {
    template <class T> struct Entry {
        std::string key;
        T value{};
        FIELDS(key, value)
    };
    std::vector<Entry<std::string>> stringData;
    std::vector<Entry<float>> floatData;
    std::vector<Entry<int>> intData;
    std::vector<Entry<bool>> boolData;
    FIELDS(stringData, floatData, intData, boolData)
};

}  // namespace

bool Blackboard::HasKey(const std::string& key) const {
    return stringValues.contains(key) || floatValues.contains(key) || intValues.contains(key) ||
           boolValues.contains(key);
}

void Blackboard::Remove(const std::string& key) {
    stringValues.erase(key);
    floatValues.erase(key);
    intValues.erase(key);
    boolValues.erase(key);
}

void Blackboard::Clear() { *this = Blackboard(); }

void Blackboard::Save(const std::string& saveId) const {
    StoredBlackboard stored;
    for (const auto& [key, value] : stringValues) stored.stringData.push_back({key, value});
    for (const auto& [key, value] : floatValues) stored.floatData.push_back({key, value});
    for (const auto& [key, value] : intValues) stored.intData.push_back({key, value});
    for (const auto& [key, value] : boolValues) stored.boolData.push_back({key, value});
    SaveHolder::SaveService()->SetString(saveId, ToJson(stored));
}

void Blackboard::Load(const std::string& saveId) {
    if (!Preferences::Has(saveId)) return;
    Clear();
    StoredBlackboard stored;
    std::vector<std::string> faults;
    if (!FromJson(Preferences::GetString(saveId), stored, &faults)) faults.push_back("no such record");
    for (const std::string& fault : faults) Log::Warning("[HFSM] " + saveId + " is damaged: " + fault);
    for (const auto& [key, value] : stored.stringData) SetString(key, value);
    for (const auto& [key, value] : stored.floatData) SetFloat(key, value);
    for (const auto& [key, value] : stored.intData) SetInt(key, value);
    for (const auto& [key, value] : stored.boolData) SetBool(key, value);
}
