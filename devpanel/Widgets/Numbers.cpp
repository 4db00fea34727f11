/*
 * Reads typed numbers strictly: the whole trimmed text must be the number, or there is no value.
 */
#include "devpanel/Widgets/Numbers.h"

#include <charconv>
#include <cmath>

#include "engine/core/Text.h"

namespace Probeway::DevPanel {

template <class T> static std::optional<T> ReadAll(std::string text) {
    // from_chars does not accept a leading plus.
    if (text.starts_with('+')) text.erase(0, 1);
    T number{};
    const auto [end, fault] = std::from_chars(text.data(), text.data() + text.size(), number);
    // "12abc" stops at the a and is refused; an empty text fails as well.
    if (fault != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

std::optional<float> ReadDecimal(const std::string& text) {
    const std::optional<float> number = ReadAll<float>(engine::Replace(engine::Trim(text), ",", "."));
    // from_chars also reads "inf" and "nan", which are refused here.
    return number && std::isfinite(*number) ? number : std::nullopt;
}

std::optional<int> ReadWhole(const std::string& text) { return ReadAll<int>(engine::Trim(text)); }

}  // namespace Probeway::DevPanel
