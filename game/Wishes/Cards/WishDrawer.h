#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Wishes/WishBehaviour.h"

/// A small panel with the picture of one wish.
class WishDrawer final : public Component {
public:
    /// Null: shows that the wish is unknown.
    void SetWish(const Ref<WishBehaviour>& behaviour) {
        imgWish->picture = behaviour ? behaviour->icon : "";
        if (behaviour && alert) alert->SetActive(true);
        if (!behaviour && lblWish) lblWish->text = "Unknown";
    }
    void Show(bool state) { panel->SetActive(state); }
    bool IsShown() const { return panel->ActiveSelf(); }

    // Set in the scene.
    Ref<Entity> panel, alert;
    Ref<Label> lblWish;
    Ref<Image> imgWish;
    FIELDS(panel, alert, lblWish, imgWish)
};
