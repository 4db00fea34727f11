#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Moves what hangs at the sides away from a hole in the screen, once; a narrow one is no matter.
/// No scene has one: a `SafeAreaFitter` keeps the whole HUD clear, on each side as far as needed.
class SafeArea final : public Component {
public:
    void Apply();
    void OnStart() override { Apply(); }

    std::vector<Ref<Element>> leftSide, rightSide;
    FIELDS(leftSide, rightSide)

private:
    static constexpr float NARROW = 60;  // pixels
};
