/*
 * Lets content call described methods by name. ReadSceneCalls() makes a SceneCall of each written
 * entry and queues its references; once the target is found, Aim() settles which object, the
 * entity or one of its components, has the method. From then on Run() looks the method up on that
 * object whenever the event is raised. Copies of a list get their references redirected through a
 * CopyMap.
 */
#include "engine/scene/SceneEvent.h"

#include "engine/core/Lists.h"
#include "engine/core/Text.h"

namespace engine {

static const engine::Method* MethodOfTarget(const Object& object, const std::string& name) {
    // Where Class() gives nothing, the description is found by the dynamic type of the object.
    const ClassInfo* info = object.Class() ? object.Class() : ClassInfo::Find(typeid(object));
    return info ? info->FindMethod(name) : nullptr;
}

void SceneCall::Run(const MethodArg& raised) const {
    // A call whose target was never found, or has no such method, does nothing and says nothing;
    // the message came when it was read.
    if (!enabled || !target) return;
    if (const engine::Method* found = MethodOfTarget(*target, method))
        found->call(target.Get(), hasArgument ? argument : raised);
}

const engine::Method* SceneCall::Aim(Object* at) {
    std::vector<Object*> meant{at};
    if (const Entity* entity = dynamic_cast<Entity*>(at))
        meant.insert(meant.end(), entity->Components().begin(), entity->Components().end());
    // The first match wins, so an entity's method hides one of the same name on its components.
    // Without a match `target` stays as it was.
    for (Object* one : meant)
        if (const engine::Method* found = MethodOfTarget(*one, method)) {
            target = one;
            return found;
        }
    return nullptr;
}

static std::string NearestMethod(const Object& object, const std::string& wanted) {
    std::vector<std::string> names;
    const auto list = [&](const Object& one) {
        for (const ClassInfo* info = one.Class() ? one.Class() : ClassInfo::Find(typeid(one)); info; info = info->base)
            for (const engine::Method& method : info->methods) names.push_back(method.name);
    };
    list(object);
    if (const Entity* entity = dynamic_cast<const Entity*>(&object))
        for (const Component* component : entity->Components()) list(*component);
    return DidYouMean(wanted, names);
}

/// Numbers and booleans convert into each other; text does not convert.
static bool Fits(const MethodArg& argument, const std::type_info* parameter) {
    if (!parameter || *parameter == typeid(MethodArg)) return true;
    // Only text against other values is told apart: 3 passes for a bool parameter, but "3" does
    // not pass for an int.
    return std::holds_alternative<std::string>(argument) == (*parameter == typeid(std::string));
}

void ReadSceneCalls(const Node& node, std::vector<SceneCall>& calls, ReadContext& context) {
    if (!node.IsList()) return WrongKind(node, "list of calls", context);
    calls.clear();
    // The list gets its full size before the loop, because the callbacks below keep references to
    // its elements. It must not be resized or moved until the context has resolved them.
    calls.resize(node.Size());
    for (size_t i = 0; i < calls.size(); ++i) {
        SceneCall& call = calls[i];
        const Node& written = node[i];
        static const std::vector<std::string> keys = {"target", "method", "argument", "object", "enabled"};
        for (const auto& [key, value] : written.Entries())
            if (!Contains(keys, key))
                context.Error(value.line, "a call has no '" + key + "'; known: " + Join(keys, ", "));
        call.method = written["method"].AsString();
        call.enabled = written["enabled"].AsBool(true);
        if (call.method.empty()) context.Error(written.line, "a call needs a \"method\"");
        if (const Node* argument = written.Find("argument")) {
            call.hasArgument = true;
            switch (argument->GetKind()) {
                case Node::Kind::Bool: call.argument = argument->AsBool(); break;
                case Node::Kind::Int: call.argument = int(argument->AsInt()); break;
                case Node::Kind::Float: call.argument = argument->AsFloat(); break;
                case Node::Kind::String: call.argument = argument->AsString(); break;
                default: WrongKind(*argument, "a plain argument", context);
            }
        }
        if (const Node* object = written.Find("object")) {
            call.hasArgument = true;
            // Queued before the target: SceneBuilder resolves in order, so the argument is set
            // when the target's callback tests it with Fits().
            context.Resolve(*object, typeid(Object), [&call](Object* found) {
                call.argument = Ref<Object>(found);
                return true;
            });
        }
        // Returns true even after an error. With false, the builder would go on to offer the
        // entity's components and each would report the same mistake. The line is copied, since
        // `written` may be gone by then.
        context.Resolve(written["target"], typeid(Object), [&call, &context, line = written.line](Object* found) {
            const engine::Method* method = call.Aim(found);
            if (!method)
                context.Error(line, "'" + found->Describe() + "' has no method '" + call.method + "'" +
                                        NearestMethod(*found, call.method));
            else if (call.hasArgument && !Fits(call.argument, method->parameter))
                context.Error(line, "'" + call.method + "' cannot be called with that argument");
            return true;
        });
    }
}

Node WriteSceneCalls(const std::vector<SceneCall>& calls) {
    Node list = Node::List();
    for (const SceneCall& call : calls) {
        Node& written = list.Add(Node::Map());
        written.Set("target", call.target ? Node(call.target->Describe()) : Node());
        written.Set("method", call.method);
    }
    return list;
}

void CopySceneCalls(std::vector<SceneCall>& to, const std::vector<SceneCall>& from, const CopyMap& map) {
    to = from;
    for (SceneCall& call : to) {
        if (call.target) call.target = map(call.target.Get());
        // get_if() gives null unless the argument holds an object, so numbers and text stay as
        // copied.
        if (Ref<Object>* object = std::get_if<Ref<Object>>(&call.argument); object && *object)
            *object = map(object->Get());
    }
}

REGISTER(Entity)

}  // namespace engine
