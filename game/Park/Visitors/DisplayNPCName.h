#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/Markers/Billboard.h"
#include "game/Park/Ravidoduz.h"

/// Shows a visitor's name over its head, in the player's language. Where several stand close together, only the nearest
/// names are shown, because they would overlap. A name that would cover the player is hidden, too.
class DisplayNPCName final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the template.
    Ref<Label> lblName;
    Ref<Ravidoduz> npc;
    Ref<Billboard> billboard;
    Ref<Opacity> opacity;
    FIELDS(lblName, npc, billboard, opacity)
    void Check(ContentCheck& check) const override {
        check.Needs(lblName, "lblName");
        check.Needs(billboard, "billboard");
        check.Needs(opacity, "opacity");
    }

private:
    bool CoversPlayer(const CameraView& eye) const;
    /// Whether no nearer name covers the place of this one.
    bool HasRoom() const;

    std::string prevName;
    Vec2 low{0}, high{0};  // on the screen, pixels
    float distance = 0;    // metres from the camera
    bool isSeen = false;
};

/// Keeps its entity in the middle of some characters, or far below the world while there are none. No scene has one,
/// because the park makes its groups while it runs.
class QR_Group final : public Component {
public:
    void OnFrame() override;

    std::vector<Ref<Ravidoduz>> group;
    FIELDS(group)
};
