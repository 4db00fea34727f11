#include "general/Extensions.h"

#include <regex>

namespace Module::General {

std::string Extensions::SafeStringFormat(std::string text, const std::vector<engine::TextArg>& args) {
    static const std::regex placeholder(R"(\{(\d+)\})");
    std::vector<std::string> numbers;
    for (std::sregex_iterator match(text.begin(), text.end(), placeholder), end; match != end; ++match) numbers.push_back((*match)[1]);
    if (numbers.size() != args.size()) return text;
    // All at once, so that braces in an argument stay what they are.
    return std::all_of(numbers.begin(), numbers.end(), [&](const std::string& n) { return engine::ParseNumber(n) < double(args.size()); })
               ? engine::FormatList(text, args)
               : text;
}

std::string FileUtility::GetBytesReadable(int64_t bytes) {
    const std::string sign = bytes < 0 ? "-" : "";
    // The smallest number has no positive twin.
    const uint64_t size = bytes < 0 ? uint64_t(-(bytes + 1)) + 1 : uint64_t(bytes);
    if (size < 1024) return sign + std::to_string(size) + " B";
    int unit = 0;
    while (unit < 5 && size >> (10 * (unit + 2))) ++unit;
    const double value = double(size >> (10 * unit)) / 1024;
    return sign + engine::TextArg(value).Show("0.###") + " " + "KMGTPE"[unit] + "B";
}

}  // namespace Module::General
