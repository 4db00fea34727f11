#include "engine/ui/WindowFile.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/script/ScriptedHands.h"
#include "engine/ui/CardList.h"
#include "engine/ui/Element.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/TranslatedText.h"
#include "engine/ui/TurnByDrag.h"
#include "game/Look/Card.h"
#include "game/Look/Theme.h"
#include "game/Look/Track.h"
#include "tests/engine/platform/TemporaryFolder.h"

using namespace engine;

namespace {

/// Windows from texts, in a content folder of the test's own.
class WindowsTest : public testing::Test {
protected:
    void SetUp() override {
        Theme::Get();  // read from the game's own content
        std::filesystem::create_directories(folder.File("ui/windows"));
        before = Content::Root();
        Content::SetRoot(folder.path);
    }
    void TearDown() override {
        Scenes::UnloadAll();
        Content::SetRoot(before);
    }
    void Open(const std::string& name, const std::string& text) {
        std::ofstream(folder.File("ui/windows/" + name + ".window")) << text;
        const int errors = Content::ErrorCount();
        const std::string screen = R"({"name": "Screen", "components": [{"type": "Canvas"}], "children": [)";
        Scenes::LoadText(R"({"entities": [)" + screen + R"({"template": "Window:)" + name + R"("}]}]})");
        EXPECT_EQ(Content::ErrorCount(), errors);
        for (int i = 0; i < 30; ++i) Frame::Run(Frame::LENGTH);
    }
    TemporaryFolder folder;
    std::string before;
};

}  // namespace

TEST_F(WindowsTest, EveryNamedThingIsFoundAndCanBeTouched) {
    Open("Small", R"({"kind": "small", "title": ["Hello", "caption"], "picture": ["bowl", "reward"],
                     "text": "Well done",
                     "switches": [["Music", "musicButton"]], "buttons": [["go", "Take", "", "btnTake"], ["plain", "Later", "", "btnLater"]]})");
    for (const char* name : {"musicButton", "btnTake", "btnLater", "Close"}) {
        std::string why;
        EXPECT_TRUE(ScriptedHands::Click(name, &why)) << why;
    }
    while (ScriptedHands::AreBusy()) Frame::Run(Frame::LENGTH);
    EXPECT_TRUE(ShowText(*Interface::Find("caption"), "Bye"));
    EXPECT_EQ(Interface::Find("Small/Window/caption")->Get<Label>()->text, "Bye");

    // As high as its content: a longer text makes room for itself.
    const Ref<Element> window = Interface::Find("Window")->Get<Element>();
    const float height = window->Size().y;
    ShowText(*Interface::Find("Text"), std::string("word word word word word word word word word word word word word"));
    Interface::Layout();
    EXPECT_GT(window->Size().y, height + 25);
    std::string why;
    EXPECT_TRUE(ScriptedHands::Click("btnTake", &why)) << why;
    while (ScriptedHands::AreBusy()) Frame::Run(Frame::LENGTH);
}

TEST_F(WindowsTest, ACardShowsWhatItsStateNeeds) {
    Open("Shop", R"({"kind": "grid", "title": "Shop",
        "cards": [{"name": "hat", "icon": "hat_bow", "title": "Bow", "state": "coin", "label": "100"}]})");
    const Ref<Card> card = Interface::Find("hat")->Get<Card>();
    EXPECT_TRUE(Interface::Find("hat/button"));
    EXPECT_FALSE(Interface::Find("hat/label"));

    card->state = CardState::Locked;
    card->label = "Day 5";
    Frame::Run(Frame::LENGTH);
    EXPECT_FALSE(Interface::Find("hat/button"));
    EXPECT_EQ(Interface::Find("hat/label")->Get<Label>()->text, "Day 5");
}

TEST_F(WindowsTest, AStageIsTurnedByDraggingItsPicture) {
    Open("Wardrobe", R"({"kind": "stage", "title": "Wardrobe", "cards": []})");
    const Ref<Entity> pet = Entity::New("Pet");
    Interface::Find("Preview")->Get<TurnByDrag>()->target = pet;
    ScriptedHands::Drag({300, 400}, {360, 400}, 0.2f);
    while (ScriptedHands::AreBusy()) Frame::Run(Frame::LENGTH);
    Frame::Run(Frame::LENGTH);
    EXPECT_NEAR(pet->Euler().y, -28, 3) << "what faces the camera goes along with the finger";
}

TEST_F(WindowsTest, ThePlayerStandsAtTheEndOfTheLine) {
    std::string marks;
    for (int i = 0; i < 20; ++i)
        marks += std::string(i ? "," : "") + R"({"name": "mark)" + std::to_string(i) +
                 R"(", "icon": "key", "title": "Key", "score": "1"})";
    const std::string road = R"({"kind": "track", "title": "Road", "you": [11, "you"], "pet": "face_milk", )";
    Open("Road", road + R"("score": ["14", "lblScore"], "marks": [)" + marks + "]}");
    const auto middleOf = [](const char* part) { return Interface::Find(part)->Get<Element>()->ScreenCenter().x; };
    EXPECT_NEAR(middleOf("you"), middleOf("mark10"), 1) << "the eleventh mark";
    Interface::Find("Track")->Get<Track>()->value = 3.5f;
    Frame::Run(Frame::LENGTH);
    EXPECT_NEAR(middleOf("you"), (middleOf("mark2") + middleOf("mark3")) / 2, 1);
}

TEST_F(WindowsTest, AButtonOfAnUnknownKindIsReported) {
    const int errors = Content::ErrorCount();
    Scenes::LoadText(R"({"entities": [{"name": "Pay",
        "components": [{"type": "Element"}, {"type": "Button", "kind": "Gold"}]}]})");
    EXPECT_EQ(Content::ErrorCount(), errors + 1);
}

TEST(Windows, AllOfTheGameCanBeBuilt) {
    for (const std::string& path : Content::Files(".window", "ui/windows")) {
        const int errors = Content::ErrorCount();
        EXPECT_TRUE(Templates::Load(WindowFile::TemplateName(path))) << path;
        EXPECT_EQ(Content::ErrorCount(), errors) << path;
    }
}

TEST_F(WindowsTest, AListReusesItsCardsAndSaysWhichWasTapped) {
    Open("Pets", R"({"kind": "grid", "title": "Pets",
                    "rows": [{"name": "home", "title": ["At home", "homeTitle"], "cell": [100, 120],
                    "cards": [{"name": "pet", "icon": "bowl", "title": ["", "petName"]}]}]})");
    const Ref<Entity> cards = Interface::Find("home/list/cards");
    const Ref<CardList> list = cards->Add<CardList>();
    const std::vector<std::string> names{"Milo", "Luna", "Ginger"};
    const auto write = [&](int place, Entity& card) {
        card.name = names[size_t(place)];
        ShowText(*card.FindChild("petName"), card.name);
    };
    list->Show(3, write);
    const Ref<Entity> second = list->At(1);
    list->Show(1, write);
    EXPECT_FALSE(second->Active());
    EXPECT_FALSE(list->At(1));
    list->Show(3, write);
    EXPECT_EQ(list->At(1), second);
    EXPECT_EQ(second->FindChild("petName")->Get<Label>()->text, "Luna");

    int tapped = -1;
    list->onTapped.Add({list.Get(), [&](int place) { tapped = place; }});
    Interface::Layout();
    std::string why;
    EXPECT_TRUE(ScriptedHands::Click("Ginger", &why)) << why;
    while (ScriptedHands::AreBusy()) Frame::Run(Frame::LENGTH);
    EXPECT_EQ(tapped, 2);
}

TEST_F(WindowsTest, WhatTheGameWroteOutlivesTheWindowsOwnText) {
    Open("Door", R"({"kind": "small", "title": "Locked", "text": ["Come back later", "hint"], "buttons": []})");
    const Ref<Entity> window = Interface::Find("Door");
    ShowText(*Interface::Find("Title"), "Still locked");
    window->SetActive(false);
    window->SetActive(true);
    EXPECT_EQ(Interface::Find("Title")->Get<Label>()->text, "Still locked");
    EXPECT_EQ(Interface::Find("hint")->Get<Label>()->text, "Come back later");
}
