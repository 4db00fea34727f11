#pragma once
// Spreadsheets as designers export them: commas between cells, texts in double quotes when they hold commas.

#include <map>
#include <string>
#include <variant>
#include <vector>

struct CSVReader {
    /// None where the line was too short.
    using Cell = std::variant<std::monostate, int, float, std::string>;
    using Row = std::map<std::string, Cell>;  // by the header's texts

    /// A text file below content/.
    static std::vector<Row> ReadFile(const std::string& file);
    /// The header stands in line `firstLine`; what is above it does not count.
    static std::vector<Row> Read(const std::string& text, int firstLine = 0);
    /// As it would stand in the file; empty for none.
    static std::string TextOf(const Cell& cell);
};
