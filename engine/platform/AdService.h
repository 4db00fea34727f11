#pragma once
// The advertising service as a client sees it. On the desktop nobody sells adverts, so this one shows
// test adverts of its own; testers and scripts decide how well it works.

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
    /// Reports itself initialised in one of the next frames, and only then takes other calls. Offline
    /// it stays silent until the connection is back.
    static void Initialize(const std::string& key);
    static bool IsInitialized();
    static Event<>& OnInitialized();

    /// What the player agreed to. Test adverts know nobody, and are the same for everybody.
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
    /// One advert at a time. It pauses the application while it is on screen. Banners lie at the lower
    /// edge until they are hidden.
    static void Show(AdFormat format, const std::string& unitId, const std::string& placement);
    static void HideBanner(const std::string& unitId);

    /// Raised at a frame's start, by format.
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
    /// The close button. Refused while the advert may not be closed yet.
    static bool Close();
    static bool IsBannerShown();
    static float BannerHeight() { return 50; }  // points, for the full width
    /// The window's measures, which the interface knows.
    static void SetScreen(float pixelsPerPoint, float safeAreaBottom);
    static float PixelsPerPoint();
    static float SafeAreaBottom();  // pixels
    /// True when an advert comes on, false when it goes.
    static Event<bool>& OnFullScreen();

    enum class Mood {
        Works,
        Offline,  // no answers, no adverts
        NoFill,   // answers, but nobody wants to advertise
        Fails,    // adverts load, but cannot be displayed
    };
    static void SetMood(Mood mood);
    static Mood CurrentMood();
    /// How long every answer takes beyond the usual.
    static void SetDelay(float seconds);
    /// Adverts close themselves as soon as they are over: nobody sits in front of a scripted run.
    static void CloseByThemselves(bool on);

    /// Real seconds; called at each frame's start.
    static void Advance(float realSeconds);
    /// As before the first call, without listeners (tests).
    static void Reset();
};

}  // namespace engine
