#pragma once
// How other folders add commands and readings to scripts:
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
    /// `words` are the words of the line; the first one is the command's name.
    using Command = std::function<void(ScriptRun& run, const std::vector<std::string>& words)>;
    /// Returns a null node when the thing does not exist.
    using Reading = std::function<Node(const std::vector<std::string>& words)>;

    /// `usage` begins with the command's name. WORD in capitals is a required argument; [OPTIONAL] and MORE... may be
    /// left out.
    static void Add(const std::string& usage, Command command);
    static void Add(const std::string& usage, Reading reading);

    struct Entry {
        std::string usage;
        size_t least = 1, most = 1;  // number of words, with the name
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

/// The present value of a reading such as "Player/FirstPersonController.walkingSpeed" or "count Pet".
Node ReadForScript(const std::vector<std::string>& words);

/// Reads a number. Throws a message for the script's author when the word is no number or absurdly large.
double ScriptNumber(const std::string& word);

/// The entity of that name. "@Trampoline" finds the first entity with a component of that class. Throws when there is
/// none.
Ref<Entity> ScriptEntity(const std::string& name);

/// "nothing is called 'sofaa'; did you mean 'sofa'?"
std::string NothingCalled(const std::string& name);

/// The value as text, for messages.
std::string ShowForScript(const Node& value);

struct ScriptCondition {
    bool holds = false;
    std::string found;  // the actual value, for the message when the condition fails: "Player.position.x is 3.5"
};
ScriptCondition AskCondition(const std::vector<std::string>& words);

}  // namespace engine
