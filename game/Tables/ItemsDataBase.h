#pragma once
// Tables of things that the player can have. Their spreadsheets share one set of columns.

#include "game/Tables/DataBase.h"
#include "game/Tables/RowParser.h"

namespace Lumenfold::Database {

// clang-format off
enum class ItemColumn {
    Id, Description, Name, PriceReal, PriceSoft, PriceHard, Type, Shop, Localization, IsLockedOnStart,
    Dropdown, Dropdown2, Dropdown3, Checkbox, Checkbox2, Checkbox3, Count, Order,
    ValueFloat, ValueFloat2, ValueFloat3, Model, ValueBool, ValueBool2, ValueBool3, Ignore,
    Icon, Icon2, Icon3, String, String2, String3
};
// clang-format on
DESCRIBE_ENUM(ItemColumn, Id, Description, Name, PriceReal, PriceSoft, PriceHard, Type, Shop, Localization,
              IsLockedOnStart, Dropdown, Dropdown2, Dropdown3, Checkbox, Checkbox2, Checkbox3, Count, Order, ValueFloat,
              ValueFloat2, ValueFloat3, Model, ValueBool, ValueBool2, ValueBool3, Ignore, Icon, Icon2, Icon3, String,
              String2, String3)

class ItemRowParser final : public RowParser<ItemColumn>, public IAssetData {
public:
    using Column = ItemColumn;
    using RowParser::RowParser;

    std::string Id() const override { return GetString(Column::Id); }
    std::string Description() const { return GetString(Column::Description); }
    std::string Name() const { return GetString(Column::Name); }
    float PriceReal() const { return ParseFloat(Column::PriceReal); }
    float PriceSoft() const { return ParseFloat(Column::PriceSoft); }
    float PriceHard() const { return ParseFloat(Column::PriceHard); }
    std::string Type() const { return GetString(Column::Type); }
    std::string Shop() const { return GetString(Column::Shop); }
    std::string Localization() const { return GetString(Column::Localization); }
    bool IsLockedOnStart() const { return ParseBool(Column::IsLockedOnStart); }
    std::string Dropdown() const { return GetString(Column::Dropdown); }
    std::string Dropdown2() const { return GetString(Column::Dropdown2); }
    std::string Dropdown3() const { return GetString(Column::Dropdown3); }
    bool Checkbox() const { return ParseBool(Column::Checkbox); }
    bool Checkbox2() const { return ParseBool(Column::Checkbox2); }
    bool Checkbox3() const { return ParseBool(Column::Checkbox3); }
    int Count() const { return GetInt(Column::Count); }
    int Order() const { return GetInt(Column::Order); }
    float ValueFloat() const { return ParseFloat(Column::ValueFloat); }
    float ValueFloat2() const { return ParseFloat(Column::ValueFloat2); }
    float ValueFloat3() const { return ParseFloat(Column::ValueFloat3); }
    std::string Model() const { return GetString(Column::Model); }
    bool ValueBool() const { return ParseBool(Column::ValueBool); }
    bool ValueBool2() const { return ParseBool(Column::ValueBool2); }
    bool ValueBool3() const { return ParseBool(Column::ValueBool3); }
    bool Ignore() const { return ParseBool(Column::Ignore); }
    std::string Icon() const { return GetString(Column::Icon); }
    std::string Icon2() const { return GetString(Column::Icon2); }
    std::string Icon3() const { return GetString(Column::Icon3); }
    std::string ValueString() const { return GetString(Column::String); }
    std::string ValueString2() const { return GetString(Column::String2); }
    std::string ValueString3() const { return GetString(Column::String3); }

    /// The price in `PriceSoft`, or in `PriceHard` if that cell has no whole number. 0 if the item is free.
    int Price() const;

protected:
    std::string GetStringColumn(Column column) const override { return EnumName(column); }
};

template <class Row> class ItemsDataBase : public DataBase<Row, ItemRowParser> {
public:
    using Column = ItemColumn;
    using ItemRowParser = Lumenfold::Database::ItemRowParser;
};

}  // namespace Lumenfold::Database
