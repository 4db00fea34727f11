#pragma once
// A world in which the service packages run against the test services, everything as on a first start.

#include "engine/platform/AdService.h"
#include "engine/platform/AnalyticsService.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StoreService.h"
#include "engine/platform/Web.h"
#include "services/common/EngineEvents.h"
#include "services/master/ads/Ads.h"
#include "tests/PlayWorld.h"

struct ServiceWorld : PlayWorld {
    ServiceWorld() {
        Preferences::Open("");
        AdService::Reset();
        StoreService::Reset();
        Corvale::EngineEvents::Reset();
        Web::PretendReachable(true);
    }
    ~ServiceWorld() {
        AdService::Reset();
        StoreService::Reset();
        Corvale::EngineEvents::Reset();
        Web::PretendReachable(std::nullopt);
    }

    /// Settings under which every kind of advert can load.
    static Corvale::Master::AdsSettings WorkingAds() {
        Corvale::Master::AdsSettings settings;
        settings.AppLovin.InterstitialId.Android = "inter";
        settings.AppLovin.RewardedId.Android = "reward";
        settings.AppLovin.AppOpenId.Android = "appopen";
        settings.AppLovin.BannerId.Android = "banner";
        return settings;
    }
};
