#pragma once
// The wardrobe's tabs, one for each kind of things.

#include "engine/tween/Tween.h"
#include "engine/ui/Tab.h"
#include "game/Wardrobe/Window/PetWardrobeItemsContainer.h"

/// Stands beside a tab.
class WardrobePopupButtonVisual final : public Component {
public:
    Ref<Tab> PopupButton() const { return Get<Tab>(); }
    void SetEnableStatusVisual(bool selected);
    /// Closed for good.
    void FullDisable();
    void SetMarkIconStatus(bool isOn) { PopupButton()->hasNews = isOn; }
    void SetItemTypeTextVisibility(bool isOn);

    // Set in the scene.
    std::string term, text;  // what the kind is called
    FIELDS(term, text)

private:
    bool isFullDisable = false;
};

/// A kind of things with its tab and its list.
struct WardrobeButtonPopupConnector {
    WardrobeItemType type = WardrobeItemType::None;
    Ref<WardrobePopupButtonVisual> wardrobePopupButton;
    Ref<PetWardrobeItemsContainer> wardrobeItemsContainer;
    bool canRemoveItems = true;
    bool canShowItemsCategory = true;
    FIELDS(type, wardrobePopupButton, wardrobeItemsContainer, canRemoveItems, canShowItemsCategory)
};

/// The open tab is wide and says what it holds, the others are as narrow as their pictures. A few share the row.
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
    float containerWidth = 532, leftEdge = 29, spacing = 6;       // of the row, in units
    int minimalButtonScale = 104;                                 // width of a closed tab
    int minimumButtonsForPlayScaleAnimation = 3;                  // fewer share the row
    float animationDuration = 0.8f;
    FIELDS(wardrobeConnector, containerWidth, leftEdge, spacing, minimalButtonScale,
           minimumButtonsForPlayScaleAnimation, animationDuration)

private:
    /// `share` of the way from the widths they had to those they get.
    void Arrange(const std::vector<float>& from, const std::vector<float>& to, float share) const;
    std::vector<WardrobePopupButtonVisual*> ActiveTabs() const;
    Tween buttonsAnimationSequence;
};
