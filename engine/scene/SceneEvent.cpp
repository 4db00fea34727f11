#include "engine/scene/SceneEvent.h"

namespace engine {

static const engine::Method* MethodOfTarget(const Object& object, const std::string& name) {
    const ClassInfo* info = object.Class() ? object.Class() : ClassInfo::Find(typeid(object));
    return info ? info->FindMethod(name) : nullptr;
}

void SceneCall::Run(const MethodArg& raised) const {
    if (!enabled || !target) return;
    if (const engine::Method* found = MethodOfTarget(*target, method)) found->call(target.Get(), hasArgument ? argument : raised);
}

void ReadSceneCalls(const Node& node, std::vector<SceneCall>& calls, ReadContext& context) {
    if (!node.IsList()) return WrongKind(node, "list of calls", context);
    calls.clear();
    calls.resize(node.Size());
    for (size_t i = 0; i < calls.size(); ++i) {
        SceneCall& call = calls[i];
        const Node& written = node[i];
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
            context.Resolve(*object, typeid(Object), [&call](Object* found) {
                call.argument = Ref<Object>(found);
                return true;
            });
        }
        // Offered the entity first, then its components: the first that knows the method is meant.
        context.Resolve(written["target"], typeid(Object), [&call](Object* found) {
            if (!MethodOfTarget(*found, call.method)) return false;
            call.target = found;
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
        if (Ref<Object>* object = std::get_if<Ref<Object>>(&call.argument); object && *object) *object = map(object->Get());
    }
}

REGISTER(Entity)

}  // namespace engine
