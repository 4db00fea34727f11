/*
 * Plays short scripts in a small world with two lamps and checks whether they succeed, fail with a
 * fitting message or are refused while being read. Play is the usual path: it loads the scene,
 * starts the script, lets frames pass and turns the outcome into one string, empty on success. A
 * lamp gains a watt in each frame, so its watts serve as a clock: 40 plus the frames waited. Text
 * with unclosed blocks throws from OfText, before a frame has passed.
 */
#include "engine/script/ScriptRun.h"

#include <gtest/gtest.h>

#include "tests/PlayWorld.h"

namespace {

// The nested lamp sets no watts and keeps the default of 60, which tells the two apart.
const char* LAMP_SCENE = R"({"entities": [
    {"name": "Lamp", "position": [1, 2, 3], "components": [{"type": "ScriptedLamp", "watts": 40}]},
    {"name": "Shelf", "children": [{"name": "Lamp 2", "components": [{"type": "ScriptedLamp"}]}]}]})";

struct ScriptedLamp : Component {
    int watts = 60;
    FIELDS(watts)
    void Dim(float share) { watts = int(float(watts) * share); }
    METHODS(Dim)
    void OnFrame() override { ++watts; }
};
REGISTER(ScriptedLamp)

std::string Play(const std::string& text, int frames = 100) {
    PlayWorld world(LAMP_SCENE);
    const auto run = ScriptRun::OfText(text);
    // The limit turns a script that hangs into the result "not over".
    for (int i = 0; i < frames && !run->IsOver(); ++i) world.Frames(1);
    return run->HasFailed() ? run->Failure() : run->IsOver() ? "" : "not over";
}

/// Each script fails, and says why.
void ExpectReasons(std::initializer_list<std::pair<const char*, const char*>> rows) {
    for (const auto& [script, reason] : rows) {
        const std::string failure = Play(script);
        EXPECT_NE(failure.find(reason), std::string::npos) << script << ": " << failure;
    }
}

}  // namespace

TEST(ScriptRun, ConditionsReadTheWorld) {
    // Each condition gets a fresh world and is read before the lamp counts its first frame, so 40
    // is exact.
    const char* holding[] = {
        "Lamp.watts == 40",
        "Lamp/ScriptedLamp.watts < 41",
        "ScriptedLamp.watts == 40",
        "\"Shelf/Lamp 2.watts\" == 60",
        "Lamp.position.y == 2",
        "count ScriptedLamp == 2",
        "not exists Table",
        "exists Shelf and not exists Table",
        "exists Table or Lamp.watts >= 40",
        "Lamp.name contains am",
        "distance Lamp Lamp == 0",
        "not saved Tickets",
    };
    for (const char* condition : holding) EXPECT_EQ(Play("expect " + std::string(condition)), "");
}

TEST(ScriptRun, FailureSaysLineExpectationAndFinding) {
    EXPECT_EQ(Play("frames 2\n\nexpect Lamp.watts == 40  # two frames later"),
              "script:3: expect Lamp.watts == 40  # two frames later\n    Lamp.watts is 42");
    EXPECT_NE(Play("jump").find("there is no such command; known: "), std::string::npos);
    for (const char* line : {"expect Lamp.colour", "if Lamp.colour\nend", "print Lamp.colour"})
        EXPECT_NE(Play(line).find("'Lamp' has no field 'colour'"), std::string::npos) << line;
    EXPECT_NE(Play("until Lamp.watts > 1000 0.5").find(" when the time was over"), std::string::npos);
}

TEST(ScriptRun, MisspeltWordsFailInPlaceOfMeaningNothing) {
    ExpectReasons({
        {"press Actt", "no button is called 'Actt'; did you mean 'Act'?"},
        {"expect not Lampp", "nothing is called 'Lampp'; did you mean 'Lamp'?"},
        {"until fautls == 0 1", "nothing is called 'fautls'; did you mean 'faults'?"},
        {"expect faults = 0", "to compare it =="},
    });
}

TEST(ScriptRun, BlocksRepeatAndChoose) {
    // Three rounds of 2 + 2 * 1 frames make 12, so 40 becomes 52.
    EXPECT_EQ(Play("repeat 3\n frames 2\n repeat 2\n frames 1\n end\nend\nexpect Lamp.watts == 52"), "");
    // The unknown command does no harm in a block that is skipped.
    EXPECT_EQ(Play("if exists Table\n jump\nend\nif exists Lamp\n frames 5\nend\nexpect Lamp.watts == 45"), "");
    // Either choice waits 3 frames; running both would give 46.
    EXPECT_EQ(Play("pick\n frames 3\n frames 3\nend\nexpect Lamp.watts == 43"), "");
    EXPECT_EQ(Play("let lit Lamp.watts\nframes 2\nexpect Lamp.watts > $lit"), "");
    EXPECT_EQ(Play("let one word Lamp\nexpect $one.watts == 40"), "");
    // A failed try lets the script go on, yet the second one still waits out its time.
    EXPECT_EQ(Play("try expect exists Table\ntry until exists Table 0.1\nexpect Lamp.watts > 45"), "");
    EXPECT_THROW(ScriptRun::OfText("repeat 2\nframes 1"), std::runtime_error);
}

TEST(ScriptRun, CallsWhatAButtonCouldCall) {
    EXPECT_EQ(
        Play("call Lamp Dim 0.5\nexpect Lamp.watts == 20\ncall Lamp SetActive false\nexpect Lamp.active == false"), "");
    EXPECT_NE(Play("call Lamp Explode").find("'Lamp' has no method 'Explode'"), std::string::npos);
}

TEST(ScriptRun, LogIsReadSinceTheLastCheck) {
    // Checks in a row see the same lines; after "say three" the older "one" no longer counts.
    EXPECT_EQ(Play("say one\nsay two\nexpect log two\nexpect log one\nsay three\nexpect not log one\nexpect log three"),
              "");
    EXPECT_NE(Play("trace on\nexpect log one"), "") << "the traced line found itself";
}

TEST(ScriptRun, WhatWouldNeverEndIsRefused) {
    ExpectReasons({
        {"wait nan", "is no number"},
        {"frames 1e30", "more than any game needs"},
        {"drag 1e30 0 5 5 -1", "more than any game needs"},
        {"date +1e30", "more than any game needs"},
        {"repeat 9000000\nlet x word y\nend", "without a wait"},
    });

    std::string nested;
    for (int i = 0; i < 100000; ++i) nested += "repeat 2\n";
    EXPECT_THROW(ScriptRun::OfText(nested), std::runtime_error);
}
