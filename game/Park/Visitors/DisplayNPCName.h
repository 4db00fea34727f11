#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/Markers/Billboard.h"
#include "game/Park/Ravidoduz.h"

/// A name over a head. Follows its bearer, and the player's language.
/// Where friends stand close together, only the nearest names are seen: all of them would run into one line.
/// None is written over the player.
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
    /// Whether no nearer name is where this one would be.
    bool HasRoom() const;

    std::string prevName;
    Vec2 low{0}, high{0};  // on the screen, pixels
    float distance = 0;    // before the camera, metres
    bool isSeen = false;
};

/// Stands in the middle of some characters; far below the world while there are none.
/// No scene has one: the groups of the park come and go.
class QR_Group final : public Component {
public:
    void OnFrame() override;

    std::vector<Ref<Ravidoduz>> group;
    FIELDS(group)
};
