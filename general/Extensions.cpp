#include "general/Extensions.h"

#include <regex>

#include "engine/platform/Outside.h"
#include "general/CustomDebug.h"

namespace Module::General {

std::string Extensions::SafeStringFormat(const std::string& text, const std::vector<engine::TextArg>& args) {
    static const std::regex slot(R"(\{(\d+)\})");
    const std::sregex_iterator first(text.begin(), text.end(), slot), end;
    if (size_t(std::distance(first, end)) != args.size()) {
        CustomDebug::LogError("Args count not equal string params count! String: <b>'" + text + "'</b>");
        return text;
    }
    std::string result;  // filled in one pass, so that braces within an argument are not replaced
    size_t done = 0;
    for (std::sregex_iterator match = first; match != end; ++match) {
        result.append(text, done, size_t(match->position()) - done);
        done = size_t(match->position() + match->length());
        const double index = engine::ParseNumber((*match)[1].str());
        if (index < double(args.size())) {
            result += args[size_t(index)].Show({});
            continue;
        }
        CustomDebug::LogErrorFormat("There is no index {0} among the string params args!", (*match)[1].str());
        result += match->str();
    }
    return result.append(text, done);
}

void Extensions::CopyToClipboard(const std::string& text) { engine::Clipboard::Set(text); }

std::string FileUtility::GetBytesReadable(int64_t bytes) {
    const std::string sign = bytes < 0 ? "-" : "";
    // The smallest int64_t has no positive counterpart, so it cannot simply be negated.
    const uint64_t size = bytes < 0 ? uint64_t(-(bytes + 1)) + 1 : uint64_t(bytes);
    if (size < 1024) return sign + std::to_string(size) + " B";
    int unit = 0;
    while (unit < 5 && size >> (10 * (unit + 2))) ++unit;
    const double value = double(size >> (10 * unit)) / 1024;
    return sign + engine::TextArg(value).Show("0.###") + " " + "KMGTPE"[unit] + "B";
}

}  // namespace Module::General
