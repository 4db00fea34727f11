#include "game/Hud/StaysOnScreen.h"

#include <algorithm>

#include "engine/render/CameraView.h"
#include "engine/ui/Interface.h"

REGISTER(StaysOnScreen)

void StaysOnScreen::OnLateFrame() {
    constexpr float margin = 8, corner = 26;  // the tip needs a straight edge to stand on
    const Ref<Element> bubble = Get<Element>();
    const float width = bubble->Size().x, unit = Interface::Unit(), place = GetEntity().Position().x / unit;
    const Vec4 kept = Interface::SafeArea() / unit;
    const float roomLeft = place - kept.x - margin, roomRight = ScreenSize::Get().x / unit - kept.z - margin - place;
    // How much of the bubble lies left of where it points. When it is wider than the screen, its beginning can be read.
    const float left = std::min(std::max(width / 2, width - roomRight), roomLeft);
    bubble->pivot.x = left / width;
    tip->anchorMin.x = tip->anchorMax.x = std::max(std::min(left, width - corner), corner) / width;
}
