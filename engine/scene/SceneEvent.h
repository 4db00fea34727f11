#pragma once
// An event to which content can add listeners:
//   "onPressed": [ { "target": "HallPost", "method": "WindRope" },
//                  { "target": "Lamp", "method": "SetActive", "argument": true } ]
// The method must be described (METHODS). Without an argument it gets the raised value.

#include "engine/scene/Entity.h"

namespace engine {

struct SceneCall {
    Ref<Object> target;
    std::string method;
    MethodArg argument;
    bool hasArgument = false;
    bool enabled = true;

    /// Looks for the method on the entity itself, then on its components. Null when none of them has it.
    const engine::Method* Aim(Object* at);
    void Run(const MethodArg& raised) const;
};

void ReadSceneCalls(const Node& node, std::vector<SceneCall>& calls, ReadContext& context);
Node WriteSceneCalls(const std::vector<SceneCall>& calls);
void CopySceneCalls(std::vector<SceneCall>& to, const std::vector<SceneCall>& from, const CopyMap& map);

template <class... Args> class SceneEvent : public Event<Args...> {
public:
    /// Calls the authored listeners first, then those added in code. `Clear` removes only those added in code.
    void Raise(Args... args) const {
        if (!authored.empty()) {
            const MethodArg raised = FirstOf(args...);
            const std::vector<SceneCall>& calls = authored;
            for (size_t i = 0; i < calls.size(); ++i) calls[i].Run(raised);
        }
        Event<Args...>::Raise(args...);
    }
    void operator()(Args... args) const { Raise(args...); }
    void RaiseGuarded(Args... args) const {
        const MethodArg raised = FirstOf(args...);
        for (size_t i = 0; i < authored.size(); ++i)
            Guarded(authored[i].target.Get(), "authored call", [&] { authored[i].Run(raised); });
        Event<Args...>::RaiseGuarded(args...);
    }

    std::vector<SceneCall> authored;

private:
    static MethodArg FirstOf() { return {}; }
    template <class First, class... Rest> static MethodArg FirstOf(const First& first, const Rest&...) {
        if constexpr (std::is_constructible_v<MethodArg, First>)
            return MethodArg(first);
        else
            return {};
    }
};

namespace detail {
template <class... Args> struct FieldTraits<SceneEvent<Args...>> {
    static constexpr const char* kind = "list of calls";
    static void Read(const Node& node, SceneEvent<Args...>& value, ReadContext& context) {
        ReadSceneCalls(node, value.authored, context);
    }
    static Node Write(const SceneEvent<Args...>& value) { return WriteSceneCalls(value.authored); }
    static void Copy(SceneEvent<Args...>& to, const SceneEvent<Args...>& from, const CopyMap& map) {
        CopySceneCalls(to.authored, from.authored, map);
    }
};
}  // namespace detail

}  // namespace engine
