#pragma once
// Single values that designers set in a spreadsheet, and small tables of them. A value can be passed on to an object
// that uses it. The game's content has only single numbers so far, no texts and no tables.

#include "engine/ui/Label.h"
#include "game/Tables/DataBase.h"

/// An object that gets a value from a table. `valKey` says which of its fields is meant.
template <class T> class IParametersReader {
public:
    virtual ~IParametersReader() = default;
    virtual void SetData(const std::string& header, const std::string& idKey, const std::string& valKey,
                         const std::string& id, T val) = 0;
};

class StringIntData final : public Asset {
public:
    /// Passes the value to `parametersReader`, which is a component of a template or an asset.
    void SetupTemplate();
    METHODS(SetupTemplate)

    std::string header, idKey, valKey, id;
    int val = 0;
    Ref<Object> parametersReader;  // may be absent
    FIELDS(header, idKey, valKey, id, val, parametersReader)
};

class StringStringData final : public Asset {
public:
    void SetupTemplate();
    METHODS(SetupTemplate)

    std::string header, idKey, valKey, id, val;
    Ref<Object> parametersReader;  // an asset; may be absent
    FIELDS(header, idKey, valKey, id, val, parametersReader)
};

/// One row of the spreadsheet behind such a table.
template <class T> struct TableValueRow final : Lumenfold::Database::IAssetData {
    std::string id;
    T val{};
    std::string Id() const override { return id; }
};

class StringIntDatabase final : public Lumenfold::Database::DataBase<StringIntData, TableValueRow<int>> {
public:
    using Helper = TableValueRow<int>;
    std::string idKey, valKey;  // titles of the two columns in the spreadsheet
    FIELDS(collection, idKey, valKey)
};

class StringStringDatabase final : public Lumenfold::Database::DataBase<StringStringData, TableValueRow<std::string>> {
public:
    using Helper = TableValueRow<std::string>;
    std::string idKey, valKey;
    FIELDS(collection, idKey, valKey)
};

/// How many hearts a kind of wish gives.
struct WishData {
    std::string wishId;
    int score = 0;
    FIELDS(wishId, score)
};

class WishesDatabase final : public Lumenfold::Database::DataBase<WishData, TableValueRow<int>> {
public:
    using Helper = TableValueRow<int>;
    std::string idKey, scoreKey;
    FIELDS(collection, idKey, scoreKey)
};

/// Shows such a value on a label. No scene has one, because windows write the values into their texts.
class DisplayTableValue final : public Component {
public:
    void OnStart() override { lblValue->text = prefix + std::to_string(intData->val); }

    Ref<Label> lblValue;
    Ref<StringIntData> intData;
    std::string prefix;
    FIELDS(lblValue, intData, prefix)
    void Check(ContentCheck& check) const override {
        check.Needs(lblValue, "lblValue");
        check.Needs(intData, "intData");
    }
};
