/*
 * Checks that the language service steps through its languages, has registered texts put together
 * again, and copes with unknown choices, and that a saved language already holds on the loading
 * panel. The current language is shared through Translations, so both tests note it first and set
 * it back at the end.
 */
#include <gtest/gtest.h>

#include "engine/platform/Preferences.h"
#include "engine/platform/Translations.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/Language/L2LocalizationService.h"
#include "game/Language/LocalizationManager.h"
#include "tests/game/GameWorld.h"

namespace {

// Its text changes only in Localize, so it shows whether the service has called those registered.
struct Sign final : Component, Quarlo::Localization::ILocalizable {
    void Localize() override { text = Translations::Get("UI/hours_short"); }
    std::string text;
};
REGISTER(Sign)

}  // namespace

TEST(L2LocalizationService, GoesRoundItsLanguagesAndRemembersTheChoice) {
    GameWorld world;
    const std::string before = Translations::Current();
    const Ref<L2LocalizationService> service = Entity::New("Language")->Add<L2LocalizationService>();
    world.Initialize(*service);
    const Ref<Sign> sign = Entity::New("Sign")->Add<Sign>();
    Quarlo::Localization::LocalizationManager::Instance()->Register(Ref<Quarlo::Localization::ILocalizable>(sign));

    const std::vector<std::string> names = service->Languages();
    ASSERT_GE(names.size(), 2u);
    // Starts at the last language, so that the next step has to wrap round to the first.
    service->SetLanguageByLanguageIndex(int(names.size()) - 1);
    const std::string text = sign->text;
    EXPECT_FALSE(text.empty());
    service->SetNextLanguage();
    EXPECT_EQ(service->CurrentLanguage(), names[0]);
    EXPECT_NE(sign->text, text) << "put together again";
    // An index out of range is ignored and the language stays.
    service->SetLanguageByLanguageIndex(-1);
    EXPECT_EQ(service->CurrentLanguage(), names[0]);
    EXPECT_FALSE(service->TrySetLanguageByLanguageKey("english"));
    EXPECT_EQ(Translations::Current(), names[0]);

    service->SetCurrentLanguage("Volapuk");  // as an older game may have offered it
    // Started with a name it does not know, the service must settle on a language that has texts.
    world.Initialize(*service);
    EXPECT_FALSE(Translations::Get("UI/hours_short").empty()) << "pets without names, clocks without words";
    Translations::SetCurrent(before);
}

TEST(L2LocalizationService, SpeaksToThePlayerFromTheLoadingPanelOn) {
    Preferences::Open("");
    PlayWorld world;
    const std::string before = Translations::Current();
    // The saved key has to be there before the start, so the game is shut down, the key written,
    // and the game started anew.
    Application::Shutdown();
    Preferences::SetString("language_key", "Russian");
    ASSERT_TRUE(Application::Start("boot"));
    world.Frames(2);
    // Compared with the Russian entry itself, so the check does not lean on the current language.
    EXPECT_EQ(Interface::Find("LoadingCaption")->Get<Label>()->text,
              Translations::InEveryLanguage("loading/caption")["Russian"]);
    Translations::SetCurrent(before);
    Preferences::Open("");
}
