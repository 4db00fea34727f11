#pragma once
// Converts saved data of older versions of the game, before any scene runs.

#include <cstdint>

#include "general/ScriptableSingleton.h"
#include "general/SelfInstancingService.h"

namespace Module::General::VersionHandler {

enum class VersionComparisonResult : uint8_t { Same, Upgrade, Downgrade };

/// Decides whether a step runs: how this version must compare with that of the last start.
enum class VersionComparer : uint8_t { None, NotEqual, Greater, Less, Always };

struct VersionChangeInfo {
    VersionComparisonResult ComparisonResult = VersionComparisonResult::Same;
    int CurrentVersionNumber = 0;
    int LastVersionNumber = 0;  // 0: the first start ever
};

/// One step of the conversion. It works on the preferences store, because the save service does not exist yet.
class IVersionChangeHandler {
public:
    virtual ~IVersionChangeHandler() = default;
    virtual VersionComparer Comparer() const = 0;
    virtual void Execute(const VersionChangeInfo& info) = 0;
};

/// The steps, in the order in which they run.
class VersionHandlerSettings final : public ScriptableSingleton<VersionHandlerSettings> {
public:
    std::vector<Ref<IVersionChangeHandler>> handlers;
    FIELDS(handlers)
};

class VersionHandler final : public ServiceSingleton<VersionHandler> {
public:
    /// "1.7.2" becomes 1007002. Everything after the third number is ignored. Throws when there are fewer than three.
    static int AppVersionToInt(const std::string& version);
    /// Where the version of the last start is kept.
    static std::string VersionPrefsKey();
    /// The version of the last start; "0.0.0" before the first one ended.
    static std::string LastVersion();
    static void SetLastVersion(const std::string& version);
    /// The present version and that of the last start.
    static const VersionChangeInfo& ChangeInfo() { return changeInfo; }
    static int CurrentVersionNumber() { return changeInfo.CurrentVersionNumber; }
    static int LastVersionNumber() { return changeInfo.LastVersionNumber; }
    static const std::vector<Ref<IVersionChangeHandler>>& VersionChangeHandlers() {
        return VersionHandlerSettings::Instance()->handlers;
    }
    static bool TryCompare(VersionComparer comparer);

    /// Runs the steps. When one fails, the rest is skipped, and all steps are tried again at the next start.
    void Initialize() override;

private:
    static void HandleVersion();
    static inline VersionChangeInfo changeInfo;
};

}  // namespace Module::General::VersionHandler
