#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Label.h"

/// Says over everything else when the game can no longer be saved, and when it can again. Play goes on meanwhile.
class SavingNotice final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Label> message;
    float seconds = 10;  // of the real clock, until it goes
    FIELDS(message, seconds)
    void Check(ContentCheck& check) const override { check.Needs(message, "message"); }

private:
    bool isSaving = true;
    double shownUntil = 0;
};
