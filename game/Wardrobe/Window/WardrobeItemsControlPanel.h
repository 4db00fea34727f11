#pragma once
// The wardrobe's tabs, one for each type of things.

#include "engine/tween/Tween.h"
#include "engine/ui/Tab.h"
#include "game/Wardrobe/Window/PetWardrobeItemsContainer.h"

/// The looks of one tab; it is on the same entity.
class WardrobePopupButtonVisual final : public Component {
public:
    Ref<Tab> PopupButton() const { return Get<Tab>(); }
    void SetEnableStatusVisual(bool selected);
    /// Disables the tab for good.
    void FullDisable();
    void SetMarkIconStatus(bool isOn) { PopupButton()->hasNews = isOn; }
    void SetItemTypeTextVisibility(bool isOn);

    // Set in the scene.
    std::string term, text;  // name of the type: a term, and the text to use without a translation
    FIELDS(term, text)

private:
    bool isFullDisable = false;
};

/// A type of things with its tab and its list.
struct WardrobeButtonPopupConnector {
    WardrobeItemType type = WardrobeItemType::None;
    Ref<WardrobePopupButtonVisual> wardrobePopupButton;
    Ref<PetWardrobeItemsContainer> wardrobeItemsContainer;
    bool canRemoveItems = true;
    bool canShowItemsCategory = true;
    FIELDS(type, wardrobePopupButton, wardrobeItemsContainer, canRemoveItems, canShowItemsCategory)
};

/// Arranges the tabs. The open one is wide and shows its name, the others are only as wide as their pictures. If there
/// are only a few tabs, all get the same width.
class WardrobeItemsControlPanel final : public Component {
public:
    WardrobeButtonPopupConnector* GetWardrobeConnector(WardrobeItemType type);
    void PlayButtonsAnimation(WardrobeItemType openedContainerType);
    /// How wide the tabs become, in units.
    struct Widths {
        float open = 0, closed = 0;
    };
    Widths WidthsFor(int count) const;

    void OnDisabled() override;

    // Set in the scene.
    std::vector<WardrobeButtonPopupConnector> wardrobeConnector;  // in the order of the tabs
    float containerWidth = 532, leftEdge = 29, spacing = 6;       // units; of the row of tabs
    int minimalButtonScale = 104;                                 // width of a closed tab
    int minimumButtonsForPlayScaleAnimation = 3;                  // with fewer tabs, all have the same width
    float animationDuration = 0.8f;
    FIELDS(wardrobeConnector, containerWidth, leftEdge, spacing, minimalButtonScale,
           minimumButtonsForPlayScaleAnimation, animationDuration)

private:
    /// Sets the widths between `from` (`share` 0) and `to` (`share` 1).
    void Arrange(const std::vector<float>& from, const std::vector<float>& to, float share) const;
    std::vector<WardrobePopupButtonVisual*> ActiveTabs() const;
    Tween buttonsAnimationSequence;
};
