#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Opens a mask as far as its content needs, and as there is room above a mark on the screen. No scene has one: the
/// cards of wishes lie free, and nothing covers them.
class FitSize final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

    Ref<Element> rootCanvas, mask, targetHeight, content;
    FIELDS(rootCanvas, mask, targetHeight, content)

private:
    static constexpr float MOST = 300;
    Vec2 maskSize{0};  // when it is wide open
};
