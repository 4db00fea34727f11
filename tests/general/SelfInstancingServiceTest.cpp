/*
 * Covers services that create themselves, settings that fall back to default values, and a holder
 * that keeps its record in the preferences. The small classes at the top differ in how they start,
 * whether they are made automatically and whether they ask for a template. Counters and the
 * failure switch are static, and the preferences are shared, so the tests set them back
 * themselves.
 */
#include "general/SelfInstancingService.h"

#include <gtest/gtest.h>

#include "general/DataSaveHolder.h"
#include "general/GUILogs.h"
#include "tests/PlayWorld.h"

using namespace Module::General;

namespace {

class PaperWeather final : public ServiceSingleton<PaperWeather> {
public:
    void Initialize() override {
        ServiceSingleton::Initialize();
        // Thrown after the base class has run but before the counter, so a failed start is not
        // counted.
        if (fails) throw std::runtime_error("no wind");
        ++initialized;
    }
    void OnLaunch() override { ++launched; }
    // Static because the service makes the instance itself. The values therefore carry over
    // between tests, and whoever compares them must set them to 0 first.
    static inline int initialized = 0, launched = 0;
    static inline bool fails = false;
};

/// A service that is only created by scenes, not automatically.
class PaperPanel final : public SelfInstancingService {
public:
    bool ShouldCreateSelfInstanceAutomatically() const override { return false; }
    void Initialize() override { wasInitialized = true; }
    bool wasInitialized = false;
};

/// Settings for which there is no asset.
class PaperSettings final : public ScriptableSingleton<PaperSettings> {
public:
    int clouds = 3;
};

/// Is not kept when scenes are loaded, because it is no singleton.
class PaperClock final : public SelfInstancingService {};

}  // namespace

namespace lamps {
class PaperLamp final : public SelfInstancingService {
public:
    bool ShouldBeCreatedFromTemplate() const override { return true; }
};
}  // namespace lamps

REGISTER(PaperSettings)
REGISTER(PaperClock, Module::General::SelfInstancingService)
REGISTER(lamps::PaperLamp, Module::General::SelfInstancingService)
REGISTER(PaperWeather, Module::General::SelfInstancingService)
REGISTER(PaperPanel, Module::General::SelfInstancingService)

TEST(SelfInstancingService, MakesOneOfEachKindAndLaunchesItAFrameLater) {
    PlayWorld world;
    PaperWeather::initialized = PaperWeather::launched = 0;
    SelfInstancingService::CreateInstances();
    EXPECT_EQ(PaperWeather::initialized, 1);
    EXPECT_EQ(PaperWeather::launched, 0);
    EXPECT_TRUE(PaperWeather::Instance()->IsEmptyObject());
    // Launching needs later frames: the counter is still 0 right after the creation and 1 after
    // these two.
    world.Frames(2);
    EXPECT_EQ(PaperWeather::launched, 1);
    EXPECT_FALSE(world.Find<PaperPanel>()) << "nobody asked for it";
    EXPECT_FALSE(world.Find<GUILogs>());
    const Ref<Entity> second = Entity::New("Second");
    // A second instance gives way to the first. Its whole entity is gone a frame after
    // `Initialize`, which turns the reference false.
    second->Add<PaperWeather>()->Initialize();
    world.Frames(1);
    EXPECT_FALSE(second);
    EXPECT_TRUE(PaperWeather::Instance());
}

TEST(ScriptableSingleton, HasDefaultValuesWithoutAnAssetAndSaysSoToItsDevelopers) {
    PlayWorld world;
    CustomDebug::Enable = true;
    // Changes the default object itself. Reading 4 again below shows that a later call does not
    // make a new one with 3 clouds.
    PaperSettings::Instance()->clouds = 4;
    CustomDebug::Enable = false;
    EXPECT_TRUE(world.Logged("No instance of PaperSettings found, using default values"));
    EXPECT_EQ(PaperSettings::Instance()->clouds, 4) << "the same one for the whole run";
}

TEST(SelfInstancingService, WhatItMadeOutlivesTheScene) {
    PlayWorld world;
    SelfInstancingService::CreateInstances();
    // Taken before the load, so it can only stay true if this very object survives, not if another
    // of its kind is made.
    const Ref<PaperClock> clock = world.Find<PaperClock>();
    ASSERT_TRUE(clock);
    const SceneLoadRef load = Scenes::Load("try/services.scene");
    ASSERT_TRUE(world.RunUntil(5, [&] { return load->Done(); }));
    EXPECT_TRUE(load->Succeeded());
    EXPECT_TRUE(clock);
}

TEST(SelfInstancingService, CopiesATemplateWhereThereIsOne) {
    PlayWorld world(R"({"entities": [{"name": "Original", "active": false, "components": [{"type": "PaperLamp"}],
        "children": [{"name": "Bulb"}]}]})");
    // No template is set yet, so the result is an empty object. It is destroyed before the second
    // half, so that it does not enter the count there.
    const Ref<lamps::PaperLamp> bare = SelfInstancingService::CreateSelfInstance<lamps::PaperLamp>();
    EXPECT_TRUE(bare->IsEmptyObject());
    Destroy(bare->EntityRef());
    world.Frames(1);

    // The key is the type name with a dot in place of `::`.
    SelfInstancingTemplates::Instance()->Set("lamps.PaperLamp", world.Find("Original"));
    const Ref<lamps::PaperLamp> copy = SelfInstancingService::CreateSelfInstance<lamps::PaperLamp>();
    world.Frames(1);
    ASSERT_TRUE(copy);
    EXPECT_FALSE(copy->IsEmptyObject());
    // The two are the inactive original and its copy.
    EXPECT_EQ(Scenes::FindAll<lamps::PaperLamp>(true).size(), 2u) << "the bare one is gone";
    SelfInstancingTemplates::Instance()->Remove("lamps.PaperLamp");
}

TEST(SelfInstancingService, TakesWhatTheSceneHoldsAndShowsWhatFailed) {
    PlayWorld world(R"({"entities": [{"name": "Panel", "components": [{"type": "PaperPanel"}]}]})");
    PaperWeather::fails = true;
    SelfInstancingService::CreateInstances();
    // Switched back at once, because the static flag would make this service fail in later tests
    // as well.
    PaperWeather::fails = false;
    world.Frames(1);
    // The panel declines automatic creation, but one that the scene already holds is initialized
    // all the same.
    EXPECT_TRUE(world.Find<PaperPanel>("Panel")->wasInitialized);
    const Ref<GUILogs> window = world.Find<GUILogs>();
    ASSERT_TRUE(window);
    EXPECT_NE(window->label->text.find("no wind"), std::string::npos);
    window->Close();
    world.Frames(1);
    EXPECT_FALSE(window);
}

namespace {
struct CollarData {
    static constexpr const char* TYPE = "Collar+Data, Tests";
    int bells = 1;
    FIELDS(bells)
};
struct CatData {
    static constexpr const char* TYPE = "Cat+Data, Tests";
    std::string name = "Milo";
    std::vector<int> lives;
    CollarData collar;
    FIELDS(name, lives, collar)
};
// Has the same fields as `CatData`, so only the type name can tell the two records apart.
struct DogData : CatData {
    static constexpr const char* TYPE = "Dog+Data, Tests";
};
class CatHolder final : public DataSaveHolder<CatData> {
public:
    CatHolder() : DataSaveHolder("TestKey") {}
    const CatData& Data() const { return data; }
    void SetName(const std::string& name) { data.name = name, SaveData(); }
};
}  // namespace

TEST(DataSaveHolder, KeepsItsRecordAndRefusesAnother) {
    Preferences::Delete("TestKey");
    CatHolder().SetName("Nala");
    // This holder is a new object, so the name can only have come from the preferences.
    EXPECT_EQ(CatHolder().Data().name, "Nala");
    const std::string stored = Preferences::GetString("TestKey");
    EXPECT_TRUE(stored.starts_with(R"({"$type")")) << stored;
    EXPECT_THROW(CustomPrefs::GetObjectValue<DogData>("TestKey"), std::runtime_error);
    // A refused read must leave the stored text as it was, or the cat's record would be lost.
    EXPECT_EQ(Preferences::GetString("TestKey"), stored);
    // Changes only the type name of the nested collar. The outer one still fits, so the refusal
    // must come from the inner record.
    Preferences::SetString("TestKey", Replace(stored, "Collar+Data", "Bomb+Data"));
    EXPECT_THROW(CatHolder(), std::runtime_error) << "the records in it say what they are, too";
    Preferences::SetString("TestKey", "{damaged");
    EXPECT_THROW(CatHolder(), std::runtime_error);
    Preferences::Delete("TestKey");
}
