#include "game/Tables/CSVReader.h"

#include <algorithm>
#include <charconv>

#include "engine/Prelude.h"

namespace {

/// Any kind of line break ends a line.
std::vector<std::string> CsvLines(const std::string& text) {
    std::vector<std::string> lines(1);
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c != '\n' && c != '\r') {
            lines.back() += c;
            continue;
        }
        if (i + 1 < text.size() && text[i + 1] == (c == '\n' ? '\r' : '\n')) ++i;
        lines.emplace_back();
    }
    return lines;
}

/// Splits a line at its commas, except for those inside quotes.
std::vector<std::string> CsvCells(const std::string& line) {
    long quotesAhead = std::count(line.begin(), line.end(), '"');
    std::vector<std::string> cells(1);
    for (const char c : line) {
        if (c == '"') --quotesAhead;
        if (c == ',' && quotesAhead % 2 == 0)
            cells.emplace_back();
        else
            cells.back() += c;
    }
    return cells;
}

template <class Number> bool IsWhole(const std::string& text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

CSVReader::Cell CsvValue(std::string text) {
    const size_t first = text.find_first_not_of('"'), last = text.find_last_not_of('"');
    text = first == std::string::npos ? "" : text.substr(first, last - first + 1);
    std::erase(text, '\\');
    int whole = 0;
    float broken = 0;
    if (IsWhole(text, whole)) return whole;
    // Excludes words such as "nan", which would otherwise be read as numbers.
    const bool looksLikeNumber = text.find_first_not_of("+-.0123456789eE") == std::string::npos;
    if (looksLikeNumber && IsWhole(text, broken)) return broken;
    return text;
}

}  // namespace

std::vector<CSVReader::Row> CSVReader::ReadFile(const std::string& file) {
    std::string text;
    return Content::ReadText(file, text) ? Read(text) : std::vector<Row>();
}

std::vector<CSVReader::Row> CSVReader::Read(const std::string& text, int firstLine) {
    const std::vector<std::string> lines = CsvLines(text);
    if (lines.size() <= 1) return {};
    std::vector<std::string> header = CsvCells(lines.at(size_t(firstLine)));
    for (std::string& name : header) {
        if (name.starts_with('"')) name.erase(0, 1);
        if (name.ends_with('"')) name.pop_back();
    }
    std::vector<Row> rows;
    for (size_t i = size_t(firstLine) + 1; i < lines.size(); ++i) {
        if (lines[i].empty()) continue;
        const std::vector<std::string> cells = CsvCells(lines[i]);
        Row row;
        for (size_t j = 0; j < header.size(); ++j) row[header[j]] = j < cells.size() ? CsvValue(cells[j]) : Cell();
        rows.push_back(std::move(row));
    }
    return rows;
}

std::string CSVReader::TextOf(const Cell& cell) {
    if (const int* whole = std::get_if<int>(&cell)) return std::to_string(*whole);
    if (const float* broken = std::get_if<float>(&cell)) return TextArg(*broken).Show("");
    const std::string* text = std::get_if<std::string>(&cell);
    return text ? *text : "";
}
