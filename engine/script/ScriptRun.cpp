/*
 * Plays scripts line by line, several at once, linked from the newest run to the oldest. Once a
 * frame StepAll lets each run go on: Step asks the pending waits, then plays lines of the
 * innermost block until a wait is not over, the blocks are used up or the run fails. RunLine fills
 * in remembered values, handles the block words itself and passes other lines to the command
 * table. Blocks form a stack, so a played file or nested block finishes before the lines after it
 * go on.
 */
#include "engine/script/ScriptRun.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/content/Content.h"
#include "engine/core/Clock.h"
#include "engine/core/Lists.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Frame.h"
#include "engine/script/ScriptWords.h"

namespace engine {

namespace {

ScriptRun* lastScript = nullptr;     // the one that began last
ScriptRun* steppedScript = nullptr;  // the script whose commands are being run now

std::vector<ScriptLine> ReadScriptFile(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error("the script " + file + " cannot be read");
    std::ostringstream text;
    text << stream.rdbuf();
    return ReadScript(text.str(), file);
}

std::string KnownCommands() {
    // These four words are handled outside the command table, so they are named by hand.
    std::string names = "end, if, pick, repeat";
    for (const auto& [name, entry] : ScriptWords::Commands()) names += ", " + name;
    return names;
}

}  // namespace

ScriptRun* ScriptRun::Current() { return steppedScript ? steppedScript : lastScript; }

ScriptRun::ScriptRun(const std::string& file, uint64_t seed) : ScriptRun(ReadScriptFile(file), seed) {}
std::unique_ptr<ScriptRun> ScriptRun::OfText(const std::string& text, uint64_t seed) {
    // std::make_unique cannot reach the private constructor, so this uses plain new.
    return std::unique_ptr<ScriptRun>(new ScriptRun(ReadScript(text, "script"), seed));
}

// The log reader holds `this`, so the destructor has to remove it before the run is gone.
ScriptRun::ScriptRun(std::vector<ScriptLine> lines, uint64_t seed) : before(lastScript), chance(seed) {
    Enter(std::move(lines));
    logReader = Log::AddReader([this](LogLevel, const std::string& line) {
        // At 10000 lines the oldest 5000 go. logSeen counts from the front of the log and no
        // longer fits after that, so it starts over.
        if (log.size() >= MOST_LINES) log.erase(log.begin(), log.begin() + MOST_LINES / 2), logSeen = 0;
        log.push_back(line);
    });
    lastScript = this;
}

ScriptRun::~ScriptRun() {
    Log::RemoveReader(logReader);
    // `place` is the link that leads to this run, either lastScript or a newer run's `before`. So
    // a run can leave from anywhere: with C, B, A in the list, removing B makes C point to A. The
    // search has no end test and relies on the run being in the list.
    ScriptRun** place = &lastScript;
    while (*place != this) place = &(*place)->before;
    *place = before;
}

void ScriptRun::StepAll() {
    // A run that begins during this pass goes to the front of the list, so its first step comes in
    // the next pass. `before` is read after Step, so a run must outlive its own step.
    for (ScriptRun* run = lastScript; run; run = run->before) {
        steppedScript = run;
        run->Step();
    }
    steppedScript = nullptr;
}

// An empty block or a count below one adds nothing, so `repeat 0` skips its lines. The depth limit
// counts nested blocks and played files alike.
void ScriptRun::Enter(std::vector<ScriptLine> lines, int rounds) {
    constexpr size_t DEEPEST = 200;
    if (blocks.size() >= DEEPEST) return Fail("scripts that play each other without end");
    if (!lines.empty() && rounds > 0)
        blocks.push_back({std::make_shared<const std::vector<ScriptLine>>(std::move(lines)), 0, rounds});
}

void ScriptRun::Step() {
    // Lines in one frame; with more, the script never waits and the game would hang.
    constexpr int MOST_AT_ONCE = 1000000;
    for (int played = 0; !failed; ++played) {
        if (played > MOST_AT_ONCE) return Fail("a million lines without a wait");
        // Waits are asked in the order they were added. One that is over makes room for the next
        // in the same frame, and one that is not ends this step.
        while (!waits.empty()) {
            const bool isOver = waits.front()();
            if (failed) return;
            // A failure under `try` drops the remaining waits of that line, and play goes on with
            // the next line.
            if (std::exchange(hasGivenUp, false)) {
                waits.clear();
                break;
            }
            if (!isOver) return;
            waits.erase(waits.begin());
        }
        // With 3 rounds the count goes 3, 2, 1, 0, and the block leaves the stack after its third
        // play. This is a loop because the end of an inner block may also be the end of the one
        // around it.
        while (!blocks.empty() && blocks.back().next == blocks.back().lines->size()) {
            blocks.back().next = 0;
            if (--blocks.back().rounds <= 0) blocks.pop_back();
        }
        if (blocks.empty()) return;
        const auto lines = blocks.back().lines;  // a command may end its own block
        // `next` moves on before the line runs, so whatever the line enters comes back to the line
        // after it.
        Run((*lines)[blocks.back().next++]);
    }
}

void ScriptRun::Run(const ScriptLine& written) {
    try {
        RunLine(written);
    } catch (const std::exception& fault) {
        // Bad words and unreadable files are reported by exceptions. Turning them into Fail here
        // lets `try` cover them too.
        Fail(fault.what());
    }
}

void ScriptRun::RunLine(const ScriptLine& written) {
    current = written;
    for (std::string& word : current.words) {
        if (!word.starts_with('$')) continue;
        // With "door" remembered as "Gate", `end` is 5, the name looked up is "door" and the word
        // becomes "Gate/Door.isOpen". An unknown name stays as written, with its $.
        const size_t end = std::min(word.find_first_of("/."), word.size());  // as in "$door/Door.isOpen"
        const auto known = remembered.find(word.substr(1, end - 1));
        if (known != remembered.end()) word.replace(0, end, known->second);
    }
    const ScriptLine line = current;
    if (isTracing) {
        Log::Info("[Script] " + NumberText(std::round(Time::Now() * 10) / 10) + " " + Join(line.words, " "));
        log.pop_back();  // remove the traced line itself, or `if log "..."` would find it
    }
    ForgetCheckedLog(line.words[0]);
    isTrying = line.words[0] == "try";
    if (isTrying) {
        ScriptLine tried = line;
        tried.words.erase(tried.words.begin());
        if (tried.words.empty()) return Fail("try COMMAND...");
        return RunCommand(tried);
    }
    const std::vector<std::string> rest(line.words.begin() + 1, line.words.end());
    if (line.words[0] == "repeat") {
        if (rest.size() != 1) return Fail("repeat N");
        // ScriptNumber allows at most ten million either way, so the value fits an int. A fraction
        // is cut off: 2.7 gives 2 rounds.
        Enter(line.block, int(ScriptNumber(rest[0])));
    } else if (line.words[0] == "if") {
        const ScriptCondition condition = AskCondition(rest);
        if (condition.holds) Enter(line.block);
    } else if (line.words[0] == "pick") {
        // A picked line that opens a block brings that whole block along. The index relies on
        // Range leaving out its upper end.
        if (!line.block.empty()) Enter({line.block[size_t(chance.Range(0, int(line.block.size())))]});
    } else {
        RunCommand(line);
    }
}

void ScriptRun::RunCommand(const ScriptLine& line) {
    const auto found = ScriptWords::Commands().find(line.words[0]);
    if (found == ScriptWords::Commands().end()) return Fail("there is no such command; known: " + KnownCommands());
    const ScriptWords::Entry& entry = found->second;
    if (line.words.size() < entry.least || line.words.size() > entry.most) return Fail("this wants " + entry.usage);
    entry.command(*this, line.words);
}

// The microsecond taken off keeps rounding from costing one more frame. The limit is in real time:
// Wait(5) fails after 650 real seconds.
void ScriptRun::Wait(double seconds) {
    // The game may stop its clock for ever. Then the script fails with a message and does not hang.
    WaitUntil([this, until = Time::Now() + seconds - 1e-6, latest = Time::RealNow() + seconds * 10 + 600] {
        if (Time::RealNow() > latest) Fail("the game's clock stands still");
        return Time::Now() >= until;
    });
}

void ScriptRun::WaitFrames(int count) {
    // The condition is first asked in the same step, so a count of 0 does not pause the script.
    WaitUntil([until = Time::FrameCount() + count] { return Time::FrameCount() >= until; });
}

void ScriptRun::Fail(const std::string& reason) {
    if (failed) return;
    if (isTrying) {
        Log::Info("[Script] " + current.Place() + ": given up: " + reason);
        // The flag is set only while waits are pending; otherwise it would stay set and cancel the
        // waits of a later line. The waits are not cleared here because one of them may be the
        // function that is calling Fail.
        hasGivenUp = !waits.empty();
        return;
    }
    failed = true;
    failure = current.Place() + ": " + current.text + "\n    " + reason;
    Log::Error("[Script] " + failure);
}

void ScriptRun::Play(const std::string& file) { Enter(ReadScriptFile(FindFile(file))); }

// This ends the whole run, including the scripts that played the current file, because it clears
// every block on the stack.
void ScriptRun::End() {
    waits.clear();
    blocks.clear();
}

std::string ScriptRun::FindFile(const std::string& name) const {
    namespace fs = std::filesystem;
    const fs::path beside = fs::path(current.file).parent_path() / name;
    for (const fs::path& place : {fs::path(name), beside, fs::path(Content::Root()) / "try" / name})
        if (fs::exists(place)) return place.string();
    // When nothing is found, the name goes back unchanged, so the error of the later read shows
    // what the script wrote.
    return name;
}

// Checks that follow each other directly look at the same lines of the log. After another command, later checks look
// only at new lines.
void ScriptRun::ForgetCheckedLog(const std::string& command) {
    // After `expect`, `expect` and then another command, the lines present at the last check are
    // dropped, while lines logged since that check stay for the next one.
    const bool isCheck = command == "expect" || command == "until" || command == "if";
    if (!isCheck && isChecking) {
        log.erase(log.begin(), log.begin() + long(std::min(logSeen, log.size())));
        logSeen = 0;
    }
    isChecking = isCheck;
}

bool ScriptRun::WasLogged(const std::string& text) {
    ScriptRun* const asking = Current();
    if (!asking) return false;
    // The whole log counts as seen, even when the text is found in an early line.
    asking->logSeen = asking->log.size();
    for (const std::string& line : asking->log)
        if (line.find(text) != std::string::npos) return true;
    return false;
}

// ---- validation ----

static void CheckCommands(const std::vector<ScriptLine>& lines) {
    // `end` is not listed because ReadScript uses it up and never returns it as a line.
    std::vector<std::string> known = {"if", "pick", "repeat", "try"};
    for (const auto& [name, entry] : ScriptWords::Commands()) known.push_back(name);
    for (const ScriptLine& line : lines) {
        const std::string& command = line.words[line.words[0] == "try" && line.words.size() > 1 ? 1 : 0];
        if (!Contains(known, command))
            Content::Report(line.file, line.number, "no command '" + command + "'" + DidYouMean(command, known));
        CheckCommands(line.block);
    }
}

static void ValidateScripts() {
    for (const std::string& file : Content::Files(".txt", "try")) {
        std::string text;
        try {
            if (Content::ReadText(file, text)) CheckCommands(ReadScript(text, file));
        } catch (const std::exception& fault) {
            // The line is given as 0 because the reader's message already names its place.
            Content::Report(file, 0, fault.what());
        }
    }
}
CONTENT_VALIDATOR("scripts", ValidateScripts)

// Before the pointer's events, so that what the script does counts in this frame.
STAGE_HOOK(Stage::Notices, ScriptRun::StepAll, 100)

}  // namespace engine
