#include "general/DataSaveHolder.h"

namespace Module::General {

namespace {

constexpr const char* TYPE_KEY = "$type";

/// A stored record holds plain values only.
struct RecordReading final : engine::ReadContext {
    void Error(int, const std::string& message) override { throw std::runtime_error(message); }
    void Resolve(const engine::Node&, const std::type_info&, std::function<bool(engine::Object*)>) override {
        throw std::runtime_error("a stored record refers to nothing");
    }
};

}  // namespace

void CustomPrefs::ReadRecord(const std::string& key, const std::string& typeName, const engine::FieldType* type, void* record) {
    engine::Node node = engine::ParseJson(engine::Preferences::GetString(key));
    // What the text says it is must be what the caller asked for; it never chooses.
    if (node[TYPE_KEY].AsString() != typeName) throw std::runtime_error("'" + key + "' holds no " + typeName);
    node.Remove(TYPE_KEY);
    RecordReading reading;
    type->read(node, record, reading);
}

void CustomPrefs::WriteRecord(const std::string& key, const std::string& typeName, const engine::FieldType* type, const void* record) {
    engine::Node node = engine::Node::Map();
    node.Set(TYPE_KEY, typeName);
    const engine::Node fields = type->write(record);
    for (const auto& [name, value] : fields.Entries()) node.Set(name, value);
    engine::Preferences::SetString(key, node.ToText());
}

}  // namespace Module::General
