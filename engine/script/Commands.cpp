// The general commands: for time, for input, for checks and for output.

#include <fstream>
#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/core/Lists.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/platform/DeviceInfo.h"
#include "engine/platform/Outside.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/ServiceCommands.h"
#include "engine/scene/Frame.h"
#include "engine/scene/FrameTimes.h"
#include "engine/scene/SceneEvent.h"
#include "engine/scene/Scenes.h"
#include "engine/script/SceneDump.h"
#include "engine/script/ScriptWords.h"
#include "engine/script/ScriptedHands.h"
#include "engine/ui/Button.h"
#include "engine/ui/DrawStage.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace engine {

namespace {

using Words = std::vector<std::string>;

float NumberWord(const std::string& word) { return float(ScriptNumber(word)); }
// Does not check the bounds, so both words must be there. In `drag X1 Y1 X2 Y2 SECONDS`, where
// words[0] is the command itself, first = 3 takes X2 and Y2.
Vec2 PairAt(const Words& words, size_t first) { return {NumberWord(words[first]), NumberWord(words[first + 1])}; }
Words WordsFrom(const Words& words, size_t first) { return {words.begin() + long(first), words.end()}; }

/// Checks the name of a button, because a press of a misspelt one would do nothing.
const std::string& ButtonWord(const std::string& name) {
    // Collected at the first use and then kept. AddOnce() is needed because one button may be
    // bound on several devices. If the file cannot be read, the list is empty and every name is
    // refused.
    static const std::vector<std::string> known = [] {
        std::vector<std::string> names;
        Node controls;
        if (Content::Read("input/controls.json", controls))
            for (const char* device : {"keys", "mouse", "pad"})
                for (const auto& [key, buttons] : controls[device].Entries())
                    for (const Node& button : buttons.Items()) AddOnce(names, button.AsString());
        return names;
    }();
    if (!Contains(known, name))
        throw std::runtime_error("no button is called '" + name + "'" + DidYouMean(name, known));
    // This is the argument itself, so the reference lasts no longer than the caller's string.
    return name;
}

// Asks for a frame before it looks at the hands, so the script does not go on at once even if they
// are not busy.
void WaitForHands(ScriptRun& run) {
    run.WaitFrames(1);
    run.WaitUntil([] { return !ScriptedHands::AreBusy(); });
}

/// Converts a word to the argument of a method: a number, a boolean or a text.
MethodArg ArgumentWord(const std::string& word) {
    if (word == "true" || word == "false") return word == "true";
    // The default stands for "not a number", and such a word is passed on as text. "3" and "3.0"
    // both become the integer 3 and "2.5" a float, while "True" stays text because the booleans
    // are matched exactly.
    const double value = ParseNumber(word, -1e30);
    if (value == -1e30) return word;
    return value == double(int(value)) ? MethodArg(int(value)) : MethodArg(float(value));
}

// ---- time ----

SCRIPT_COMMAND("wait SECONDS", [](ScriptRun& run, const Words& words) { run.Wait(NumberWord(words[1])); })
SCRIPT_COMMAND("frames N", [](ScriptRun& run, const Words& words) { run.WaitFrames(int(NumberWord(words[1]))); })
SCRIPT_COMMAND("date +HOURS",
               [](ScriptRun&, const Words& words) { Calendar::Shift(TimeSpan::Hours(NumberWord(words[1]))); })
SCRIPT_COMMAND("background SECONDS", [](ScriptRun&, const Words& words) {
    const double seconds = NumberWord(words[1]);
    Application::SetFocused(false);
    Application::SetPaused(true);
    Time::PassInBackground(seconds);
    // Not simply false: if the platform is really covered at this moment, the application has to
    // stay paused.
    Application::SetPaused(Platform::IsCovered());
    Application::SetFocused(true);
})
SCRIPT_READING("time", [](const Words&) { return Node(Time::Now()); })

// ---- hands ----

SCRIPT_COMMAND("stick NAME X Y",
               [](ScriptRun&, const Words& words) { ScriptedHands::Stick(words[1], PairAt(words, 2)); })
SCRIPT_COMMAND("hold BUTTON", [](ScriptRun&, const Words& words) { ScriptedHands::Hold(ButtonWord(words[1])); })
SCRIPT_COMMAND("release BUTTON", [](ScriptRun&, const Words& words) { ScriptedHands::Release(ButtonWord(words[1])); })
SCRIPT_COMMAND("press BUTTON", [](ScriptRun& run, const Words& words) {
    // Unlike `hold` and `release`, this keeps the script waiting until the hands are done.
    ScriptedHands::Press(ButtonWord(words[1]));
    WaitForHands(run);
})
SCRIPT_COMMAND("tap X Y", [](ScriptRun& run, const Words& words) {
    ScriptedHands::Tap(PairAt(words, 1));
    WaitForHands(run);
})
SCRIPT_COMMAND("drag X1 Y1 X2 Y2 SECONDS", [](ScriptRun& run, const Words& words) {
    ScriptedHands::Drag(PairAt(words, 1), PairAt(words, 3), NumberWord(words[5]));
    WaitForHands(run);
})
SCRIPT_COMMAND("click NAME", [](ScriptRun& run, const Words& words) {
    std::string reason;
    if (!ScriptedHands::Click(words[1], &reason)) return run.Fail(reason);
    WaitForHands(run);
})
SCRIPT_COMMAND("type TEXT...",
               [](ScriptRun&, const Words& words) { ScriptedHands::Type(Join(WordsFrom(words, 1), " ")); })
SCRIPT_READING("held BUTTON", [](const Words& words) { return Node(Input::Held(ButtonWord(words[1]))); })

// ---- checks ----

SCRIPT_COMMAND("expect CONDITION...", [](ScriptRun& run, const Words& words) {
    // Asks once, at this moment; `until` is the command that keeps asking.
    const ScriptCondition condition = AskCondition(WordsFrom(words, 1));
    if (!condition.holds) run.Fail(condition.found);
})
SCRIPT_COMMAND("until CONDITION... SECONDS", [](ScriptRun& run, const Words& words) {
    // The last word is the limit and the words before it are the question: `until exists Door 5`
    // asks `exists Door` for about 5 seconds. The end is fixed once, on RealNow() and not on the
    // Now() that the `time` reading shows.
    const double latest = Time::RealNow() + NumberWord(words.back());
    const Words asked(words.begin() + 1, words.end() - 1);
    // Called after this command has returned, so `latest` and `asked` are held by value.
    run.WaitUntil([&run, latest, asked] {
        // The command's own call is over by now, so an exception is turned into a failure of the
        // run here. It counts at once, without waiting for the limit.
        try {
            const ScriptCondition condition = AskCondition(asked);
            // The condition goes before the clock: if it holds at the first look after the limit,
            // the command still succeeds.
            if (!condition.holds && Time::RealNow() > latest) run.Fail(condition.found + " when the time was over");
            return condition.holds;
        } catch (const std::exception& fault) {
            run.Fail(fault.what());
            return false;
        }
    });
})
SCRIPT_READING("log TEXT", [](const Words& words) { return Node(ScriptRun::WasLogged(words[1])); })
SCRIPT_READING("word TEXT", [](const Words& words) { return Node(words[1]); })
SCRIPT_READING("faults", [](const Words&) { return Node(Log::FaultCount()); })

// ---- the world ----

SCRIPT_READING("exists NAME", [](const Words& words) { return Node(bool(Scenes::FindEntity(words[1]))); })
SCRIPT_READING("seen NAME", [](const Words& words) { return Node(bool(Interface::Find(words[1]))); })
SCRIPT_READING("text NAME", [](const Words& words) {
    const Ref<Entity> element = Interface::Find(words[1]);
    // An empty node tells a missing element from one without text, which gives an empty string.
    if (!element) return Node();
    Words texts;
    // Labels are taken from the whole tree of the element, a button's text from the element alone,
    // and that comes last. Labels with "Play" and "2" give "Play 2".
    for (const Ref<Label>& label : element->GetAllInChildren<Label>())
        if (!label->text.empty()) texts.push_back(label->text);
    if (const Ref<Button> button = element->Get<Button>(); button && !button->text.empty())
        texts.push_back(button->text);
    return Node(Join(texts, " "));
})
SCRIPT_READING("count CLASS", [](const Words& words) {
    const ClassInfo* wanted = ClassInfo::Find(words[1]);
    // A misspelt class would otherwise count as 0, and a check for 0 would pass.
    if (!wanted) throw std::runtime_error("there is no class '" + words[1] + "'");
    int count = 0;
    // Called without an argument, FindAll() leaves inactive ones out of the count.
    for (const Ref<Component>& component : Scenes::FindAll<Component>())
        if (component->Class() && component->Class()->Is(*wanted)) ++count;
    return Node(count);
})
SCRIPT_READING("distance NAME NAME", [](const Words& words) {
    return Node(double(glm::distance(ScriptEntity(words[1])->Position(), ScriptEntity(words[2])->Position())));
})
SCRIPT_READING("saved KEY", [](const Words& words) {
    const PreferenceStore& store = Preferences::Store();
    // Has to come first: a missing key gives the defaults, so it would fail both tests below and
    // be reported as a float.
    if (!store.Has(words[1])) return Node();
    // Reading a value as the wrong type gives the default. So if two different defaults give the same result, the type
    // is right.
    if (store.GetString(words[1], "a") == store.GetString(words[1], "b")) return Node(store.GetString(words[1]));
    // With 7 stored, both calls give 7, so it is an integer. With 0.5 stored they give 0 and 1,
    // and the value is read as a float.
    if (store.GetInt(words[1], 0) == store.GetInt(words[1], 1)) return Node(store.GetInt(words[1]));
    return Node(double(store.GetFloat(words[1])));
})
SCRIPT_READING("reminders", [](const Words&) {
    return TypeOfField<std::vector<LocalNotifications::Reminder>>()->write(&LocalNotifications::Scheduled());
})
SCRIPT_COMMAND("call NAME METHOD [ARGUMENT]", [](ScriptRun&, const Words& words) {
    SceneCall call;
    call.method = words[2];
    // The method's name must be set before Aim() looks for it, and Run() is reached only when
    // Aim() has succeeded.
    if (!call.Aim(ScriptEntity(words[1]).Get()))
        throw std::runtime_error("'" + words[1] + "' has no method '" + words[2] + "'");
    call.Run(words.size() > 3 ? ArgumentWord(words[3]) : MethodArg());
})
SCRIPT_COMMAND("teleport NAME X Y Z", [](ScriptRun&, const Words& words) {
    ScriptEntity(words[1])->SetPosition({NumberWord(words[2]), NumberWord(words[3]), NumberWord(words[4])});
})
SCRIPT_COMMAND("scene NAME [alone]", [](ScriptRun& run, const Words& words) {
    // Any third word counts as `alone`. Without one the scene is added to those already loaded,
    // the reverse of the default of Scenes::Load().
    const SceneLoadRef load = Scenes::Load(words[1], words.size() > 2);
    run.WaitUntil([&run, load] {
        // Succeeded() is also false while the load is under way, so Done() has to be asked as
        // well.
        if (load->Done() && !load->Succeeded()) run.Fail("the scene cannot be read");
        return load->Done();
    });
})

// ---- what there is to see ----

SCRIPT_COMMAND("print READING...", [](ScriptRun&, const Words& words) {
    const Words reading = WordsFrom(words, 1);
    Log::Info("[Script] " + Join(reading, " ") + " = " + ShowForScript(ReadForScript(reading)));
})
SCRIPT_COMMAND("diagnostics", [](ScriptRun&, const Words&) {
    Log::Info("[Device] " + DeviceInfo::Line());
    Log::Info("[Frame] " + FrameTimes::Line() + "; " + std::to_string(DeviceInfo::UsedMegabytes()) + " MB in use");
})
SCRIPT_READING("frametime [PHASE]", [](const Words& words) {
    // words[0] is the name of the reading, so a single word means that no phase was given.
    if (words.size() == 1) return Node(FrameTimes::Average());
    const std::optional<FramePhase> phase = EnumValue<FramePhase>(words[1]);
    if (!phase) throw std::runtime_error("a frame has no phase '" + words[1] + "'");
    return Node(FrameTimes::Average(*phase));
})
SCRIPT_COMMAND("let NAME READING...", [](ScriptRun& run, const Words& words) {
    // Takes the reading now and keeps it as text; later changes in the world do not alter it.
    run.Remember(words[1], ShowForScript(ReadForScript(WordsFrom(words, 2))));
})
SCRIPT_COMMAND("say TEXT...",
               [](ScriptRun&, const Words& words) { Log::Info("[Script] " + Join(WordsFrom(words, 1), " ")); })
SCRIPT_COMMAND("trace ON", [](ScriptRun& run, const Words& words) { run.Trace(words[1] == "on"); })
SCRIPT_COMMAND("dump FILE", [](ScriptRun& run, const Words& words) {
    // Replaces an existing file. If it cannot be opened, the writes do nothing and the stream
    // stays failed, so the one test after them covers the opening, too.
    std::ofstream file(words[1]);
    file << DumpScenes().ToText(1) << "\n";
    if (!file) run.Fail("the file cannot be written");
})
SCRIPT_COMMAND("screenshot FILE", [](ScriptRun& run, const Words& words) {
    // -1 means no answer yet, 0 failed and 1 saved. The number is shared because the answer may
    // come after this command has returned, when a local variable would be gone.
    const auto saved = std::make_shared<int>(-1);
    TakeScreenshot(words[1], [saved](bool worked) { *saved = worked; });
    run.WaitUntil([&run, saved] {
        if (*saved == 0) run.Fail("the picture cannot be saved");
        return *saved == 1;
    });
})
SCRIPT_COMMAND("play FILE", [](ScriptRun& run, const Words& words) { run.Play(words[1]); })
SCRIPT_COMMAND("quit", [](ScriptRun& run, const Words&) {
    run.End();
    Application::Quit();
})
SCRIPT_COMMAND("service NAME MORE...", [](ScriptRun& run, const Words& words) {
    // An empty text means success; anything else is the reason with which the run fails.
    const std::string wrong = RunServiceCommand(WordsFrom(words, 1));
    if (!wrong.empty()) run.Fail(wrong);
})

}  // namespace

}  // namespace engine
