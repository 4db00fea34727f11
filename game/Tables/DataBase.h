#pragma once
#include "engine/Prelude.h"
#include "general/SerializableDictionary.h"

namespace Lumenfold::Database {

/// A row that knows its id.
class IAssetData {
public:
    virtual ~IAssetData() = default;
    virtual std::string Id() const = 0;
};

/// A table: {"collection": {"id": {a row}, ...}}. Pointers to rows stay valid as long as the game runs. If the rows are
/// assets, the table contains their names: {"id": "asset"}. `RowReader` reads a row of a designers' spreadsheet.
template <class Row, class RowReader = void> class DataBase : public Asset {
public:
    using Reader = RowReader;

    std::vector<std::string> Ids() const { return collection.Keys(); }
    /// In the order of the table.
    std::vector<const Row*> Items() const {
        std::vector<const Row*> rows;
        for (const auto& [id, row] : collection) rows.push_back(Pointer(row));
        return rows;
    }
    /// Null when there is no such row.
    const Row* TryGetInfo(const std::string& id) const {
        const auto* row = collection.Find(id);
        return row ? Pointer(*row) : nullptr;
    }

    void OnLoaded() override {
        if constexpr (requires(Row row) { row.Id = std::string(); })
            for (const std::string& id : collection.Keys()) collection.Find(id)->Id = id;
    }

    using StoredRow = std::conditional_t<std::is_base_of_v<Asset, Row>, Ref<Row>, Row>;
    Module::General::SerializableDictionary<std::string, StoredRow> collection;
    FIELDS(collection)

private:
    static const Row* Pointer(const Row& row) { return &row; }
    static const Row* Pointer(const Ref<Row>& row) { return row.Get(); }
};

}  // namespace Lumenfold::Database
