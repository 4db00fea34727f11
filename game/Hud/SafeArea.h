#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Moves elements at the sides away from a notch in the screen, once, unless the notch is narrow. No scene has one: a
/// `SafeAreaFitter` keeps the whole HUD clear of it.
class SafeArea final : public Component {
public:
    void Apply();
    void OnStart() override { Apply(); }

    std::vector<Ref<Element>> leftSide, rightSide;
    FIELDS(leftSide, rightSide)

private:
    static constexpr float NARROW = 60;  // pixels
};
