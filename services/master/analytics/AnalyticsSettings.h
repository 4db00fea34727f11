/*
 * Holds the options that decide which analytics services run, what each may receive and how
 * AppMetrica and Tenjin are set up. Services are single bits, so one value can name one service or
 * a set, and Includes tests membership. Analytics keeps a copy of AnalyticsSettings and hands it
 * to each provider when it starts.
 */
#pragma once

#include "engine/Prelude.h"

namespace Corvale::Master {

/// An analytics service, or a mask of several.
enum class AnalyticsProviderType {
    None = 0,
    AppMetrica = 1,
    Facebook = 2,
    Firebase = 4,
    Tenjin = 8,
    ByteBrew = 16,
    // The 31 value bits of an int, so a service added later with a new bit is included without a
    // change here.
    All = 2147483647
};
DESCRIBE_ENUM(AnalyticsProviderType, None, AppMetrica, Facebook, Firebase, Tenjin, ByteBrew, All)

constexpr AnalyticsProviderType operator|(AnalyticsProviderType a, AnalyticsProviderType b) {
    return AnalyticsProviderType(int(a) | int(b));
}
/// Whether the mask has the provider.
constexpr bool Includes(AnalyticsProviderType mask, AnalyticsProviderType provider) {
    // Requires each bit of `provider`: 5 includes 4, but not 6, because 5 & 6 is 4. None is
    // included in any mask, since 0 equals 0.
    return (int(mask) & int(provider)) == int(provider);
}

struct AnalyticsProviderTypes {
    static constexpr AnalyticsProviderType All = AnalyticsProviderType::All;
    static constexpr AnalyticsProviderType AllExcept(AnalyticsProviderType types) {
        // AllExcept(Facebook) is 2147483647 without bit 2, which is 2147483645.
        return AnalyticsProviderType(int(All) & ~int(types));
    }
};

struct AppMetricaSettings {
    std::string ApiKey;
    bool CrashReporting = true;
    int SessionTimeout = 10;  // seconds
    bool LocationTracking = false;
    bool DataSendingEnabled = true;
    bool RevenueAutoTrackingEnabled = true;
    FIELDS(ApiKey, CrashReporting, SessionTimeout, LocationTracking, DataSendingEnabled, RevenueAutoTrackingEnabled)
};

// The names themselves are data: the chosen one is written as text into the report that Tenjin
// gets on connecting, so renaming one changes that report.
enum class TenjinStoreType { unspecified, googleplay, amazon, other };
DESCRIBE_ENUM(TenjinStoreType, unspecified, googleplay, amazon, other)

/// How the attribution service is told about shown adverts.
enum class ImpressionsMethod { None, Subscribe, Json };
DESCRIBE_ENUM(ImpressionsMethod, None, Subscribe, Json)

struct TenjinSettings {
    std::string ApiKeyAndroid;
    std::string ApiKeyIos;
    TenjinStoreType StoreType = TenjinStoreType::googleplay;
    bool RequestATT = true;
    bool SendSKAD = true;
    // Values other than None lead to the same single subscription in TenjinAnalytics::OnConnected.
    ImpressionsMethod ImpressionsMethodType = ImpressionsMethod::Subscribe;
    bool ImportAttributionToAppMetrica = true;
    bool OptInOutUsingCMP = false;
    FIELDS(ApiKeyAndroid, ApiKeyIos, StoreType, RequestATT, SendSKAD, ImpressionsMethodType,
           ImportAttributionToAppMetrica, OptInOutUsingCMP)
};

// EnabledProviders limits the other receiver masks. With AppMetrica and Tenjin enabled (1 | 8 =
// 9), purchases go at most to these two, even though IapRevenueReceivers is All.
struct AnalyticsSettings {
    AnalyticsProviderType EnabledProviders = AnalyticsProviderType::All;
    AnalyticsProviderType LoggedProviders = AnalyticsProviderType::None;  // whose log lines are written
    AnalyticsProviderType IapRevenueReceivers = AnalyticsProviderType::All;
    AnalyticsProviderType AdRevenueReceivers = AnalyticsProviderType::All;
    bool SendAdShowEventsToAppMetrica = true;
    bool SendSessionEventToAppMetrica = true;
    AppMetricaSettings AppMetrica;
    TenjinSettings Tenjin;
    FIELDS(EnabledProviders, LoggedProviders, IapRevenueReceivers, AdRevenueReceivers, SendAdShowEventsToAppMetrica,
           SendSessionEventToAppMetrica, AppMetrica, Tenjin)
};

}  // namespace Corvale::Master
