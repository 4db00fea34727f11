#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

/// A row of icons, one for each step of a wish. No scene has one yet, because a `WishBox` lists the steps as text.
class WishesProgress final : public Component {
public:
    /// 0 unknown, 1 current, 2 done. All icons before it are shown.
    void SetState(int index, int state);
    /// The first `n` are shown.
    void SetIconsVisibleStatus(int n);

    void OnFrame() override;

    // Set in the scene.
    Ref<Group> horizontalLayoutGroup;
    std::vector<Ref<Image>> icons;  // each is in a frame, which is shown and hidden
    int iconSize = 64, spacing = 36, padding = 32;
    int mode = 0;  // 0: the icons spread over the row; else the row grows
    std::string doneSprite, currentSprite, unknownSprite;
    FIELDS(horizontalLayoutGroup, icons, iconSize, spacing, padding, mode, doneSprite, currentSprite, unknownSprite)

private:
    static void IconVisibleStatus(const Ref<Image>& icon, bool status) {
        icon->GetEntity().Parent()->SetActive(status);
    }
};
