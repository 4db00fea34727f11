#include "game/Hud/FitSize.h"

#include "game/Hud/PlayEmojiCounter.h"

REGISTER(FitSize)
REGISTER(PlayEmojiCounter)

void FitSize::OnStart() {
    const float scale = rootCanvas->GetEntity().Scale().y;
    const float room = mask->GetEntity().Position().y - targetHeight->GetEntity().Position().y;
    maskSize = {mask->Size().x, std::min(MOST, scale > 0 ? room / scale : MOST)};
    mask->SetSize(Vec2(0));
}

void FitSize::OnFrame() {
    const float needed = content->Size().y;
    const Vec2 open = needed < 1 ? Vec2(0) : Vec2(maskSize.x, std::min(maskSize.y, needed));
    if (open.y != mask->Size().y) mask->SetSize(open);
}
