/*
 * Builds log records, keeps them within a byte limit and matches them against a search. Of picks
 * the type, adds the callers for errors and then calls Cut. A search compares lower case with
 * lower case: SearchTermOf converts the typed text and MatchesSearchTerm the record, both through
 * LowerCaseInto.
 */
#include "devpanel/Logs/LogRecord.h"

#include <cxxabi.h>
#include <execinfo.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

#include "engine/core/Text.h"

namespace Probeway::DevPanel {

namespace {

/// Turns "housecat(_ZN5Catch3RunEv+0x1f) [0x...]" into "Catch::Run()". Empty for functions without a name.
std::string NameOfCall(const std::string& symbol) {
    const size_t open = symbol.find('('), plus = symbol.find('+', open);
    if (open == symbol.npos || plus == symbol.npos || plus == open + 1) return "";
    const std::string mangled = symbol.substr(open + 1, plus - open - 1);
    int status = 0;
    // Demangling returns memory from malloc, so the pointer releases it with free. A name that is
    // not mangled, such as main, gives a status other than 0 and is kept as it stands.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled.c_str(), nullptr, nullptr, &status),
                                                      std::free);
    return status == 0 ? name.get() : mangled;
}

/// The stack trace, from the function that has logged up to `main`.
std::string CallersOfLog() {
    void* frames[48];
    const int count = backtrace(frames, 48);
    const std::unique_ptr<char*, void (*)(void*)> symbols(backtrace_symbols(frames, count), std::free);
    std::string trace;
    bool isOutside = false;  // false while the functions still belong to the log itself
    // The first frames belong to the code that receives the line. Names are written only after a
    // frame of engine::Log has been met, and further frames of it are skipped. Without symbols the
    // trace stays empty.
    for (int i = 0; symbols && i < count; ++i) {
        const std::string name = NameOfCall(symbols.get()[i]);
        const bool isLog = name.starts_with("engine::Log::");
        if (isOutside && !isLog && !name.empty()) trace += name + "\n";
        isOutside = isOutside || isLog;
    }
    return trace;
}

std::string CutAt(const std::string& text, int bytes) {
    size_t end = std::min(text.size(), size_t(std::max(bytes, 0)));
    while (end > 0 && end < text.size() && (text[end] & 0xc0) == 0x80) --end;  // goes back to the beginning of a letter
    return text.substr(0, end);
}

/// Converts Latin and Cyrillic letters. Works on bytes for speed, because a search goes through all lines after each
/// typed letter.
void LowerCaseInto(std::string& lower, const std::string& text) {
    lower = text;
    for (size_t i = 0; i < lower.size(); ++i) {
        const auto at = [&](size_t place) { return static_cast<unsigned char>(lower[place]); };
        if (at(i) >= 'A' && at(i) <= 'Z') lower[i] = char(lower[i] + ('a' - 'A'));
        if (at(i) != 0xd0 || i + 1 == lower.size()) continue;
        const unsigned char second = at(i + 1);
        // The small letters lie in two blocks: d0 90 becomes d0 b0, but d0 a0 becomes d1 80, so
        // the first byte can change too. The length stays the same.
        if (second >= 0x90 && second <= 0x9f) lower[i + 1] = char(second + 0x20);
        if (second >= 0xa0 && second <= 0xaf) lower[i] = char(0xd1), lower[i + 1] = char(second - 0x20);
        if (second <= 0x8f) lower[i] = char(0xd1), lower[i + 1] = char(second + 0x10);
    }
}

}  // namespace

LogRecord LogRecord::Of(engine::LogLevel level, const std::string& line, int maxLength) {
    LogRecord record{line, "", Type::Info};
    if (level == engine::LogLevel::Warning) record.type = Type::Warning;
    if (level == engine::LogLevel::Error) record.type = line.starts_with("[Fault]") ? Type::Exception : Type::Error;
    if (level == engine::LogLevel::Error) record.stackTrace = CallersOfLog();
    record.Cut(maxLength);
    return record;
}

void LogRecord::Cut(int maxLength) {
    constexpr const char *CUT = "<truncated>", *CUT_LINE = "<truncated>\n";
    // The numbers 11 and 12 below are the lengths of the two marks. With a limit of 10000, a text
    // of 3000 and a trace of 9000, the trace is cut at 6988, and its mark brings the total to
    // 10000 at most. When neither is below half, each gets half: 4989 + 11 and 4988 + 12.
    const int length = int(text.size()), traceLength = int(stackTrace.size()), half = maxLength / 2;
    if (length + traceLength <= maxLength) return;
    if (stackTrace.empty()) {
        text = CutAt(text, maxLength - 11) + CUT;
    } else if (length < half) {
        stackTrace = CutAt(stackTrace, maxLength - length - 12) + CUT_LINE;
    } else if (traceLength < half) {
        text = CutAt(text, maxLength - traceLength - 11) + CUT;
    } else {
        text = CutAt(text, half - 11) + CUT;
        stackTrace = CutAt(stackTrace, half - 12) + CUT_LINE;
    }
}

std::string LogRecord::SearchTermOf(const std::string& written) {
    std::string term;
    LowerCaseInto(term, engine::Trim(written));
    return term;
}

bool LogRecord::MatchesSearchTerm(const std::string& term) const {
    static std::string lower;  // static, so that it keeps its memory for all lines
    LowerCaseInto(lower, text);
    if (lower.find(term) != std::string::npos) return true;
    // The trace is converted only when the text does not match.
    LowerCaseInto(lower, stackTrace);
    return lower.find(term) != std::string::npos;
}

}  // namespace Probeway::DevPanel
