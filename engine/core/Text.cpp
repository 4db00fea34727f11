/*
 * Formats numbers and argument lists, parses numbers, and holds helpers for UTF-8, splitting,
 * replacing and guessing misspelt names. FormatList finds the placeholders and passes what follows
 * the colon to TextArg::Show, which chooses between a letter form such as "F2" and a picture such
 * as "0.00"; for both, Fixed rounds and Grouped sets the commas. Decimal goes its own way and
 * counts millionths in an integer, so its text and parsing do not pass through a double.
 */
#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>

namespace engine {

namespace {

std::string Grouped(std::string digits) {  // 1234567.5 -> 1,234,567.5
    const size_t start = digits[0] == '-' ? 1 : 0;
    const size_t point = std::min(digits.find('.'), digits.size());
    // Works leftwards from the point, so an inserted comma does not shift the places still to
    // come. Counting from start keeps "-123" from becoming "-,123".
    for (size_t at = point; at > start + 3; at -= 3) digits.insert(at - 3, ",");
    return digits;
}

/// Half goes up, as people count: 2.5 shows as 3.
/// (printf would make it 2, and ask the machine's language for the point.)
std::string Fixed(double value, int decimals) {
    decimals = std::clamp(decimals, 0, 20);
    // The largest double has 309 digits before the point; with a sign, the point and at most 45
    // decimals it still fits.
    char text[400];
    // The 25 extra decimals keep to_chars from rounding at the place where the cut is made; that
    // decision is taken below.
    const auto [end, error] = std::to_chars(text, text + sizeof text, value, std::chars_format::fixed, decimals + 25);
    if (error != std::errc() || !std::isfinite(value)) return "0";
    std::string digits(text, end);
    // Index of the first digit to drop. For 2.5 without decimals it is 2, the '5', and the resize
    // then removes the point as well.
    const size_t cut = digits.find('.') + 1 + size_t(decimals);
    const bool up = digits[cut] >= '5';
    digits.resize(decimals > 0 ? cut : cut - 1);
    const size_t first = digits[0] == '-' ? 1 : 0;
    // Carries leftwards through nines: 9.99 with one decimal is cut to "9.9", turns into "0.0" and
    // gets a 1 in front, giving "10.0".
    for (size_t i = digits.size(); up && i-- > first;) {
        if (digits[i] == '.') continue;
        digits[i] = digits[i] == '9' ? '0' : char(digits[i] + 1);
        if (digits[i] != '0') break;
        if (i == first) digits.insert(first, "1");
    }
    // Drops the minus when only zeros are left, so -0.004 with two decimals shows as "0.00".
    return first && digits.find_first_of("123456789") == std::string::npos ? digits.substr(1) : digits;
}

/// "0.00", "#.##", "###,###,###": zeros are always shown, hashes only when needed.
std::string ByPicture(double value, std::string_view picture) {
    const size_t first = picture.find_first_of("0#");
    // A picture without any 0 or # is plain text and comes back as it is, without the number.
    if (first == std::string_view::npos) return std::string(picture);
    const size_t last = picture.find_last_of("0#");
    const std::string_view body = picture.substr(first, last - first + 1);
    const size_t point = std::min(body.find('.'), body.size());
    const auto count = [](std::string_view part, char sign) { return int(std::count(part.begin(), part.end(), sign)); };
    const std::string_view whole = body.substr(0, point), part = body.substr(std::min(point + 1, body.size()));
    const int decimals = count(part, '0') + count(part, '#');

    std::string digits = Fixed(std::abs(value), decimals);
    // Each hash after the point allows one trailing zero to go: 2.5 in "0.0#" is first "2.50",
    // then "2.5". Without such hashes the loop does not run, so 30 keeps its zero.
    for (int optional = count(part, '#'); optional > 0 && digits.back() == '0'; --optional) digits.pop_back();
    if (digits.back() == '.') digits.pop_back();
    std::string integer = digits.substr(0, digits.find('.'));
    const std::string fraction = digits.substr(integer.size());
    const int least = count(whole, '0');
    // With no 0 before the point, "#.##" shows 0.5 as ".5" and zero as an empty text.
    if (integer == "0" && least == 0) integer.clear();
    while (int(integer.size()) < least) integer.insert(0, "0");
    // A comma anywhere before the point turns on groups of three; its exact place does not matter.
    // Padding comes first, so 7 in "0,000" gives "0,007".
    if (whole.find(',') != std::string_view::npos && !integer.empty()) integer = Grouped(integer);
    // The digits were made from the absolute value, so the sign is added here, and only if a digit
    // other than zero is left.
    const bool anything = (integer + fraction).find_first_of("123456789") != std::string::npos;
    return std::string(picture.substr(0, first)) + (value < 0 && anything ? "-" : "") + integer + fraction +
           std::string(picture.substr(last + 1));
}

}  // namespace

TextArg::TextArg(Vec3 place) : text(Format("({0}, {1}, {2})", place.x, place.y, place.z)) {}

std::string TextArg::Show(std::string_view format) const {
    if (kind == String) return text;
    const double value = kind == Int ? double(whole) : number;
    if (format.empty()) return kind == Int ? std::to_string(whole) : NumberText(number);
    // A letter form is one letter, alone or followed by digits only. Everything else is taken as a
    // picture.
    const bool letterForm = std::isalpha(static_cast<unsigned char>(format[0])) &&
                            format.find_first_not_of("0123456789", 1) == std::string_view::npos;
    if (!letterForm) return ByPicture(value, format);
    // -1 means that no count was given, which F, N and P turn into two decimals.
    const int digits = format.size() > 1 ? std::atoi(std::string(format.substr(1)).c_str()) : -1;
    switch (std::toupper(static_cast<unsigned char>(format[0]))) {
        case 'F': return Fixed(value, digits < 0 ? 2 : digits);
        case 'N': return Grouped(Fixed(value, digits < 0 ? 2 : digits));
        case 'P': return Grouped(Fixed(value * 100, digits < 0 ? 2 : digits)) + " %";
        case 'D': {
            // The minus is left out until the zeros are in place, so it does not count towards the
            // width: -5 as "D3" is "-005".
            std::string shown = Fixed(std::abs(std::round(value)), 0);
            while (int(shown.size()) < digits) shown.insert(0, "0");
            return value < 0 ? "-" + shown : shown;
        }
        default: return kind == Int ? std::to_string(whole) : NumberText(number);
    }
}

std::string FormatList(std::string_view format, const std::vector<TextArg>& args) {
    std::string result;
    for (size_t i = 0; i < format.size(); ++i) {
        const char c = format[i];
        // A doubled brace stands for a single one, so "{{0}}" comes out as "{0}" and is not filled
        // in.
        if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
            result += c;
            ++i;
            continue;
        }
        const size_t end = c == '{' ? format.find('}', i) : std::string_view::npos;
        if (end == std::string_view::npos) {
            result += c;
            continue;
        }
        const std::string_view inside = format.substr(i + 1, end - i - 1);
        const size_t colon = std::min(inside.find(':'), inside.size());
        size_t index = 0;
        const auto [stop, error] = std::from_chars(inside.data(), inside.data() + colon, index);
        // The digits must reach right up to the colon or the closing brace, so "{}" and "{name}"
        // stay as written. A valid index beyond the arguments adds nothing.
        if (error != std::errc() || stop != inside.data() + colon)
            result += format.substr(i, end - i + 1);  // not a placeholder: shown as written
        else if (index < args.size())
            result += args[index].Show(colon < inside.size() ? inside.substr(colon + 1) : std::string_view());
        i = end;
    }
    return result;
}

double DecimalOf(float value) {
    char text[32];
    double number = value;
    // Goes through the shortest text that identifies the float, so 0.1f becomes 0.1 and not
    // 0.10000000149, as a plain cast would give.
    std::from_chars(text, std::to_chars(text, text + sizeof text, value).ptr, number);
    return number;
}

std::string NumberText(double value) {
    char text[64];
    const auto [end, error] = std::to_chars(text, text + sizeof text, value);
    return error == std::errc() ? std::string(text, end) : "0";
}

double ParseNumber(std::string_view text, double fallback) {
    std::string clean = Trim(text);
    // A comma counts as the decimal point, so "1,5" is 1.5 and "1,234" is 1.234, not a thousand.
    // "1,234.5" then has two points and gives the fallback.
    std::replace(clean.begin(), clean.end(), ',', '.');
    // from_chars does not accept a leading plus, so it is skipped.
    const char* start = clean.c_str() + (clean.starts_with('+') ? 1 : 0);
    double value = 0;
    const auto [end, error] = std::from_chars(start, clean.c_str() + clean.size(), value);
    // All of the text must be used up: "12px" gives the fallback, as does an empty text.
    return error == std::errc() && end == clean.c_str() + clean.size() ? value : fallback;
}

std::u32string Utf8Decode(std::string_view text) {
    std::u32string result;
    for (size_t i = 0; i < text.size();) {
        // Reading past the end gives 0, which is no continuation byte, so a sequence cut short
        // counts as unsound.
        const auto byte = [&](size_t at) { return at < text.size() ? uint8_t(text[at]) : 0; };
        const uint8_t first = byte(i);
        // C0, C1 and bytes from F5 up cannot start a valid sequence, nor can a continuation byte;
        // they get length 0.
        const int length = first < 0x80                    ? 1
                           : first >= 0xC2 && first < 0xE0 ? 2
                           : first >= 0xE0 && first < 0xF0 ? 3
                           : first >= 0xF0 && first < 0xF5 ? 4
                                                           : 0;
        char32_t value = length <= 1 ? first : first & (0x7F >> length);
        bool sound = length > 0;
        for (int k = 1; k < length; ++k) {
            sound = sound && (byte(i + size_t(k)) & 0xC0) == 0x80;
            value = value << 6 | (byte(i + size_t(k)) & 0x3F);
        }
        // Refuses values written with more bytes than needed, surrogates, and anything above
        // 10FFFF. The two-byte case is already covered by starting at C2.
        sound = sound && !(length == 3 && (value < 0x800 || (value >= 0xD800 && value < 0xE000))) &&
                !(length == 4 && (value < 0x10000 || value > 0x10FFFF));
        result += sound ? value : U'\uFFFD';
        // After an unsound byte only that byte is skipped, so a good character right behind it is
        // still read.
        i += sound ? size_t(length) : 1;
    }
    return result;
}

std::string Utf8Encode(std::u32string_view text) {
    std::string result;
    for (const char32_t c : text) {
        if (c < 0x80) {
            result += char(c);
        } else if (c < 0x800) {
            // For example E9 becomes the bytes C3 A9: the upper bits go into the first byte, the
            // lower six into the second.
            result += {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
        } else if (c < 0x10000) {
            result += {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
        } else {
            result += {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
                       char(0x80 | (c & 0x3F))};
        }
    }
    return result;
}

int Utf8Length(std::string_view text) { return int(Utf8Decode(text).size()); }
std::string Utf8Cut(std::string_view text, int characters) {
    const std::u32string decoded = Utf8Decode(text);
    // Counts code points, not bytes. A text that is short enough keeps its bytes, while a cut one
    // is encoded anew, with U+FFFD where it was malformed. A negative limit gives an empty text.
    return int(decoded.size()) <= characters ? std::string(text)
                                             : Utf8Encode(decoded.substr(0, size_t(std::max(characters, 0))));
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t start = 0;;) {
        const size_t end = text.find(separator, start);
        // Empty parts are kept: "a,,b" gives three and an empty text gives one. At the last part
        // end is npos, and substr limits the length to what is left.
        parts.emplace_back(text.substr(start, end - start));
        if (end == std::string_view::npos) return parts;
        start = end + 1;
    }
}

std::string Trim(std::string_view text) {
    const size_t start = text.find_first_not_of(" \t\r\n");
    return start == std::string_view::npos
               ? ""
               : std::string(text.substr(start, text.find_last_not_of(" \t\r\n") - start + 1));
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string result;
    for (size_t i = 0; i < parts.size(); ++i) result += (i ? std::string(separator) : "") + parts[i];
    return result;
}

bool StartsWith(std::string_view text, std::string_view start) { return text.starts_with(start); }

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    // An empty text is found everywhere, so the loop below would not end.
    if (what.empty()) return text;
    // The search goes on behind the inserted text, so replacing "a" with "aa" comes to an end.
    for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size()))
        text.replace(at, what.size(), with);
    return text;
}

std::string NearestName(std::string_view name, const std::vector<std::string>& names) {
    std::string nearest;
    // Accepts up to half the name's length in edits, but at least 2: five letters allow 2, ten
    // allow 5. Later candidates must be strictly nearer, so the first of equals wins.
    size_t least = std::max<size_t>(2, name.size() / 2) + 1;
    // One row of the edit distance table, overwritten for each letter of name; row[j] is the
    // distance to the first j letters of the candidate.
    std::vector<size_t> row;
    for (const std::string& candidate : names) {
        row.resize(candidate.size() + 1);
        for (size_t j = 0; j < row.size(); ++j) row[j] = j;
        for (size_t i = 0; i < name.size(); ++i) {
            size_t diagonal = row[0];
            row[0] = i + 1;
            for (size_t j = 0; j < candidate.size(); ++j) {
                const size_t change = diagonal + (std::tolower(static_cast<unsigned char>(name[i])) !=
                                                  std::tolower(static_cast<unsigned char>(candidate[j])));
                // Saves the value from the row above before the next line overwrites it; the next
                // column needs it as its diagonal.
                diagonal = row[j + 1];
                row[j + 1] = std::min({row[j] + 1, row[j + 1] + 1, change});
            }
        }
        if (row.back() < least) {
            least = row.back();
            nearest = candidate;
        }
    }
    return nearest;
}

std::string DidYouMean(std::string_view name, const std::vector<std::string>& names) {
    const std::string nearest = NearestName(name, names);
    return nearest.empty() ? "" : "; did you mean '" + nearest + "'?";
}

Decimal Decimal::Of(double value) { return {int64_t(std::llround(value * 1e6))}; }

bool Decimal::Parse(std::string_view text, Decimal& out) {
    const std::string clean = Trim(text);
    size_t i = clean.starts_with('-') || clean.starts_with('+') ? 1 : 0;
    int64_t value = 0;
    int decimals = -1, digits = 0;
    for (; i < clean.size(); ++i) {
        // decimals stays -1 until a point or comma is met, so a second one falls through to the
        // refusal.
        if ((clean[i] == '.' || clean[i] == ',') && decimals < 0) {
            decimals = 0;
        } else if (std::isdigit(static_cast<unsigned char>(clean[i])) && digits < 18) {
            // Decimals after the sixth are dropped, not rounded: "0.1234567" gives 123456
            // millionths.
            if (decimals >= 6) continue;
            value = value * 10 + (clean[i] - '0');
            ++digits;
            if (decimals >= 0) ++decimals;
        } else {
            return false;
        }
    }
    if (digits == 0) return false;
    // Scales up to millionths: "1.5" arrives as 15 with one decimal and is multiplied by ten five
    // times. On overflow the parse fails and out keeps its value.
    for (int k = std::max(decimals, 0); k < 6; ++k)
        if (__builtin_mul_overflow(value, int64_t(10), &value)) return false;
    out.millionths = clean.starts_with('-') ? -value : value;
    return true;
}

std::string Decimal::Text() const {
    // Negating as unsigned also works for the lowest int64_t, which has no positive counterpart.
    const uint64_t size = millionths < 0 ? 0 - uint64_t(millionths) : uint64_t(millionths);
    // Adding a million and cutting off its 1 keeps the leading zeros: a remainder of 50,000
    // becomes "050000", then "05".
    std::string fraction = std::to_string(1'000'000 + size % 1'000'000).substr(1);
    while (!fraction.empty() && fraction.back() == '0') fraction.pop_back();
    return (millionths < 0 ? "-" : "") + std::to_string(size / 1'000'000) + (fraction.empty() ? "" : "." + fraction);
}

}  // namespace engine
