#pragma once
// An example of a saved record; copy it to make your own.

#include "engine/Prelude.h"
#include "general/DataSaveHolder.h"

namespace Module::General {

struct ExampleRecord {
    static constexpr const char* TYPE = "Module.General.ExampleData+Data, GeneralModule";
    /// Takes over values that older versions saved under separate keys.
    ExampleRecord();

    int health = 0;
    std::string name;
    std::vector<std::string> listStrings;
    FIELDS(health, name, listStrings)
};

class ExampleData final : public DataSaveHolder<ExampleRecord> {
public:
    using Data = ExampleRecord;
    ExampleData() : DataSaveHolder("TestKey") {}

    // Every change is saved at once.
    const std::string& Name() const { return data.name; }
    void SetName(std::string name) { data.name = std::move(name), SaveData(); }
    int Health() const { return data.health; }
    void SetHealth(int health) { data.health = health, SaveData(); }
    const std::vector<std::string>& ListStr() const { return data.listStrings; }
    void SetListStr(std::vector<std::string> list) { data.listStrings = std::move(list), SaveData(); }
};

/// Renames its record when it starts.
class Example final : public Component {
public:
    void OnCreated() override { data.emplace(); }
    void OnStart() override { data->SetName("New Name"); }

private:
    std::optional<ExampleData> data;
};

}  // namespace Module::General
