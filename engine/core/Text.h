#pragma once
// Composite formatting and UTF-8 counted in characters. Never dependent on the machine's language.

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

/// The float as the decimal number that was meant: 0.1, not 0.10000000149.
double DecimalOf(float value);

/// Any whole or decimal number, or a bool.
template <class T>
concept PlainNumber = std::is_arithmetic_v<T>;

/// One value that a format can show.
class TextArg {
public:
    template <PlainNumber T> TextArg(T value) {
        if constexpr (std::is_same_v<T, bool>)
            text = value ? "True" : "False";
        else if constexpr (std::is_same_v<T, float>)
            kind = Float, number = DecimalOf(value);
        else if constexpr (std::is_floating_point_v<T>)
            kind = Float, number = double(value);
        else
            kind = Int, whole = int64_t(value);
    }
    TextArg(std::string value) : text(std::move(value)) {}
    TextArg(std::string_view value) : text(value) {}
    TextArg(const char* value) : text(value ? value : "") {}
    TextArg(Vec3 place);  // "(1, 0, 2.5)"

    /// "" for the plain form; "F2", "N0", "D3", or a picture such as "0.00", "###,###,###".
    std::string Show(std::string_view format) const;

private:
    enum { String, Int, Float } kind = String;
    std::string text;
    int64_t whole = 0;
    double number = 0;
};

/// "{0} of {1:F2}" with {{ and }} for braces. A missing argument shows as nothing.
std::string FormatList(std::string_view format, const std::vector<TextArg>& args);
template <class... Args> std::string Format(std::string_view format, const Args&... args) {
    return FormatList(format, {TextArg(args)...});
}

/// A number in its shortest exact form, with a point.
std::string NumberText(double value);
/// Lenient reading with a point or a comma; `fallback` when it is no number.
double ParseNumber(std::string_view text, double fallback = 0);

int Utf8Length(std::string_view text);
/// The first `characters` characters.
std::string Utf8Cut(std::string_view text, int characters);
std::u32string Utf8Decode(std::string_view text);  // damaged bytes become U+FFFD
std::string Utf8Encode(std::u32string_view text);

std::vector<std::string> Split(std::string_view text, char separator);
std::string Trim(std::string_view text);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
bool StartsWith(std::string_view text, std::string_view start);
std::string Replace(std::string text, std::string_view what, std::string_view with);
/// Of `names`, the one with the fewest differing letters; empty when none is near.
std::string NearestName(std::string_view name, const std::vector<std::string>& names);
/// Ends a message about a name that is not known: "; did you mean 'Bed'?", or nothing when none is near.
std::string DidYouMean(std::string_view name, const std::vector<std::string>& names);

/// An exact amount of money with up to six decimals.
struct Decimal {
    int64_t millionths = 0;
    static Decimal Of(double value);
    static bool Parse(std::string_view text, Decimal& out);  // point or comma
    double ToDouble() const { return double(millionths) / 1e6; }
    Decimal operator+(Decimal o) const { return {millionths + o.millionths}; }
    Decimal operator-(Decimal o) const { return {millionths - o.millionths}; }
    auto operator<=>(const Decimal&) const = default;
    std::string Text() const;  // without needless zeros
};

}  // namespace engine
