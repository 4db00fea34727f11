#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

namespace {

std::string calls;

struct IPurrs {
    virtual ~IPurrs() = default;
    virtual void Purr() = 0;
};

enum class Coat { Plain, Striped };
DESCRIBE_ENUM(Coat, Plain, Striped)

class TestCat : public Component, public IPurrs {
public:
    int age = 1;
    Coat coat = Coat::Plain;
    std::vector<Ref<TestCat>> friends;
    Ref<IPurrs> purring;
    Ref<Entity> bed;
    FIELDS(age, coat, friends, purring, bed)
    void Purr() override { calls += Name() + ":purr "; }
    void OnCreated() override { calls += Name() + ":created "; }
    void OnEnabled() override { calls += Name() + ":enabled "; }
    void OnStart() override { calls += Name() + ":start "; }
    void OnDisabled() override { calls += Name() + ":disabled "; }
    void OnDestroyed() override { calls += Name() + ":destroyed "; }
    Routine Count() {
        for (;;) {
            calls += "tick ";
            co_await NextFrame();
        }
    }
};
REGISTER(TestCat)

class TestKitten final : public TestCat {
public:
    bool naughty = false;
    FIELDS(naughty)
    void OnFrame() override { throw std::runtime_error("fell over"); }
};
REGISTER(TestKitten, TestCat)

/// Leaves its scene as soon as it is created.
class TestTraveller final : public Component {
public:
    void OnCreated() override { GetEntity().KeepOnLoad(); }
};
REGISTER(TestTraveller)

class TestButton final : public Component {
public:
    SceneEvent<int> pressed;
    int count = 0;
    void Count(int by) { count += by; }
    FIELDS(pressed)
    METHODS(Count)
};
REGISTER(TestButton)

struct Saved {
    int hearts = 3;
    Coat coat = Coat::Striped;
    std::vector<std::string> names{"Milo"};
    FIELDS(hearts, coat, names)
};

const char* const FAMILY = R"({"entities": [
  {"name": "Mia", "position": [1, 0, 0], "components": [{"type": "TestCat", "age": 5, "coat": "Striped", "friends": ["Mia/Tom", "."], "purring": "Tom", "bed": "Bed"}],
   "children": [{"name": "Tom", "position": [0, 0, 2], "components": [{"type": "TestKitten", "naughty": true, "age": 2}]}]},
  {"name": "Bed", "active": false, "components": [{"type": "TestCat"}]}]})";

}  // namespace

TEST(Scene, CreatesWhatStandsBehindSomethingThatLeavesIt) {
    calls.clear();
    PlayWorld world(R"({"entities": [{"name": "Traveller", "components": [{"type": "TestTraveller"}]},
                                      {"name": "Mia", "components": [{"type": "TestCat"}]}]})");
    world.Frames(1);
    EXPECT_EQ(calls, "Mia:created Mia:enabled Mia:start ");
}

TEST(Scene, CallbacksComeInHierarchyOrderStartsWithTheFirstFrame) {
    calls.clear();
    PlayWorld world(FAMILY);
    EXPECT_EQ(calls, "Mia:created Mia:enabled Tom:created Tom:enabled ");
    world.Frames(1);
    EXPECT_TRUE(calls.ends_with("Mia:start Tom:start "));
    EXPECT_TRUE(world.Logged("fell over")) << "a fault is logged, the others go on";

    const Ref<TestCat> bed = Scenes::FindEntity("Bed")->Get<TestCat>();
    EXPECT_EQ(bed->age, 1) << "reachable before its first activation";
    calls.clear();
    Scenes::FindEntity("Bed")->SetActive(true);
    EXPECT_EQ(calls, "Bed:created Bed:enabled ");
}

TEST(Scene, ReadsFieldsInheritedOnesAndReferencesThroughInterfaces) {
    PlayWorld world(FAMILY);
    const Ref<TestCat> mia = world.Find<TestCat>("Mia");
    const Ref<TestKitten> tom = world.Find<TestKitten>("Tom");
    EXPECT_EQ(mia->coat, Coat::Striped);
    EXPECT_TRUE(tom->naughty);
    EXPECT_EQ(tom->age, 2);
    ASSERT_EQ(mia->friends.size(), 2u);
    EXPECT_TRUE(mia->friends[0] == tom && mia->friends[1] == mia);
    calls.clear();
    mia->purring->Purr();
    EXPECT_EQ(calls, "Tom:purr ");
    EXPECT_TRUE(tom->GetInParents<IPurrs>() == Ref<IPurrs>(tom));
    EXPECT_NEAR(glm::distance(tom->GetEntity().Position(), Vec3(1, 0, 2)), 0, 1e-5);
}

TEST(Scene, DestroyingAThingAndThenItsParentEndsItOnce) {
    PlayWorld world;
    const Ref<Entity> player = Entity::New("Player"), pet = Entity::New("Pet", player);
    Destroy(pet);
    Destroy(player);
    world.Frames(1);
    EXPECT_FALSE(player);
    EXPECT_FALSE(pet);
}

TEST(Scene, DestructionTakesEffectAtTheEndOfTheFrame) {
    PlayWorld world(FAMILY);
    const Ref<TestCat> mia = world.Find<TestCat>("Mia");
    const Ref<IPurrs> tom = mia->purring;
    calls.clear();
    Destroy(mia->EntityRef());
    EXPECT_TRUE(mia && tom);
    world.Frames(1);
    EXPECT_FALSE(mia || tom);
    EXPECT_TRUE(calls.ends_with("Mia:disabled Tom:disabled Tom:destroyed Mia:destroyed ")) << calls;
    EXPECT_FALSE(world.Find("Tom"));
}

TEST(Scene, ACopyRefersToItselfInside) {
    PlayWorld world(FAMILY);
    const Ref<TestCat> mia = world.Find<TestCat>("Mia");
    mia->age = 9;
    const Ref<TestCat> copy = CloneOf(mia);
    EXPECT_EQ(copy->age, 9);
    EXPECT_TRUE(copy->friends[1] == copy);
    EXPECT_TRUE(copy->friends[0]->GetEntity().IsBelow(copy->GetEntity()));
    EXPECT_TRUE(copy->bed == mia->bed) << "what lies outside stays";
}

TEST(Scene, ARoutineEndsWithItsEntitysActivity) {
    PlayWorld world(FAMILY);
    const Ref<TestCat> mia = world.Find<TestCat>("Mia");
    const RoutineHandle handle = mia->StartRoutine(mia->Count());
    mia->SetEnabled(false);
    EXPECT_TRUE(handle.Running()) << "switching off only the component does not end it";
    mia->GetEntity().SetActive(false);
    EXPECT_FALSE(handle.Running());
    calls.clear();
    world.Frames(2);
    EXPECT_EQ(calls.find("tick"), std::string::npos);
}

TEST(Scene, MovesAreKeptWhenTheParentChanges) {
    PlayWorld world(FAMILY);
    const Ref<Entity> tom = world.Find("Tom"), bed = world.Find("Bed");
    bed->SetPlace({3, 1, 0}, FromEuler({0, 90, 0}));
    bed->SetLocalScale(Vec3(0));
    const Vec3 before = tom->Position();
    tom->SetParent(bed);
    EXPECT_FALSE(tom->Active()) << "below something inactive";
    tom->SetParent(nullptr);
    EXPECT_TRUE(tom->Active());
    EXPECT_FALSE(glm::any(glm::isnan(tom->Position())));
    bed->SetLocalScale(Vec3(2));
    tom->SetPosition(before);
    tom->SetParent(bed);
    EXPECT_NEAR(glm::distance(tom->Position(), before), 0, 1e-4);
}

TEST(Scene, WrongContentIsNamedWithLineAndNearestName) {
    PlayWorld world;
    struct Row {
        const char* text;
        const char* message;
    };
    const Row rows[] = {
        {R"({"entities": [{"name": "A",
            "components": [{"type": "TestCatt"}]}]})",
         ":2: A@TestCatt: no class 'TestCatt'; did you mean 'TestCat'?"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "agee": 3}]}]})",
         "no field 'agee'; did you mean 'age'?"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "age": "old"}]}]})",
         "expected whole number, found text"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "bed": "B"}]}]})", "nothing is called 'B'"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "coat": "Blue"}]}]})",
         "known: Plain, Striped"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "purring": "C"}]}, {"name": "C"}]})",
         "'C' is no"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestCat", "bed": "Hall/Beds"}]}, {"name": "Bed"}]})",
         "did you mean 'Bed'?"},
        {R"({"entities": [{"name": "A", "layer": "Playr"}]})", "A: no layer 'Playr'; did you mean 'Player'?"},
        {R"({"entities": [{"name": "A", "active": "no"}]})", "A: expected true or false, found text"},
        {R"({"entities": [{"name": "A", "components": {"type": "TestCat"}}]})", "A: expected list, found record"},
        {R"({"entities": [{"name": "A", "template": "pets/Cta"}]})", "no template 'pets/Cta'; did you mean 'pets/"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestButton", "pressed": [{"target": "A", "method": "Cuont"}]}]}]})",
         "'A' has no method 'Cuont'; did you mean 'Count'?"},
        {R"({"entities": [{"name": "A", "components": [{"type": "TestButton", "pressed": [{"target": "A", "method": "Count", "argument": "3"}]}]}]})",
         "'Count' cannot be called with that argument"},
    };
    for (const Row& row : rows) {
        world.log.clear();
        Scenes::LoadText(row.text);
        EXPECT_TRUE(world.Logged(row.message))
            << row.message << "\nlast: " << (world.log.empty() ? "" : world.log.back());
    }
}

TEST(SceneEvent, AuthoredCallsComeFirstAndCanBeSwitchedOff) {
    PlayWorld world(R"({"entities": [
      {"name": "Button", "components": [{"type": "TestButton", "pressed": [
         {"target": "Lamp", "method": "SetActive", "argument": false}, {"target": "Lamp", "method": "Count"}]}]},
      {"name": "Lamp", "components": [{"type": "TestButton"}]}]})");
    const Ref<TestButton> button = world.Find<TestButton>("Button"), lamp = world.Find<TestButton>("Lamp");
    button->pressed.Add(Callback<int>(button.Get(), &TestButton::Count));
    button->pressed(4);
    EXPECT_FALSE(lamp->GetEntity().ActiveSelf());
    EXPECT_EQ(lamp->count, 4) << "without an argument it gets the raised value";
    EXPECT_EQ(button->count, 4);
    button->pressed.Clear();
    button->pressed.authored[0].enabled = false;
    lamp->GetEntity().SetActive(true);
    button->pressed(1);
    EXPECT_TRUE(lamp->GetEntity().ActiveSelf());
    EXPECT_EQ(lamp->count + button->count, 9);
}

TEST(Records, AreJsonInOrderWithNumbersForNames) {
    Saved saved;
    EXPECT_EQ(ToJson(saved), R"({"hearts":3,"coat":1,"names":["Milo"]})");
    ASSERT_TRUE(FromJson(R"({"hearts": 8, "unknown": 1, "names": ["A", "B"]})", saved));
    EXPECT_EQ(saved.hearts, 8);
    EXPECT_EQ(saved.names.size(), 2u);
    EXPECT_FALSE(FromJson("{broken", saved));
}
