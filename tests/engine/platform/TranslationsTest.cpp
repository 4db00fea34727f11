/*
 * Builds a small content folder with two languages, loads it through Translations and compares
 * texts and plural forms. The root of Content is shared by the whole program, so it is changed
 * only around the load, and the usual translations are loaded again at the end.
 */
#include "engine/platform/Translations.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/content/Content.h"
#include "tests/engine/platform/TemporaryFolder.h"

using namespace engine;

TEST(Translations, SpeakWithTheGrammarOfEachLanguage) {
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder.File("translations/English"));
    std::filesystem::create_directories(folder.File("translations/Russian"));
    std::ofstream(folder.File("translations/languages.txt")) << "# all\nEnglish = en\nRussian = ru\nGreek = el, off\n";
    std::ofstream(folder.File("translations/English/a.txt"))
        << "days = {0} day | {0} days\ntwo lines = a\\nb\nonly english = x\n";
    std::ofstream(folder.File("translations/Russian/a.txt"))
        << "days = {0} день | {0} дня | {0} дней\nno equals sign\n";

    const std::string gameContent = Content::Root();
    // The count runs on over the whole program, so only the difference tells something.
    const int errors = Content::ErrorCount();
    Content::SetRoot(folder.path);
    Translations::Load();
    Content::SetRoot(gameContent);
    EXPECT_EQ(Content::ErrorCount(), errors + 1) << "the line without a sign";
    EXPECT_FALSE(Translations::Languages().at(2).enabled);

    Translations::SetCurrent("English");
    EXPECT_EQ(Translations::ForCount("days", 1), "1 day");
    EXPECT_EQ(Translations::ForCount("days", 0), "0 days");
    EXPECT_EQ(Translations::Get("two lines"), "a\nb");

    Translations::SetCurrent("Russian");
    struct Row {
        int count;
        const char* text;
    };
    // The last digit chooses the form, but 11 to 14 take the third one: 21 ends in 1 and takes the
    // first, while 11 and 112 take the third.
    for (const Row& row :
         {Row{1, "1 день"}, {2, "2 дня"}, {5, "5 дней"}, {11, "11 дней"}, {21, "21 день"}, {112, "112 дней"}})
        EXPECT_EQ(Translations::ForCount("days", row.count), row.text);
    EXPECT_EQ(Translations::Get("only english"), "") << "callers decide what is shown instead";
    Translations::SetCurrent("English");
    Translations::Load();
}
