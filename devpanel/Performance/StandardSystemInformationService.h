#pragma once
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Module::General::Analytics::Performance {

/// One fact: either a fixed value, or a function that is called each time.
class InfoEntry {
public:
    using Info = std::variant<std::string, bool, int64_t, float>;

    static InfoEntry CreateLive(std::string name, std::function<Info()> getter, bool isPrivate = false) {
        return {std::move(name), isPrivate, std::move(getter)};
    }
    static InfoEntry Create(std::string name, Info value, bool isPrivate = false) {
        return {std::move(name), isPrivate, [value = std::move(value)] { return value; }};
    }
    /// "Error (...)" when it cannot be read.
    Info Value() const;

    std::string Title;
    bool IsPrivate = false;  // true if it could identify the device's owner
    std::function<Info()> valueGetter;
};

/// Facts about the device and the build, by category.
class StandardSystemInformationService {
public:
    using Rows = std::vector<InfoEntry>;

    StandardSystemInformationService();
    std::vector<std::string> GetCategories() const;
    /// Both are empty for an unknown category, with an error in the log.
    const Rows& GetInfo(const std::string& category) const;
    std::string GetDefaultSetString(const std::string& category, const std::string& nameColor,
                                    const std::string& tickChar, const std::string& crossChar) const;
    /// One line for each row, with aligned values. Booleans are shown as a tick or a cross.
    static std::string InfoBlockToString(const Rows& rows, const std::string& nameColor, const std::string& tickChar,
                                         const std::string& crossChar);
    std::map<std::string, std::map<std::string, InfoEntry::Info>> CreateReport(bool includePrivate) const;
    /// What the renderer did in the last frame.
    static Rows GetStatisticsSet();

private:
    void Add(const char* category, Rows rows) { info.emplace_back(category, std::move(rows)); }
    std::vector<std::pair<std::string, Rows>> info;
};

}  // namespace Module::General::Analytics::Performance
