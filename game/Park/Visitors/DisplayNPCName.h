#pragma once
#include "engine/ui/Label.h"
#include "game/Markers/Billboard.h"
#include "game/Park/Ravidoduz.h"

/// A name over a head. Follows who bears it, and the player's language.
class DisplayNPCName final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    // Set in the template.
    Ref<Label> lblName;
    Ref<Ravidoduz> npc;
    Ref<Billboard> billboard;
    FIELDS(lblName, npc, billboard)
    void Check(ContentCheck& check) const override {
        check.Needs(lblName, "lblName");
        check.Needs(billboard, "billboard");
    }

private:
    std::string prevName;
};

/// Stands in the middle of some characters; far below the world while there are none.
class QR_Group final : public Component {
public:
    void OnFrame() override;

    std::vector<Ref<Ravidoduz>> group;
    FIELDS(group)
};
