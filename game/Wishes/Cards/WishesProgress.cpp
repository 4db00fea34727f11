#include "game/Wishes/Cards/WishesProgress.h"

#include <algorithm>

#include "engine/ui/Element.h"

REGISTER(WishesProgress)

void WishesProgress::SetState(int index, int state) {
    if (index < 0 || index >= int(icons.size())) return;
    for (int i = 0; i < index; ++i) IconVisibleStatus(icons[size_t(i)], true);
    const std::string* const sprites[] = {&unknownSprite, &currentSprite, &doneSprite};
    if (state < 0 || state > 2) return Log::Error(this, Format("Unknown variant {0}!", state));
    icons[size_t(index)]->picture = *sprites[state];
}

void WishesProgress::SetIconsVisibleStatus(int n) {
    for (size_t i = 0; i < icons.size(); ++i) IconVisibleStatus(icons[i], int(i) < n);
}

void WishesProgress::OnFrame() {
    if (!horizontalLayoutGroup) return;
    const Ref<Element> row = horizontalLayoutGroup->Get<Element>();
    const auto shown =
        std::count_if(icons.begin(), icons.end(), [](const Ref<Image>& icon) { return icon->GetEntity().Active(); });
    const float gaps = float(shown - 1), icon = float(iconSize);
    float left = -icon / 2, between = 0;
    if (mode == 0) {
        if (gaps > 0) between = (row->Size().x - icon * gaps) / gaps;
    } else if (gaps > 0) {
        row->SetSize({float(padding) + (icon + float(spacing)) * gaps, row->Size().y});
        left = float(padding) - icon / 2;
        between = (row->Size().x - float(padding) - icon * gaps) / gaps;
    } else {
        row->SetSize({icon / 2, row->Size().y});
        left = -icon / 4;
    }
    horizontalLayoutGroup->padding.x = left;
    horizontalLayoutGroup->spacing.x = between;
}
