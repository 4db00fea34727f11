#include "general/GUILogs.h"

#include "engine/platform/Outside.h"
#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"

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

void GUILogs::OnStart() {
    const Vec2 screen = ScreenSize::Get();
    const float width = Clamp01((screen.x / screen.y - 0.5f) / 1.5f);
    label->size = std::floor(screen.y / Blend(P_DEL, L_DEL, width)) / Interface::Unit();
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
