#include "general/GUILogs.h"

#include "engine/platform/Outside.h"

namespace Module::General {

REGISTER(Module::General::GUILogs)

Ref<GUILogs> GUILogs::Open(std::vector<std::string> messages) {
    const Ref<Entity> original = Templates::Load("general/GuiLogs");
    if (!original) return nullptr;
    const Ref<Entity> window = Clone(original);
    window->name = "GUI Logs Output";
    window->KeepOnLoad();
    const Ref<GUILogs> logs = window->Get<GUILogs>();
    logs->SetMessages(std::move(messages));
    return logs;
}

void GUILogs::SetMessages(std::vector<std::string> list) {
    messages = std::move(list);
    label->text = Joined();
}

void GUILogs::AddMessage(const std::string& text) {
    messages.push_back(text);
    label->text = Joined();
}

void GUILogs::CopyAll() { Clipboard::Set(Joined()); }

std::string GUILogs::Joined() const {
    std::string all;
    for (const std::string& message : messages) all += message + "\n\n";
    return all;
}

}  // namespace Module::General
