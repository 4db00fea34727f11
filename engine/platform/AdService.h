#pragma once
// Stands in for the advertising service of a phone. The desktop has none, so this one shows test adverts. Testers and
// scripts can make it fail, slow or offline.

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace engine {

enum class AdFormat { Interstitial, Rewarded, AppOpen, Banner };

/// What is known about one advert that was shown.
struct AdImpression {
    std::string unitId;
    std::string placement;
    std::string networkName;
    std::string networkPlacement;
    std::string format;  // "INTER", "REWARDED", "APPOPEN", "BANNER"
    std::string revenuePrecision;
    std::string creativeId;
    std::string countryCode;
    double revenue = 0;  // dollars
};

struct AdFault {
    int code = 0;
    std::string message;
    std::string networkMessage;
};

struct AdService {
    /// In one of the next frames the service reports that it is initialised. Only then may other functions be called.
    /// Offline it reports nothing until the connection is back.
    static void Initialize(const std::string& key);
    static bool IsInitialized();
    static Event<>& OnInitialized();

    /// Tells what the player agreed to. The test adverts do not depend on it.
    static void SetConsent(bool hasUserConsent, bool doNotSell);
    static bool HasConsent();

    /// How the banner lies on the screen.
    struct BannerLook {
        Vec2 place{0.5f, 0};           // share of the screen from its lower left corner
        float width = 320;             // points; 0: as wide as the screen
        Color background{1, 1, 1, 0};  // behind the advert
    };
    static void SetBannerLook(const BannerLook& look);
    static const BannerLook& Banner();

    static void Load(AdFormat format, const std::string& unitId);
    static bool IsReady(AdFormat format, const std::string& unitId);
    /// Shows an advert; only one at a time. A full-screen advert pauses the application. Banners stay at the lower edge
    /// until they are hidden.
    static void Show(AdFormat format, const std::string& unitId, const std::string& placement);
    static void HideBanner(const std::string& unitId);

    /// The events for one format. They are raised at the start of a frame.
    struct Notices {
        Event<const std::string& /*unitId*/> onLoaded;
        Event<const std::string&, const AdFault&> onLoadFailed;
        Event<const std::string&> onDisplayed;
        Event<const std::string&, const AdFault&, const AdImpression&> onDisplayFailed;
        Event<const std::string&> onHidden;
        Event<const std::string&> onRewarded;
        Event<const std::string&, const AdImpression&> onRevenuePaid;
    };
    static Notices& On(AdFormat format);

    // ---- the test adverts ----

    /// The full-screen advert that is on.
    struct Screen {
        AdFormat format;
        std::string unitId;
        std::string placement;
        float secondsShown = 0;
        float closableAfter = 0;  // seconds
        float rewardAfter = 0;    // seconds; 0: no reward
        bool rewarded = false;
    };
    static const Screen* CurrentScreen();
    /// What the close button does. False while the advert may not be closed yet.
    static bool Close();
    static bool IsBannerShown();
    static float BannerHeight() { return 50; }  // points, for the full width
    /// Called by the interface, which knows these measures of the window.
    static void SetScreen(float pixelsPerPoint, float safeAreaBottom);
    static float PixelsPerPoint();
    static float SafeAreaBottom();  // pixels
    /// Raised with true when a full-screen advert appears, with false when it closes.
    static Event<bool>& OnFullScreen();

    enum class Mood {
        Works,
        Offline,  // no answers, no adverts
        NoFill,   // answers that there is no advert to show
        Fails,    // adverts load, but cannot be displayed
    };
    static void SetMood(Mood mood);
    static Mood CurrentMood();
    /// Makes every answer take so many seconds longer.
    static void SetDelay(float seconds);
    /// Makes adverts close as soon as that is allowed; for scripted runs, in which nobody can close them.
    static void CloseByThemselves(bool on);

    /// Moves the service on by real seconds. Called at the start of each frame.
    static void Advance(float realSeconds);
    /// Goes back to the state at the program's start and removes all listeners (for tests).
    static void Reset();
};

}  // namespace engine
