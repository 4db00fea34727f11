/*
 * Passes events and revenue of the game on to the analytics services. Initialize stores the
 * settings, creates one provider for each service and hooks into the provider of adverts; after
 * that, reports go through Dispatch, which picks the receivers by two masks. Advert callbacks
 * become events for AppMetrica and revenue reports, while a store purchase is first read out of
 * its nested receipt into an IapRevenueData. Settings and providers live in one facade that the
 * static methods share, so nothing is sent before Initialize has filled it.
 */
#include "services/master/analytics/Analytics.h"

#include "services/master/ads/Ads.h"
#include "services/master/analytics/Providers.h"
#include "services/master/analytics/UsdCurrency.h"

namespace Corvale::Master {

namespace {

// Created at its first use. Until Analytics::Initialize runs, it holds the default settings and an
// empty list of providers.
struct AnalyticsFacade {
    AnalyticsSettings settings;
    std::vector<std::pair<AnalyticsProviderType, std::unique_ptr<IAnalyticsProvider>>> providers;

    static AnalyticsFacade& Get() {
        static AnalyticsFacade facade;
        return facade;
    }
};

// These texts become entry names or values in the events of ReportAdverts, so changing one changes
// the reported data. A combination of several kinds matches no case and gives an empty text.
std::string AdTypeText(AdType type) {
    switch (type) {
        case AdType::Interstitial: return "inter";
        case AdType::Rewarded: return "reward";
        case AdType::Banner: return "banner";
        case AdType::AppOpen: return "appopen";
    }
    return "";
}

// One common bit is enough. Banners are not in TrackedAdTypes, so their loading, starts and errors
// are not reported.
bool IsTracked(AdType type) { return (int(type) & int(Analytics::TrackedAdTypes)) != 0; }

}  // namespace

void Analytics::Initialize(const AnalyticsSettings& settings) {
    AnalyticsFacade& facade = AnalyticsFacade::Get();
    // Stored before any provider starts, because Dispatch, Log and LogError read their masks from
    // the facade.
    facade.settings = settings;
    UsdCurrency::Initialize();
    // Emptied first, so that the list holds each type once and Dispatch sends nothing twice.
    facade.providers.clear();
    facade.providers.emplace_back(AnalyticsProviderType::AppMetrica, std::make_unique<AppMetricaAnalytics>());
    facade.providers.emplace_back(AnalyticsProviderType::Facebook, std::make_unique<FacebookAnalytics>());
    facade.providers.emplace_back(AnalyticsProviderType::Firebase, std::make_unique<FirebaseAnalytics>());
    facade.providers.emplace_back(AnalyticsProviderType::Tenjin, std::make_unique<TenjinAnalytics>());
    facade.providers.emplace_back(AnalyticsProviderType::ByteBrew, std::make_unique<ByteBrewAnalytics>());
    // Runs only when the list is complete, because providers look each other up: Tenjin asks for
    // AppMetrica through Provider.
    for (const auto& [type, provider] : facade.providers) provider->Initialize(facade.settings);

    Ads::Provider().OnAdRevenue.Add(
        Callback<AdType, const AdRevenueData&>(nullptr, [](AdType, const AdRevenueData& record) {
            // The receivers are read from the settings at each impression, not captured when the
            // callback is added.
            SendAdRevenue(Settings().AdRevenueReceivers, AD_REVENUE_EVENT, record);
        }));
    if (settings.SendAdShowEventsToAppMetrica) ReportAdverts();
    if (settings.SendSessionEventToAppMetrica) SendEvent(AnalyticsProviderType::AppMetrica, "new_session");
}

const AnalyticsSettings& Analytics::Settings() { return AnalyticsFacade::Get().settings; }

// Also returns null before Initialize has filled the list. The facade keeps the ownership, so
// callers must not delete the result.
IAnalyticsProvider* Analytics::Provider(AnalyticsProviderType wanted) {
    for (const auto& [type, provider] : AnalyticsFacade::Get().providers)
        if (type == wanted) return provider.get();
    return nullptr;
}

void Analytics::ReportAdverts() {
    // A compile-time constant, so the lambdas below can use it without a capture.
    constexpr AnalyticsProviderType receiver = AnalyticsProviderType::AppMetrica;
    using Named = Callback<AdType, const std::string&>;
    IAdsProvider& ads = Ads::Provider();

    ads.OnAdLoaded.Add(Callback<AdType>(nullptr, [](AdType type) {
        // There is no placement yet, so the kind itself is the value of the event.
        if (IsTracked(type)) SendEvent(receiver, "ad_loaded", AdTypeText(type));
    }));
    ads.OnAdStarted.Add(Named(nullptr, [](AdType type, const std::string& placement) {
        // Sends a map with one entry, the kind as its name and the placement as its value. A
        // rewarded advert at the placement "shop" gives {"reward": "shop"}.
        if (IsTracked(type)) SendEvent(receiver, "ad_started", {{AdTypeText(type), placement}});
    }));
    ads.OnAdRequestFailed.Add(Named(nullptr, [](AdType type, const std::string& placement) {
        if (IsTracked(type)) SendEvent(receiver, "ad_request_failed", {{AdTypeText(type), placement}});
    }));
    ads.OnAdError.Add(Callback<AdType, const std::string&, const std::string&>(
        nullptr, [](AdType type, const std::string&, const std::string& error) {
            if (IsTracked(type)) SendEvent(receiver, "ad_error", {{AdTypeText(type), error}});
        }));
    // This callback carries no kind of advert, so the filter by IsTracked does not apply.
    ads.OnLocalAdCompleted.Add(Callback<const std::string&>(
        nullptr, [](const std::string& placement) { SendEvent(receiver, "local_show", placement); }));
    ads.OnAdCompleted.Add(Named(nullptr, [](AdType type, const std::string& placement) {
        // Each kind of advert is reported under its own name and under each group to which it belongs.
        static const std::pair<AdType, const char*> groups[] = {
            {AdType::AppOpen, "appopen_show"},
            {AdType::Rewarded, "reward_show"},
            {AdType::Interstitial, "inter_show"},
            {AdType::Interstitial | AdType::AppOpen, "IA_show"},
            {AdType::Interstitial | AdType::Rewarded, "IR_show"},
            {AdType::Interstitial | AdType::Rewarded | AdType::AppOpen, "IRA_show"},
        };
        // A rewarded advert sends three events: reward_show, IR_show and IRA_show. The counts of
        // these events therefore overlap and must not be added up.
        for (const auto& [group, eventName] : groups)
            if (Includes(group, type)) SendEvent(receiver, eventName, placement);
    }));
}

// A provider gets the call only if both the settings and the caller's mask include it. With
// AppMetrica and Firebase wanted (1 | 4 = 5) but only Firebase enabled (4), AppMetrica is skipped
// and Firebase receives it. The call runs at once, so `send` may hold references to the caller's
// arguments; a provider that postpones its work has to copy them.
void Analytics::Dispatch(AnalyticsProviderType providers, const std::function<void(IAnalyticsProvider&)>& send) {
    for (const auto& [type, provider] : AnalyticsFacade::Get().providers)
        if (Includes(Settings().EnabledProviders, type) && Includes(providers, type)) send(*provider);
}

void Analytics::SendEvent(AnalyticsProviderType providers, const std::string& eventName) {
    Dispatch(providers, [&](IAnalyticsProvider& provider) { provider.SendEvent(eventName); });
}
void Analytics::SendEvent(AnalyticsProviderType providers, const std::string& eventName, const std::string& value) {
    Dispatch(providers, [&](IAnalyticsProvider& provider) { provider.SendEvent(eventName, value); });
}
void Analytics::SendEvent(AnalyticsProviderType providers, const std::string& eventName, const Node& values) {
    Dispatch(providers, [&](IAnalyticsProvider& provider) { provider.SendEvent(eventName, values); });
}
void Analytics::SendEvent(AnalyticsProviderType providers, const std::string& eventName,
                          std::initializer_list<std::pair<std::string, Node>> values) {
    Node map = Node::Map();
    for (const auto& [name, value] : values) map.Set(name, value);
    SendEvent(providers, eventName, map);
}

void Analytics::SendAdRevenue(AnalyticsProviderType providers, const std::string& eventName,
                              const AdRevenueData& revenue) {
    Dispatch(providers, [&](IAnalyticsProvider& provider) { provider.SendAdRevenue(eventName, revenue); });
}
void Analytics::SendIapRevenue(AnalyticsProviderType providers, const std::string& eventName,
                               const IapRevenueData& data) {
    Dispatch(providers, [&](IAnalyticsProvider& provider) { provider.SendIapRevenue(eventName, data); });
}

// Fills in what the store listing knows. The quantity stays 1 and the receipt fields stay empty
// until the caller sets them, and UsdPrice is the price of a single unit.
static IapRevenueData RevenueOf(const StoreListing& product) {
    IapRevenueData data;
    data.ProductType = product.kind;
    data.ProductID = product.id;
    data.LocalizedPrice = product.price;
    data.CurrencyCode = product.currency;
    data.UsdPrice = UsdCurrency::GetFrom(float(product.price.ToDouble()), product.currency);
    return data;
}

void Analytics::SendIapRevenue(const StoreListing& product, const std::string& receipt) {
    SendIapRevenue(Settings().IapRevenueReceivers, product, receipt);
}

void Analytics::SendIapRevenue(AnalyticsProviderType providers, const StoreListing& product,
                               const std::string& receiptText) {
    // The receipt contains the payload as a text, which again contains the purchase as a text. All of this comes from
    // outside, so errors in it must not cause an exception while a purchase is confirmed.
    const Node receipt = ParseJson(receiptText);
    if (receipt["Store"].AsString() == "fake") return;
    const Node payload = ParseJson(receipt["Payload"].AsString());
    const Node purchase = ParseJson(payload["json"].AsString());
    // The order id is the one field that a receipt must have. Without it the purchase is only
    // noted in the log and not reported; the signature or the transaction id may be empty.
    const std::string& orderId = purchase["orderId"].AsString();
    if (orderId.empty()) {
        engine::Log::Info("[Analytics] Invalid IAP receipt: missing orderId.");
        return;
    }
    engine::Log::Info("[Analytics] Android IAP Payload: " + Utf8Cut(orderId, 100) + " " + product.id);

    IapRevenueData data = RevenueOf(product);
    const Node& quantity = purchase["quantity"];
    const double count = quantity.IsNumber() ? quantity.AsNumber() : ParseNumber(quantity.AsString(), 1);
    // Accepts whole numbers from 0 to 999999; anything else counts as 1, so 3 stays 3 while 2.5
    // and -1 become 1. The range is tested before the cast, because casting a double that does not
    // fit into an int is undefined.
    data.Quantity = count >= 0 && count < 1e6 && count == int(count) ? int(count) : 1;
    data.Payload = receipt["Payload"].AsString();
    data.Data = payload["json"].AsString();
    data.Signature = payload["signature"].AsString();
    data.TransactionID = receipt["TransactionID"].AsString();
    SendIapRevenue(providers, IAP_REVENUE_EVENT, data);
}

void Analytics::SendIapRevenueNonValidated(const StoreListing* product, const std::string& paymentSuffix) {
    if (!product) return;
    IapRevenueData data = RevenueOf(*product);
    // The suffix keeps these payments apart from store purchases of the same product: "coins" with
    // the suffix "_web" is reported as "coins_web".
    data.ProductID += paymentSuffix;
    SendIapRevenueNonValidated(Settings().IapRevenueReceivers, IAP_REVENUE_EVENT, data);
}

void Analytics::SendIapRevenueNonValidated(AnalyticsProviderType, const std::string& eventName,
                                           const IapRevenueData& data) {
    // Dispatch still applies EnabledProviders, so nothing is sent while AppMetrica is disabled.
    Dispatch(AnalyticsProviderType::AppMetrica,
             [&](IAnalyticsProvider& provider) { provider.SendIapRevenueNonValidated(eventName, data); });
}

// Providers pass their own type, which decides whether the line is written and also appears in it
// as a name.
void Analytics::Log(const std::string& message, AnalyticsProviderType type) {
    if (Includes(Settings().LoggedProviders, type))
        engine::Log::Info(Format("[Analytics] [{0}] {1}", EnumName(type), message));
}
void Analytics::LogError(const std::string& message, AnalyticsProviderType type) {
    if (Includes(Settings().LoggedProviders, type))
        engine::Log::Error(Format("[Analytics] [{0}] {1}", EnumName(type), message));
}

}  // namespace Corvale::Master
