#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Random.h"
#include "engine/script/ScriptText.h"

namespace engine {

/// Plays a script: at the start of each frame it goes on until a command wants to wait. One that begins while another
/// plays goes on beside it.
class ScriptRun {
public:
    /// Throws std::runtime_error when the file cannot be read or is no script.
    explicit ScriptRun(const std::string& file, uint64_t seed = 1);
    /// From text (tests).
    static std::unique_ptr<ScriptRun> OfText(const std::string& text, uint64_t seed = 1);
    ~ScriptRun();
    ScriptRun(const ScriptRun&) = delete;
    ScriptRun& operator=(const ScriptRun&) = delete;

    /// The one that is being stepped, else the one that began last.
    static ScriptRun* Current();
    /// What the frame loop calls.
    static void StepAll();

    bool IsOver() const { return failed || blocks.empty(); }
    bool HasFailed() const { return failed; }
    const std::string& Failure() const { return failure; }

    // ---- for commands ----

    /// The next line comes once this holds; asked first at once, then in each frame.
    void WaitUntil(std::function<bool()> condition) { waits.push_back(std::move(condition)); }
    /// Seconds of the game's clock.
    void Wait(double seconds);
    void WaitFrames(int count);
    /// Ends the run, unless the line begins with `try`; says the line and this.
    void Fail(const std::string& reason);
    void Play(const std::string& file);
    void End();
    /// A file named in the script: as it stands, then beside the script, then in content/try.
    std::string FindFile(const std::string& name) const;

    /// From now on $NAME stands for the value, also in files that are played.
    void Remember(const std::string& name, const std::string& value) { remembered[name] = value; }

    /// Logs every line as it is played.
    void Trace(bool on) { isTracing = on; }

    /// Whether something was logged that contains `text`, since the check before this one.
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

    ScriptRun* before;  // began before this one and still plays
    std::vector<Block> blocks;
    std::vector<std::function<bool()>> waits;
    ScriptLine current;
    std::map<std::string, std::string> remembered;
    RandomSource chance;
    bool failed = false, isTracing = false, isTrying = false, hasGivenUp = false;
    std::string failure;

    static constexpr size_t MOST_LINES = 10000;  // a script may play for hours and never ask
    std::vector<std::string> log;
    size_t logSeen = 0;       // lines before this one were there at the last check
    bool isChecking = false;  // checks that follow each other see the same lines
    int logReader = 0;
};

}  // namespace engine
