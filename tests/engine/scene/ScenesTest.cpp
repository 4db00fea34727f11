#include <gtest/gtest.h>

#include <fstream>

#include "tests/PlayWorld.h"
#include "tests/engine/platform/TemporaryFolder.h"

namespace {

/// A content folder with the scenes Attic and Cellar, each with one thing of its own name.
struct TwoScenes {
    TemporaryFolder folder;
    std::string before = Content::Root();
    TwoScenes() {
        std::filesystem::create_directories(folder.File("scenes"));
        std::ofstream(folder.File("scenes/build.json")) << R"(["Attic", "Cellar"])";
        for (const std::string name : {"Attic", "Cellar"})
            std::ofstream(folder.File("scenes/" + name + ".scene"))
                << R"({"entities": [{"name": ")" << name << R"(", "components": [{"type": "TestLodger"}]}]})";
        Content::SetRoot(folder.path);
    }
    ~TwoScenes() { Content::SetRoot(before); }
};

std::string lodgers;

class TestLodger final : public Component {
public:
    void OnCreated() override { lodgers += Name() + " comes, "; }
    void OnStart() override { lodgers += Name() + " settles, "; }
    void OnDestroyed() override { lodgers += Name() + " goes, "; }
};
REGISTER(TestLodger)

}  // namespace

TEST(Scenes, ALoadThatIsHeldWaitsAndThenTakesTheOthersPlace) {
    PlayWorld world;
    const TwoScenes content;
    lodgers.clear();
    const Callback<Scene&> notice(nullptr, [](Scene& scene) { lodgers += scene.name + " is loaded, "; });
    Scenes::OnLoaded().Add(notice);

    Scenes::Load(0);
    world.Frames(3);
    const Ref<Entity> guest = Entity::New("Guest"), lasting = Entity::New("Lasting");
    guest->Add<TestLodger>();
    lasting->KeepOnLoad();
    Time::SetScale(0);
    const SceneLoadRef load = Scenes::Load("Cellar");
    load->AllowActivation(false);
    world.Frames(5);
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_FALSE(load->Done());
    load->AllowActivation(true);
    world.Frames(1);
    Scenes::OnLoaded().Remove(notice);

    EXPECT_TRUE(load->Succeeded());
    EXPECT_EQ(lodgers,
              "Attic comes, Attic is loaded, Attic settles, Guest comes, Guest settles, "
              "Attic goes, Guest goes, Cellar comes, Cellar is loaded, Cellar settles, ");
    EXPECT_TRUE(lasting && !guest && !Scenes::IsLoaded("Attic"));
}

TEST(Scenes, OneMoreIsLoadedBesideAndUnloadedAlone) {
    PlayWorld world;
    const TwoScenes content;
    Scenes::Load(0);
    Scenes::Load("Cellar", false);
    world.Frames(3);
    EXPECT_EQ(Scenes::Main()->name, "Attic");
    EXPECT_EQ(Entity::New("Box")->GetScene(), Scenes::Main());
    Scenes::Unload("Cellar");
    const SceneLoadRef unknown = Scenes::Load("Garret");
    world.Frames(3);
    EXPECT_TRUE(world.Find("Attic") && world.Find("Box") && !world.Find("Cellar"));
    EXPECT_TRUE(unknown->Done() && !unknown->Succeeded());
}

TEST(Scenes, TemplatesAreSilentAndOnlyTheirCopiesAreFound) {
    PlayWorld world;
    const TwoScenes content;
    std::filesystem::create_directories(content.folder.File("templates"));
    std::ofstream(content.folder.File("templates/Mouse.template"))
        << R"({"name": "Mouse", "components": [{"type": "TestLodger"}]})";
    std::ofstream(content.folder.File("templates/Shy.template"))
        << R"({"template": "Mouse", "name": "Shy", "active": false})";
    lodgers.clear();
    const Ref<Entity> mouse = Templates::Load("Mouse"), shy = Templates::Load("Shy");
    world.Frames(2);
    EXPECT_EQ(lodgers, "");
    EXPECT_FALSE(world.Find("Mouse") || Scenes::FindFirst<TestLodger>(true));
    const Ref<Entity> hidden = Clone(shy);
    EXPECT_EQ(lodgers, "") << "a copy of something inactive is inactive";
    Clone(mouse);
    EXPECT_EQ(lodgers, "Mouse comes, ");
    hidden->SetActive(true);
    world.Frames(1);
    EXPECT_EQ(lodgers, "Mouse comes, Shy comes, Mouse settles, Shy settles, ");
}

TEST(Scenes, AFaultInATemplateIsFoundInItsFile) {
    PlayWorld world;
    const TwoScenes content;
    std::filesystem::create_directories(content.folder.File("templates"));
    std::ofstream(content.folder.File("templates/Mouse.template"))
        << "{\n\"name\": \"Mouse\",\n\"components\": [{\"type\": \"TestLodgr\"}]}";
    Scenes::LoadText("{\"entities\": [{\"template\": \"Mouse\"},\n{\"template\": \"Mouse\",\n\n\"colour\": 1}]}",
                     "attic");
    EXPECT_TRUE(
        world.Logged("templates/Mouse.template:3: Mouse@TestLodgr: no class 'TestLodgr'; did you mean 'TestLodger'?"));
    EXPECT_TRUE(world.Logged("attic:4: Mouse: an entity has no 'colour'"));
}

TEST(Scenes, WhatIsFoundIsTheFirstOfThisMoment) {
    PlayWorld world;
    const auto found = [] {
        const Ref<TestLodger> first = Scenes::Find<TestLodger>();
        return first ? first->Name() : "nobody";
    };
    EXPECT_EQ(found(), "nobody");
    const Ref<Entity> cellar = Entity::New("Cellar"), attic = Entity::New("Attic");
    attic->Add<TestLodger>()->SetEnabled(false);  // so it gets no callback when its entity is switched off
    EXPECT_EQ(found(), "Attic");
    const Ref<TestLodger> below = cellar->Add<TestLodger>();
    EXPECT_EQ(found(), "Cellar");
    attic->SetSiblingIndex(0);
    EXPECT_EQ(found(), "Attic");
    attic->SetActive(false);
    EXPECT_EQ(found(), "Cellar");
    Destroy(below);
    world.Frames(1);
    EXPECT_EQ(found(), "nobody");
    attic->SetActive(true);
    EXPECT_EQ(found(), "Attic");
}
