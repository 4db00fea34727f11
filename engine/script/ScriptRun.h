#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "engine/script/ScriptText.h"

namespace engine {

/// Plays a script. At the start of each frame it runs commands until one of them waits. Several scripts can play at the
/// same time.
class ScriptRun {
public:
    /// Throws std::runtime_error when the file cannot be read or is no script.
    explicit ScriptRun(const std::string& file, uint64_t seed = 1);
    /// From text (tests).
    static std::unique_ptr<ScriptRun> OfText(const std::string& text, uint64_t seed = 1);
    ~ScriptRun();
    ScriptRun(const ScriptRun&) = delete;
    ScriptRun& operator=(const ScriptRun&) = delete;

    /// The script whose commands are being run now; at other times the one that began last.
    static ScriptRun* Current();
    /// Called by the frame loop.
    static void StepAll();

    bool IsOver() const { return failed || blocks.empty(); }
    bool HasFailed() const { return failed; }
    const std::string& Failure() const { return failure; }

    // ---- for commands ----

    /// The next line is played when `condition` returns true. It is called at once, then in each frame.
    void WaitUntil(std::function<bool()> condition) { waits.push_back(std::move(condition)); }
    /// Seconds of the game's clock.
    void Wait(double seconds);
    void WaitFrames(int count);
    /// Ends the run with the line's number and the reason, unless the line begins with `try`.
    void Fail(const std::string& reason);
    void Play(const std::string& file);
    void End();
    /// The path of a file that the script names. It is looked for under that very path, beside the script, and in
    /// content/try.
    std::string FindFile(const std::string& name) const;

    /// From now on $NAME stands for the value, also in files that are played.
    void Remember(const std::string& name, const std::string& value) { remembered[name] = value; }

    /// Logs every line as it is played.
    void Trace(bool on) { isTracing = on; }

    /// Whether a line that contains `text` was logged since the last check.
    static bool WasLogged(const std::string& text);

    void Step();

private:
    struct Block {
        std::shared_ptr<const std::vector<ScriptLine>> lines;
        size_t next = 0;
        int rounds = 1;
    };
    ScriptRun(std::vector<ScriptLine> lines, uint64_t seed);
    void Enter(std::vector<ScriptLine> lines, int rounds = 1);
    void Run(const ScriptLine& line);
    void RunLine(const ScriptLine& line);
    void RunCommand(const ScriptLine& line);
    void ForgetCheckedLog(const std::string& command);

    ScriptRun* before;  // the script that began before this one, if it still plays
    std::vector<Block> blocks;
    std::vector<std::function<bool()>> waits;
    ScriptLine current;
    std::map<std::string, std::string> remembered;
    RandomSource chance;
    bool failed = false, isTracing = false, isTrying = false, hasGivenUp = false;
    std::string failure;

    static constexpr size_t MOST_LINES =
        10000;  // of the log that are kept, because a script may play for hours without a check
    std::vector<std::string> log;
    size_t logSeen = 0;       // the number of lines that were logged before the last check
    bool isChecking = false;  // checks that follow each other see the same lines
    int logReader = 0;
};

}  // namespace engine
