#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Moves a speech bubble sideways where it would reach beyond the edge of the screen. Its tip stays where it points, as
/// far as the bubble reaches.
class StaysOnScreen final : public Component {
public:
    void OnLateFrame() override;

    // Set in the template.
    Ref<Element> tip;
    FIELDS(tip)
    void Check(ContentCheck& check) const override { check.Needs(tip, "tip"); }
};
