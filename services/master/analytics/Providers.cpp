/*
 * Translates the common analytics calls into the reports of five services. Each provider turns its
 * data into a map and passes the text of that map to its service's Report. Firebase and Tenjin
 * keep events that come too early in a queue and run it once they are ready, while AppMetrica and
 * ByteBrew check Enabled() and report directly. Tenjin connects only after the advert service has
 * started; it then follows paid impressions and fetches the attribution, which it hands to
 * AppMetrica and, on a first install, sends on as an event to AppMetrica and ByteBrew.
 */
#include "services/master/analytics/Providers.h"

#include <utility>

#include "engine/platform/AdService.h"
#include "services/common/Save.h"
#include "services/master/analytics/Analytics.h"

namespace Corvale::Master {

namespace {

using Providers = AnalyticsProviderType;

/// The text of a value, as a parameter of an event.
std::string ParameterText(const Node& value) {
    // Strings are taken without quotes and null becomes an empty text. Other values, including
    // nested maps, are written out as text, so one level of parameters remains.
    return value.IsString() ? value.AsString() : value.IsNull() ? "" : value.ToText();
}

Node Parameters(std::initializer_list<std::pair<const char*, Node>> entries) {
    Node map = Node::Map();
    for (const auto& [name, value] : entries) map.Set(name, value);
    return map;
}
std::string ParametersText(std::initializer_list<std::pair<const char*, Node>> entries) {
    return Parameters(entries).ToText();
}

// Each action is taken out of the queue before it runs. It therefore runs only once, and it may
// add further actions, which this same loop then handles.
void RunAll(std::deque<std::function<void()>>& actions) {
    while (!actions.empty()) {
        const std::function<void()> action = std::move(actions.front());
        actions.pop_front();
        action();
    }
}

}  // namespace

// ---- AppMetrica ----

void AppMetricaAnalytics::Initialize(const AnalyticsSettings& settings) {
    // Kept because SendEvent and the other calls come later, when the settings are no longer at
    // hand.
    isAllowed = Includes(settings.EnabledProviders, Providers::AppMetrica);
    service.StartNow();
    const AppMetricaSettings& own = settings.AppMetrica;
    service.Report("activated", ParametersText({{"CrashReporting", own.CrashReporting},
                                                {"SessionTimeout", own.SessionTimeout},
                                                {"LocationTracking", own.LocationTracking},
                                                {"DataSendingEnabled", own.DataSendingEnabled},
                                                {"RevenueAutoTrackingEnabled", own.RevenueAutoTrackingEnabled},
                                                {"Logs", Includes(settings.LoggedProviders, Providers::AppMetrica)},
                                                {"FirstActivationAsUpdate", !IsFirstLaunch()}}));
    OnInitialized.Raise();
    isInitialized = true;
}

// The question changes the answer: the first call saves 0, and later calls return false, in later
// sessions too. Ask it only once for each activation.
bool AppMetricaAnalytics::IsFirstLaunch() {
    static constexpr const char* key = "Corvale_AppMetrica_FirstLaunch";
    const bool first = Save::GetInt(key, 1) == 1;
    if (first) Save::SetInt(key, 0);
    return first;
}

void AppMetricaAnalytics::SendEvent(const std::string& eventName) {
    if (Enabled()) service.Report("event " + eventName);
}
// The text becomes the name of an entry without a value: "ad_loaded" with "inter" is reported as
// {"inter": ""}.
void AppMetricaAnalytics::SendEvent(const std::string& eventName, const std::string& value) {
    SendEvent(eventName, Parameters({{value.c_str(), ""}}));
}
// Nested maps are kept as they are, unlike in Firebase and ByteBrew, which turn each value into a
// text.
void AppMetricaAnalytics::SendEvent(const std::string& eventName, const Node& values) {
    if (Enabled()) service.Report("event " + eventName, values.ToText());
}

void AppMetricaAnalytics::SendAdRevenue(const std::string&, const AdRevenueData& record) {
    if (!Enabled()) return;
    // App open adverts are reported as interstitials. A combination of kinds matches no case and
    // becomes "other".
    const auto adType = [&] {
        switch (record.AdType) {
            case AdType::Interstitial:
            case AdType::AppOpen: return "interstitial";
            case AdType::Rewarded: return "rewarded";
            case AdType::Banner: return "banner";
        }
        return "other";
    };
    service.Report("ad revenue", ParametersText({{"amount", record.AdRevenue.ToDouble()},
                                                 {"currency", record.Currency},
                                                 {"type", adType()},
                                                 {"network", record.AdNetwork},
                                                 {"unit", record.AdUnitId},
                                                 {"placement", record.Placement}}));
    Analytics::Log("Report " + record.Text(), Providers::AppMetrica);
}

// Uses the price in the buyer's currency, not UsdPrice, and in millionths: 1.99 is sent as
// 1990000. The quantity is raised to at least 1, because a receipt with a quantity of 0 passes the
// check in Analytics.
static Node AppMetricaRevenue(const IapRevenueData& data) {
    return Parameters({{"priceMicros", data.LocalizedPrice.millionths},
                       {"currency", data.CurrencyCode},
                       {"product", data.ProductID},
                       {"quantity", std::max(data.Quantity, 1)}});
}

void AppMetricaAnalytics::SendIapRevenue(const std::string&, const IapRevenueData& data) {
    if (!Enabled()) return;
    // The report is also written to the log, where the signed receipt must not appear.
    Node revenue = AppMetricaRevenue(data);
    revenue.Set("receipt", !data.Data.empty());
    service.Report("revenue", revenue.ToText());
}
// Leaves out the "receipt" entry, which sets these payments apart from store purchases in the
// report.
void AppMetricaAnalytics::SendIapRevenueNonValidated(const std::string&, const IapRevenueData& data) {
    if (Enabled()) service.Report("revenue", AppMetricaRevenue(data).ToText());
}

// Receives the answer that TenjinAnalytics::ImportStep asked for and passes on its names and
// values unchanged.
void AppMetricaAnalytics::ReportExternalAttribution(const AnalyticsService::Attribution& attribution) {
    Node map = Node::Map();
    for (const auto& [name, value] : attribution) map.Set(name, value);
    service.Report("external attribution from Tenjin", map.ToText());
}

// ---- Facebook ----

void FacebookAnalytics::Initialize(const AnalyticsSettings& settings) {
    if (!Includes(settings.EnabledProviders, Providers::Facebook)) return;
    // The answer may come after Initialize has returned. The callback holds `this`, so the
    // provider must still exist by then.
    service.Start([this](bool works) {
        if (!works) return;
        service.Report("application activated");
        // Set before the event is raised, so that listeners already see the provider as ready.
        isInitialized = true;
        OnInitialized.Raise();
    });
}

void FacebookAnalytics::Refuse() const {
    Analytics::LogError("Facebook analytics not implemented yet", Providers::Facebook);
}

// ---- Firebase ----

void FirebaseAnalytics::Initialize(const AnalyticsSettings& settings) {
    if (!Includes(settings.EnabledProviders, Providers::Firebase)) return;
    service.Start([this](bool works) {
        // A failed start leaves isInitialized false, so events stay in the queue and are not
        // reported.
        if (!works) {
            Analytics::LogError("Could not resolve all Firebase dependencies: UnavailableOther", Providers::Firebase);
            return;
        }
        service.Report("collection enabled");
        // Raised while isInitialized is still false. Events that a listener sends from here join
        // the end of the queue, and RunAll sends them after the older ones.
        OnInitialized.Raise();
        isInitialized = true;
        RunAll(postponedActions);
    });
}

// Keeps the order of the events: until the queue is run, new ones go to its end. An action must
// own its data, because it may run long after the call that created it.
void FirebaseAnalytics::NowOrLater(std::function<void()> action) {
    if (isInitialized)
        action();
    else
        postponedActions.push_back(std::move(action));
}

void FirebaseAnalytics::SendEvent(const std::string& eventName) {
    // The name is captured by value; a reference would dangle when the action is run from the
    // queue.
    NowOrLater([this, eventName] { service.Report("event " + eventName); });
}
void FirebaseAnalytics::SendEvent(const std::string& eventName, const std::string& value) {
    SendEvent(eventName, Parameters({{value.c_str(), ""}}));
}
void FirebaseAnalytics::SendEvent(const std::string& eventName, const Node& values) {
    NowOrLater([this, eventName, values] {
        Node texts = Node::Map();
        // Each value becomes a single text, so {"a": {"b": 1}} keeps the entry "a" with the inner
        // map written out as its text.
        for (const auto& [name, value] : values.Entries()) texts.Set(name, ParameterText(value));
        service.Report("event " + eventName, texts.ToText());
    });
}
void FirebaseAnalytics::SendAdRevenue(const std::string& eventName, const AdRevenueData& record) {
    // Copies the whole record, since the caller's one may be gone when the queue is run.
    NowOrLater([this, eventName, record] {
        service.Report("event " + eventName, ParametersText({{"ad_platform", record.AdNetwork},
                                                             {"ad_source", record.Placement},
                                                             {"ad_unit_name", record.AdUnitId},
                                                             {"ad_format", EnumName(record.AdType)},
                                                             {"value", float(record.AdRevenue.ToDouble())},
                                                             {"currency", record.Currency}}));
    });
}
void FirebaseAnalytics::SendIapRevenue(const std::string&, const IapRevenueData&) {
    Analytics::LogError("Iap revenue not implemented for firebase yet", Providers::Firebase);
}
void FirebaseAnalytics::SendIapRevenueNonValidated(const std::string&, const IapRevenueData&) {
    Analytics::LogError("NonValidated Iap revenue not implemented for firebase yet", Providers::Firebase);
}

// ---- Tenjin ----

void TenjinAnalytics::Initialize(const AnalyticsSettings& given) {
    // Copied, because Connect reads the settings later, when the advert service is ready or the
    // game regains focus.
    settings = given.Tenjin;
    isAllowed = Includes(given.EnabledProviders, Providers::Tenjin);
    if (isAllowed) AdService::OnInitialized().Add(this, &TenjinAnalytics::Connect);
}

// Connects again each time the player returns, so whatever Connect and OnConnected do has to bear
// repetition.
void TenjinAnalytics::OnApplicationFocus(bool focus) {
    if (focus) Connect();
}

void TenjinAnalytics::Connect() {
    // Needed here as well as in Initialize, because a change of focus leads here even when Tenjin
    // is disabled.
    if (!isAllowed) return;
    // Replaces the object from an earlier connection. Nothing is lost, because ConversionValues
    // holds only a reference to the service and keeps its totals in Save.
    conversionValues.emplace(service);
    service.StartNow();
    service.Report("connected", ParametersText({{"store", EnumName(settings.StoreType)},
                                                {"OptInOutUsingCMP", settings.OptInOutUsingCMP}}));
    OnConnected();
}

void TenjinAnalytics::OnConnected() {
    // Subscribes only once, because this is called again when the player returns to the game. Both methods report the
    // same impressions.
    if (!isInitialized && settings.ImpressionsMethodType != ImpressionsMethod::None) SubscribeImpressions();
    if (settings.ImportAttributionToAppMetrica) ImportAttributionToAppMetrica();
    // Set only after the check above, which uses the old value to recognise the first connection.
    // It must also come before RunAll, so that an event sent by a running action is not queued
    // again.
    isInitialized = true;
    // Raised at every connection, not only the first, so listeners that should act once have to
    // remove themselves.
    OnInitialized.Raise();
    RunAll(postponedActions);
}

void TenjinAnalytics::SubscribeImpressions() {
    // Reports without going through the queue, because this subscription is made only once Tenjin
    // is connected.
    for (const AdFormat format : {AdFormat::Interstitial, AdFormat::Rewarded, AdFormat::Banner, AdFormat::AppOpen})
        AdService::On(format).onRevenuePaid.Add(Callback<const std::string&, const AdImpression&>(
            this, [this](const std::string&, const AdImpression& advert) {
                service.Report("impression", ParametersText({{"creative_id", advert.creativeId},
                                                             {"placement", advert.placement},
                                                             {"format", advert.format},
                                                             {"country", advert.countryCode},
                                                             {"ad_revenue_currency", "USD"},
                                                             {"network_placement", advert.networkPlacement},
                                                             {"revenue_precision", advert.revenuePrecision},
                                                             {"ad_unit_id", advert.unitId},
                                                             {"revenue", advert.revenue},
                                                             {"network_name", advert.networkName}}));
            }));
}

void TenjinAnalytics::ImportAttributionToAppMetrica() {
    IAnalyticsProvider* appMetrica = Analytics::Provider(Providers::AppMetrica);
    if (!appMetrica) return;
    // Covers both orders of starting: if AppMetrica is not ready, its event calls ImportStep
    // later; if it is, the next line calls it now. ImportStep removes the listener, so it does not
    // run a second time for the same request.
    appMetrica->OnInitialized.Add(this, &TenjinAnalytics::ImportStep);
    if (appMetrica->IsInitialized()) ImportStep();
}

void TenjinAnalytics::ImportStep() {
    // The cast holds because Analytics::Initialize creates an AppMetricaAnalytics for this type. A
    // different class there would have to be changed here too.
    auto* appMetrica = static_cast<AppMetricaAnalytics*>(Analytics::Provider(Providers::AppMetrica));
    appMetrica->OnInitialized.Remove(this, &TenjinAnalytics::ImportStep);
    // Has to be read before the next line writes the key. The result is captured by value, since
    // the answer arrives later, when the key exists in any case. At the next connection it is
    // false, so "new_install" is not sent again.
    const bool firstInstall = !Save::HasKey("Installed");
    Save::SetInt("Installed", 1);
    service.AskAttribution([appMetrica, firstInstall](const AnalyticsService::Attribution& attribution) {
        appMetrica->ReportExternalAttribution(attribution);
        if (!firstInstall) return;
        // An attribution with an "ad_network" means that an advert brought the player; without one
        // the install counts as organic. AppMetrica gets "organic" as a plain value, and ByteBrew
        // gets it under the name "source".
        if (const auto network = attribution.find("ad_network"); network != attribution.end()) {
            Analytics::SendEvent(Providers::AppMetrica, "new_install", {{"ad_network", network->second}});
            Analytics::SendEvent(Providers::ByteBrew, "new_install",
                                 {{"source", "ad"}, {"ad_network", network->second}});
        } else {
            Analytics::SendEvent(Providers::AppMetrica, "new_install", "organic");
            Analytics::SendEvent(Providers::ByteBrew, "new_install", {{"source", "organic"}});
        }
    });
}

void TenjinAnalytics::NowOrLater(std::function<void()> action) {
    // Actions are dropped when Tenjin is disabled, because no connection would ever empty the
    // queue.
    if (!isAllowed) return;
    if (isInitialized)
        action();
    else
        postponedActions.push_back(std::move(action));
}

void TenjinAnalytics::SendEvent(const std::string& eventName) {
    NowOrLater([this, eventName] { service.Report("event " + eventName); });
}
void TenjinAnalytics::SendEvent(const std::string& eventName, const std::string& value) {
    // Passes the value on as plain text, without building a map as the other providers do.
    NowOrLater([this, eventName, value] { service.Report("event " + eventName, value); });
}
void TenjinAnalytics::SendEvent(const std::string&, const Node&) {
    Analytics::LogError("Tenjin can't send event with values!", Providers::Tenjin);
}
// Revenue is not queued like events: a record that arrives before the connection is left out. The
// amount is sent as the text of the decimal number, without a currency.
void TenjinAnalytics::SendAdRevenue(const std::string& eventName, const AdRevenueData& record) {
    if (isInitialized) service.Report("event " + eventName, record.AdRevenue.Text());
}
void TenjinAnalytics::SendIapRevenue(const std::string&, const IapRevenueData& data) {
    // Sends the dollar price of one unit together with the quantity: three units at 1.99 are
    // quantity 3 and unitPrice 1.99. The price is 0 while no exchange rate is known.
    if (isInitialized)
        service.Report("transaction", ParametersText({{"product", data.ProductID},
                                                      {"currency", "USD"},
                                                      {"quantity", data.Quantity},
                                                      {"unitPrice", data.UsdPrice}}));
}
void TenjinAnalytics::SendIapRevenueNonValidated(const std::string&, const IapRevenueData&) {
    Analytics::LogError("NonValidated Iap revenue not implemented for Tenjin yet", Providers::Tenjin);
}

// ---- ByteBrew ----

void ByteBrewAnalytics::Initialize(const AnalyticsSettings& settings) {
    isAllowed = Includes(settings.EnabledProviders, Providers::ByteBrew);
    // The answer is not awaited. The provider counts as ready at once, and no events are queued.
    service.Start([](bool) {});
    isInitialized = true;
}

void ByteBrewAnalytics::SendEvent(const std::string& eventName) {
    if (Enabled()) service.Report("event " + eventName);
}
// The text serves as both name and value: "shop" becomes {"shop": "shop"}.
void ByteBrewAnalytics::SendEvent(const std::string& eventName, const std::string& value) {
    SendEvent(eventName, Parameters({{value.c_str(), value}}));
}
void ByteBrewAnalytics::SendEvent(const std::string& eventName, const Node& values) {
    if (!Enabled()) return;
    Node texts = Node::Map();
    for (const auto& [name, value] : values.Entries()) {
        const std::string text = ParameterText(value);
        // An entry without a text gets its own name as its value, so {"organic": ""} is sent as
        // {"organic": "organic"}, the same form as the overload for a single text gives.
        texts.Set(name, text.empty() ? name : text);
    }
    service.Report("event " + eventName, texts.ToText());
}

void ByteBrewAnalytics::SendAdRevenue(const std::string&, const AdRevenueData& record) {
    if (!Enabled()) return;
    // Everything other than rewarded adverts and banners counts as an interstitial, including app
    // open adverts.
    const char* adType = record.AdType == AdType::Rewarded ? "reward"
                         : record.AdType == AdType::Banner ? "banner"
                                                           : "interstitial";
    service.Report("ad event", ParametersText({{"type", adType},
                                               {"provider", record.NetworkName},
                                               {"unit", record.AdUnitIdentifier},
                                               {"location", record.Placement},
                                               {"revenue", record.AdRevenue.ToDouble()}}));
}

void ByteBrewAnalytics::SendIapRevenue(const std::string&, const IapRevenueData& data) {
    if (!Enabled()) return;
    // Indexed by the number of the StoreKind, so the order must match that enum. A new kind needs
    // an entry here, or the lookup would read past the end.
    static const char* const categories[] = {"consumable", "nonconsumable", "subscription"};
    service.Report("purchase", ParametersText({{"store", "Google Play Store"},
                                               {"currency", "USD"},
                                               {"amount", data.UsdPrice},
                                               {"item", data.ProductID},
                                               {"category", categories[int(data.ProductType)]}}));
}
void ByteBrewAnalytics::SendIapRevenueNonValidated(const std::string&, const IapRevenueData&) {
    Analytics::LogError("NonValidated Iap revenue not implemented for ByteBrew yet", Providers::ByteBrew);
}

}  // namespace Corvale::Master
