#pragma once
// How other rooms teach scripts new words:
//
//   SCRIPT_COMMAND("wind POST", [](ScriptRun& run, const std::vector<std::string>& words) {
//       if (!Wind(words[1])) run.Fail("there is no post " + words[1]);
//       run.WaitUntil([] { return IsWound(); });     // the next line comes after that
//   })
//   SCRIPT_READING("turns POST", [](const std::vector<std::string>& words) { return Node(TurnsOf(words[1])); })

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/Node.h"
#include "engine/core/Reflect.h"
#include "engine/scene/Entity.h"
#include "engine/script/ScriptRun.h"

namespace engine {

struct ScriptWords {
    /// Gets the line's words, the command's own name first.
    using Command = std::function<void(ScriptRun& run, const std::vector<std::string>& words)>;
    /// Null is the answer when there is no such thing.
    using Reading = std::function<Node(const std::vector<std::string>& words)>;

    /// `usage` begins with the name; a word in capitals must be given, [OPTIONAL] and MORE... need not.
    static void Add(const std::string& usage, Command command);
    static void Add(const std::string& usage, Reading reading);

    struct Entry {
        std::string usage;
        size_t least = 1, most = 1;  // words, the name included
        Command command;
        Reading reading;
    };
    static const std::map<std::string, Entry>& Commands();
};
#define SCRIPT_COMMAND(usage, ...)                                                 \
    [[maybe_unused]] static const bool REGISTER_JOIN(scriptCommand, __COUNTER__) = \
        (::engine::ScriptWords::Add(usage, ::engine::ScriptWords::Command(__VA_ARGS__)), true);
#define SCRIPT_READING(usage, ...)                                                 \
    [[maybe_unused]] static const bool REGISTER_JOIN(scriptReading, __COUNTER__) = \
        (::engine::ScriptWords::Add(usage, ::engine::ScriptWords::Reading(__VA_ARGS__)), true);

/// "Player/FirstPersonController.walkingSpeed", "count Pet": what it is now.
Node ReadForScript(const std::vector<std::string>& words);

/// A number that a script gives. Throws what it is instead, also for those that no game reaches.
double ScriptNumber(const std::string& word);

/// Called that, or "@Trampoline": the first that has one. Throws when there is none.
Ref<Entity> ScriptEntity(const std::string& name);

/// "nothing is called 'sofaa'; did you mean 'sofa'?"
std::string NothingCalled(const std::string& name);

/// How a value is shown to people.
std::string ShowForScript(const Node& value);

struct ScriptCondition {
    bool holds = false;
    std::string found;  // what there was instead: "Player.position.x is 3.5"
};
ScriptCondition AskCondition(const std::vector<std::string>& words);

}  // namespace engine
