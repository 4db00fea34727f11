#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Label.h"

/// Shows a message on top of everything when the game can no longer be saved, and when it can again. The player can
/// play on.
class SavingNotice final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Label> message;
    float seconds = 10;  // seconds of real time until the message disappears
    FIELDS(message, seconds)
    void Check(ContentCheck& check) const override { check.Needs(message, "message"); }

private:
    bool isSaving = true;
    double shownUntil = 0;
};
