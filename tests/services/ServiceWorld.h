#pragma once
// A `PlayWorld` in which the service packages use the test services, as at the very first start.

#include "engine/platform/AdService.h"
#include "engine/platform/AnalyticsService.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StoreService.h"
#include "services/common/EngineEvents.h"
#include "services/master/ads/Ads.h"
#include "tests/PlayWorld.h"

struct ServiceWorld : PlayWorld {
    ServiceWorld() {
        Preferences::Open("");
        AdService::Reset();
        StoreService::Reset();
        Corvale::EngineEvents::Reset();
    }
    ~ServiceWorld() {
        AdService::Reset();
        StoreService::Reset();
        Corvale::EngineEvents::Reset();
    }

    /// Settings with which every kind of advert can be loaded.
    static Corvale::Master::AdsSettings WorkingAds() {
        Corvale::Master::AdsSettings settings;
        settings.AppLovin.InterstitialId.Android = "inter";
        settings.AppLovin.RewardedId.Android = "reward";
        settings.AppLovin.AppOpenId.Android = "appopen";
        settings.AppLovin.BannerId.Android = "banner";
        return settings;
    }
};
