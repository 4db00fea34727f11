#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Element.h"

/// Makes a mask as tall as its content needs and the room above a mark on the screen allows. No scene has one yet: the
/// cards of wishes need no mask.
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
