/*
 * Compares the app's version with the one stored at the last start and runs the handlers that ask
 * for this kind of change. Versions become single integers, so that upgrade and downgrade are
 * plain comparisons. The result is kept in changeInfo, which TryCompare() reads and the handlers
 * receive. The stored version is replaced only after the handlers have run.
 */
#include "general/VersionHandler.h"

#include <algorithm>
#include <stdexcept>

#include "engine/platform/AppInfo.h"
#include "engine/platform/Preferences.h"

namespace Module::General::VersionHandler {

REGISTER(Module::General::VersionHandler::VersionHandler, Module::General::SelfInstancingService)
REGISTER(Module::General::VersionHandler::VersionHandlerSettings)

namespace {

constexpr int PIECES = 3;  // numbers of a version that are used, each with three digits
constexpr const char* ZERO_VERSION = "0.0.0";

/// Reads a stored version without throwing, because a bad text would make every later start fail. A short one is filled
/// up with zeros, a damaged one counts as none.
int NumberOfStored(std::string version) {
    if (version.empty()) return 0;
    // "1.2" has one dot and becomes "1.2.0".
    for (long dots = std::count(version.begin(), version.end(), '.'); dots < PIECES - 1; ++dots) version += ".0";
    try {
        return VersionHandler::AppVersionToInt(version);
    } catch (const std::exception& fault) {
        Log::Warning("[VersionHandler] The last start's version counts as none: " + std::string(fault.what()));
        return 0;
    }
}

/// 0 for what is no number.
int PieceNumber(const std::string& piece) {
    try {
        size_t read = 0;
        const int number = std::stoi(piece, &read);
        // Text after the number spoils the whole piece: "3b" gives 0, not 3.
        return read == piece.size() ? number : 0;
    } catch (const std::exception&) {
        return 0;
    }
}

}  // namespace

int VersionHandler::AppVersionToInt(const std::string& version) {
    if (version.empty()) return 0;
    const std::vector<std::string> pieces = Split(version, '.');
    if (pieces.size() < PIECES) throw std::invalid_argument("version '" + version + "' needs three numbers");
    std::string digits;
    // "1.2.3" becomes "001002003" and then 1002003, while "1.10.0" gives 1010000 and so ranks
    // above "1.9.0" with 1009000. The order holds for pieces up to 999. A fourth piece is ignored.
    for (size_t i = 0; i < PIECES; ++i) digits += Format("{0:D3}", PieceNumber(pieces[i]));
    if (digits.find('-') != std::string::npos)
        throw std::invalid_argument("version '" + version + "' has a negative number");
    return std::stoi(digits);
}

std::string VersionHandler::VersionPrefsKey() { return AppInfo::ProductName() + "_VERSION"; }
// Without a stored version the number is 0, so a first start counts as an upgrade from 0.0.0.
std::string VersionHandler::LastVersion() { return Preferences::GetString(VersionPrefsKey(), ZERO_VERSION); }
void VersionHandler::SetLastVersion(const std::string& version) { Preferences::SetString(VersionPrefsKey(), version); }

bool VersionHandler::TryCompare(VersionComparer comparer) {
    // Uses the numbers in changeInfo, so HandleVersion() must fill it before it asks the handlers.
    const int current = changeInfo.CurrentVersionNumber, last = changeInfo.LastVersionNumber;
    switch (comparer) {
        case VersionComparer::NotEqual: return current != last;
        case VersionComparer::Greater: return current > last;
        case VersionComparer::Less: return current < last;
        case VersionComparer::Always: return true;
        case VersionComparer::None: break;
    }
    return false;
}

void VersionHandler::Initialize() {
    ServiceSingleton::Initialize();
    HandleVersion();
    // Must follow HandleVersion(), or the stored version would equal the current one and no change
    // would be seen. If a handler throws, this line isn't reached and the next start compares with
    // the old version again.
    SetLastVersion(AppInfo::Version());
}

void VersionHandler::HandleVersion() {
    const int current = AppVersionToInt(AppInfo::Version());
    const int last = NumberOfStored(LastVersion());
    changeInfo = {current > last   ? VersionComparisonResult::Upgrade
                  : current < last ? VersionComparisonResult::Downgrade
                                   : VersionComparisonResult::Same,
                  current, last};
    // Without a change no handler runs, not even one with Always.
    if (changeInfo.ComparisonResult == VersionComparisonResult::Same) return;
    for (const Ref<IVersionChangeHandler>& handler : VersionChangeHandlers()) {
        // None is reported as an error rather than skipped silently, since such a handler could
        // never run.
        if (handler->Comparer() == VersionComparer::None)
            Log::Error("Game Version Processor <b>" + ObjectOf(handler.Get())->Class()->name +
                       "</b> has <b>None</b> comparer!");
        else if (TryCompare(handler->Comparer()))
            handler->Execute(changeInfo);
    }
}

}  // namespace Module::General::VersionHandler
