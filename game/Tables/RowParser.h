#pragma once
#include "game/Common/Utils.h"
#include "game/Tables/CSVReader.h"

namespace Lumenfold::Database {

/// Reads one row of a spreadsheet. The columns are the values of an enumeration. A cell that cannot be read is logged
/// and counts as 0 or false.
template <class Column> class RowParser {
public:
    // Name of the column in the enumeration, and its title in the spreadsheet.
    using Header = std::map<std::string, std::string>;

    RowParser(Header header, CSVReader::Row row) : header(std::move(header)), row(std::move(row)) {}
    virtual ~RowParser() = default;

    /// Throws when the spreadsheet has no such column.
    const CSVReader::Cell& GetValue(Column column) const { return row.at(header.at(GetStringColumn(column))); }
    std::string GetString(Column column) const { return CSVReader::TextOf(GetValue(column)); }
    std::vector<std::string> GetSplit(Column column) const { return Split(GetString(column), ','); }
    /// True also for a cell with an empty text.
    bool IsContainsValue(Column column) const { return GetValue(column).index() != 0; }

    bool ParseBool(Column column) const {
        std::string text = Trim(GetString(column));
        std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
        if (text != "true" && text != "false")
            MyDebug::LogError(
                Format("Cell \"{0}\" with value \"{1}\" is not bool!", GetStringColumn(column), GetString(column)));
        return text == "true";
    }
    /// Also reads prices with a $ and a comma.
    float ParseFloat(Column column) const {
        const CSVReader::Cell& cell = GetValue(column);
        if (const int* whole = std::get_if<int>(&cell)) return float(*whole);
        if (const float* broken = std::get_if<float>(&cell)) return *broken;
        const std::string* text = std::get_if<std::string>(&cell);
        if (!text) {
            MyDebug::LogError("Unexpected value \"\"!");
            return 0;
        }
        const double number = ParseNumber(Replace(*text, "$", ""), NAN);
        if (!std::isnan(number)) return float(number);
        MyDebug::LogError("Can't parse from \"" + *text + "\" to float");
        return 0;
    }
    int GetInt(Column column) const { return int(ParseFloat(column)); }

protected:
    virtual std::string GetStringColumn(Column column) const = 0;

private:
    Header header;
    CSVReader::Row row;
};

}  // namespace Lumenfold::Database
