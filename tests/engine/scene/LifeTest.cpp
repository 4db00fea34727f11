#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

namespace {

std::string lifeOf;  // what was called, in order

/// Records its callbacks, and runs the test's action in one of them.
class TestMayfly final : public Component {
public:
    std::string when, what;
    FIELDS(when, what)
    void OnCreated() override { Happens("created"); }
    void OnEnabled() override { Happens("enabled"); }
    void OnStart() override { Happens("start"); }
    void OnFrame() override { Happens("frame"); }
    void OnStep() override { Happens("step"); }
    void OnLateFrame() override { Happens("late"); }
    void OnDisabled() override { Happens("disabled"); }
    void OnDestroyed() override { Happens("destroyed"); }
    void OnQuit() override { Happens(Application::Quitting() ? "quit" : "?"); }

private:
    void Happens(const std::string& event) {
        lifeOf += event + " ";
        if (event != when) return;
        if (what == "sleeps") GetEntity().SetActive(false);
        if (what == "dies") engine::Destroy(EntityRef());
        if (what == "leaves an egg") Entity::New("Egg", EntityRef())->Add<TestMayfly>();
        if (what == "makes another") Entity::New("Another")->Add<TestMayfly>();
        if (what == "moves out") GetEntity().SetParent(nullptr);
        if (what == "counts") StartRoutine(Count());
    }
    Routine Count() {
        for (int i = 1;; ++i) {
            lifeOf += std::to_string(i) + " ";
            AWAIT(NextFrame());
        }
    }
};
REGISTER(TestMayfly)

}  // namespace

TEST(Life, AThingMayEndOrSleepInAnyOfItsCallbacks) {
    struct Row {
        const char* when;
        const char* what;
        const char* life;
    };
    const Row rows[] = {
        {"never", "", "created enabled start step frame late "},
        {"created", "sleeps", "created "},
        {"enabled", "sleeps", "created enabled disabled "},
        {"start", "sleeps", "created enabled start disabled "},
        {"frame", "sleeps", "created enabled start step frame disabled "},
        {"created", "dies", "created enabled start step frame late disabled destroyed "},
        {"late", "dies", "created enabled start step frame late disabled destroyed "},
        {"start", "counts", "created enabled start 1 step frame late "},
        {"frame", "counts", "created enabled start step frame 1 late "},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(std::string(row.what) + " when " + row.when);
        PlayWorld world;
        lifeOf.clear();
        const Ref<Entity> fly = Entity::New("Fly");
        fly->SetActive(false);
        const Ref<TestMayfly> life = fly->Add<TestMayfly>();
        EXPECT_EQ(lifeOf, "");
        life->when = row.when, life->what = row.what;
        fly->SetActive(true);
        Frame::Run(0.02f);
        EXPECT_EQ(lifeOf, row.life);
    }
}

TEST(Life, WhatADyingThingLeavesOnItselfGoesWithIt) {
    PlayWorld world;
    const Ref<Entity> fly = Entity::New("Fly");
    const Ref<TestMayfly> life = fly->Add<TestMayfly>();
    life->when = "destroyed", life->what = "leaves an egg";
    Destroy(life);
    Destroy(fly);
    world.Frames(1);
    EXPECT_FALSE(fly || life || world.Find("Egg"));
}

TEST(Life, ADyingThingThatMovesOutDiesAllTheSame) {
    PlayWorld world;
    const Ref<Entity> fly = Entity::New("Fly", Entity::New("Web"));
    const Ref<TestMayfly> life = fly->Add<TestMayfly>();
    life->when = "disabled", life->what = "moves out";
    world.Frames(1);
    lifeOf.clear();
    Destroy(fly);
    world.Frames(2);
    EXPECT_TRUE(lifeOf.ends_with("frame late disabled destroyed ")) << lifeOf;  // not every frame has a physics step
    EXPECT_FALSE(fly || life);
}

TEST(Life, QuittingSwitchesEverythingOffBeforeAnythingEnds) {
    PlayWorld world;
    for (const char* name : {"One", "Two"}) {
        const Ref<TestMayfly> life = Entity::New(name)->Add<TestMayfly>();
        life->when = "destroyed", life->what = "makes another";
    }
    Scenes::FindEntity("Two")->KeepOnLoad();
    lifeOf.clear();
    const Callback<> notice(nullptr, [] { lifeOf += "notice "; });
    Application::OnQuitting().Add(notice);
    Application::Shutdown();
    Application::OnQuitting().Remove(notice);
    EXPECT_TRUE(lifeOf.starts_with("notice quit quit disabled disabled destroyed created ")) << lifeOf;
    EXPECT_FALSE(world.Find("One") || world.Find("Two") || world.Find("Another"));
}
