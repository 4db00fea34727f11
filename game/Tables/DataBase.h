#pragma once
#include "engine/Prelude.h"
#include "general/SerializableDictionary.h"

namespace Lumenfold::Database {

/// A table of content: {"collection": {"id": {a row}, ...}}. Rows have an `Id`, and stay where they are for the whole run.
template <class Row> class DataBase : public Asset {
public:
    std::vector<std::string> Ids() const { return collection.Keys(); }
    /// In the order of the table.
    std::vector<const Row*> Items() const {
        std::vector<const Row*> rows;
        for (const auto& [id, row] : collection) rows.push_back(&row);
        return rows;
    }
    /// Null when there is no such row.
    const Row* TryGetInfo(const std::string& id) const { return collection.Find(id); }

    void OnLoaded() override {
        for (const std::string& id : collection.Keys()) collection.Find(id)->Id = id;
    }

    Module::General::SerializableDictionary<std::string, Row> collection;
    FIELDS(collection)
};

}  // namespace Lumenfold::Database
