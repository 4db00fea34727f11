#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Label.h"

namespace Module::General {

/// A window over everything else that lists texts, so that players can report what went wrong at the start.
class GUILogs final : public Component {
public:
    /// Stays until it is closed. Null when there is no template for it.
    static Ref<GUILogs> Open(std::vector<std::string> messages);

    void SetMessages(std::vector<std::string> list);
    void AddMessage(const std::string& text);

    // ---- for its buttons ----
    void CopyAll();
    void Close() { Destroy(EntityRef()); }
    METHODS(CopyAll, Close)

    /// Chooses the size of the letters: readable on a phone, and small enough for long lines on a desktop.
    void OnStart() override;

    Ref<Label> label;
    FIELDS(label)

private:
    static constexpr float P_DEL = 50,
                           L_DEL = 25;  // lines that fit on the screen, for the narrowest and the widest one
    std::string Joined() const;

    std::vector<std::string> messages;
};

}  // namespace Module::General
