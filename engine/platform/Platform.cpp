/*
 * Brings the platform services up and down and drives them from the frame loop. Start sets the
 * save folder first, since preferences and reminders take their paths from it, and later
 * subscribes to adverts, the store's dialog and scene unloading. From then on two stage hooks do
 * the work: one hands over what the services have ready, the other moves the sounds on.
 */
#include "engine/platform/Platform.h"

#include "engine/audio/Audio.h"
#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/platform/AdService.h"
#include "engine/platform/AnalyticsService.h"
#include "engine/platform/AppInfo.h"
#include "engine/platform/Outside.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/StoreService.h"
#include "engine/platform/Translations.h"
#include "engine/platform/Web.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"

namespace engine {

/// Pauses the game while an advert or the store's dialog lies over it.
static void PauseForScreenAbove(bool) { Application::SetPaused(Platform::IsCovered()); }

/// Ends the sounds that do not survive scene loads, once the main scene is gone.
static void EndSoundsOfScene(const std::string&) {
    // A scene unloaded while a main scene is still there leaves the sounds alone.
    if (!Scenes::Main()) Audio::StopAll(false);
}

void Platform::Start(const Options& options) {
    AppInfo::UseSaveFolder(options.saveFolder);
    Preferences::Open(AppInfo::SavePath("preferences.db"));
    Translations::Load();
    DeepLinks::SetLaunchAddress(options.launchAddress);
    LocalNotifications::Restore();
    LocalNotifications::SetOpenedWith(options.notificationData);
    // Nobody can close an advert or answer a dialog in a headless run, so the services do it
    // themselves.
    if (options.headless) {
        Web::PretendReachable(true);
        AdService::CloseByThemselves(true);
        StoreService::AnswerByItself(true);
    }
    AdService::OnFullScreen().Add(&PauseForScreenAbove);
    StoreService::OnDialog().Add(&PauseForScreenAbove);
    Scenes::OnUnloaded().Add(&EndSoundsOfScene);
    Audio::Start(options.headless);
}

// Both services are asked, so closing an advert while the store's dialog is open keeps the game
// paused.
bool Platform::IsCovered() { return AdService::CurrentScreen() || StoreService::Dialog(); }

void Platform::Stop() {
    Audio::Stop();
    Preferences::Commit();
}

static void TakeAnswersFromOutside() {
    const float seconds = Time::RealDelta();
    Web::DeliverAnswers();
    AdService::Advance(seconds);
    StoreService::Advance(seconds);
    AnalyticsService::Advance(seconds);
    LocalNotifications::DeliverDue();
    DeepLinks::Deliver();
    ReviewPrompt::Deliver();
}
// Registers the function for its stage of the frame; nothing here calls it directly.
STAGE_HOOK(Stage::Notices, TakeAnswersFromOutside)

static void MoveSoundsOn() { Audio::Advance(Time::RealDelta()); }
STAGE_HOOK(Stage::AfterFrame, MoveSoundsOn)

}  // namespace engine
