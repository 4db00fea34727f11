#pragma once
// Reads exported spreadsheets: cells are separated by commas, and texts that contain commas are in double quotes.

#include <map>
#include <string>
#include <variant>
#include <vector>

struct CSVReader {
    /// `monostate` when the line was too short.
    using Cell = std::variant<std::monostate, int, float, std::string>;
    using Row = std::map<std::string, Cell>;  // by the texts of the header

    /// A text file below content/.
    static std::vector<Row> ReadFile(const std::string& file);
    /// The header is in line `firstLine`; lines above it are ignored.
    static std::vector<Row> Read(const std::string& text, int firstLine = 0);
    /// The text of a cell as in the file; empty for `monostate`.
    static std::string TextOf(const Cell& cell);
};
