/*
 * Arranges a row of tabs and animates their widths when one of them opens. PlayButtonsAnimation
 * notes the present widths of the active tabs and gets the final ones from WidthsFor; Arrange then
 * sets sizes and positions for each share of the way. Tabs whose entity is switched off take no
 * room.
 */
#include "game/Wardrobe/Window/WardrobeItemsControlPanel.h"

#include "engine/platform/Translations.h"
#include "engine/ui/Element.h"

REGISTER(WardrobePopupButtonVisual)
REGISTER(WardrobeItemsControlPanel)

// ---- one tab ----

void WardrobePopupButtonVisual::SetEnableStatusVisual(bool selected) {
    // After FullDisable this changes nothing, so choosing tabs cannot make the tab usable again.
    if (isFullDisable) return;
    if (selected) PopupButton()->Open(true);
    PopupButton()->interactable = !selected;
}

void WardrobePopupButtonVisual::FullDisable() {
    isFullDisable = true;
    PopupButton()->interactable = false;
}

void WardrobePopupButtonVisual::SetItemTypeTextVisibility(bool isOn) {
    PopupButton()->text = isOn ? Translations::Get(term, text) : "";
}

// ---- the row ----

WardrobeButtonPopupConnector* WardrobeItemsControlPanel::GetWardrobeConnector(WardrobeItemType type) {
    // The result points into `wardrobeConnector`, so do not keep it while that vector changes.
    return FindFirst(wardrobeConnector, [&](const WardrobeButtonPopupConnector& one) { return one.type == type; });
}

std::vector<WardrobePopupButtonVisual*> WardrobeItemsControlPanel::ActiveTabs() const {
    std::vector<WardrobePopupButtonVisual*> tabs;
    for (const WardrobeButtonPopupConnector& one : wardrobeConnector)
        if (one.wardrobePopupButton->GetEntity().ActiveSelf()) tabs.push_back(one.wardrobePopupButton.Get());
    return tabs;
}

WardrobeItemsControlPanel::Widths WardrobeItemsControlPanel::WidthsFor(int count) const {
    const float gaps = spacing * float(count - 1);
    if (count < minimumButtonsForPlayScaleAnimation) {
        // The maximum prevents a division by zero when no tab is active.
        const float equal = containerWidth / float(std::max(count, 1)) - gaps;
        return {equal, equal};
    }
    // The open tab gets what the others leave. With the default values and 4 tabs: 532 - 3 * 104 -
    // 3 * 6 = 202.
    return {containerWidth - float((count - 1) * minimalButtonScale) - gaps, float(minimalButtonScale)};
}

void WardrobeItemsControlPanel::PlayButtonsAnimation(WardrobeItemType opened) {
    // Two animations must not set the same widths; the new one goes on from where the old one
    // stopped.
    buttonsAnimationSequence.Stop();
    const std::vector<WardrobePopupButtonVisual*> tabs = ActiveTabs();
    const Widths widths = WidthsFor(int(tabs.size()));
    const bool shareRow = int(tabs.size()) < minimumButtonsForPlayScaleAnimation;
    const WardrobeButtonPopupConnector* open = GetWardrobeConnector(opened);

    std::vector<float> from, to;
    for (WardrobePopupButtonVisual* tab : tabs) {
        from.push_back(tab->Get<Element>()->size.x);
        to.push_back(open && open->wardrobePopupButton == tab ? widths.open : widths.closed);
        tab->SetItemTypeTextVisibility(shareRow);
    }
    if (shareRow || !GetEntity().Active()) return Arrange(from, to, 1);
    // Copies both lists, because the animation runs on after this method has returned.
    const auto arrange = [this, from, to](float share) { Arrange(from, to, share); };
    buttonsAnimationSequence = Tween::Share(this, animationDuration, arrange).With(Ease::Linear).OnRealTime();
    if (!open) return;
    const Ref<WardrobePopupButtonVisual> tab = open->wardrobePopupButton;
    // The name appears only at the end, when the tab has its full width.
    buttonsAnimationSequence.Then({tab.Get(), [tab] { tab->SetItemTypeTextVisibility(true); }});
}

// Brings the tabs to their final widths, instead of leaving them halfway.
void WardrobeItemsControlPanel::OnDisabled() { buttonsAnimationSequence.Finish(); }

void WardrobeItemsControlPanel::Arrange(const std::vector<float>& from, const std::vector<float>& to,
                                        float share) const {
    const std::vector<WardrobePopupButtonVisual*> tabs = ActiveTabs();
    float left = leftEdge;
    // The number of active tabs may change during the animation, so only tabs that have a target
    // width are touched.
    for (size_t i = 0; i < std::min(tabs.size(), to.size()); ++i) {
        Element& element = *tabs[i]->Get<Element>();
        element.size.x = Blend(from[i], to[i], share);
        // The position is the middle of the tab: with a left edge of 29 and a width of 202 it is
        // 130, and the next tab begins at 237.
        element.position.x = left + element.size.x / 2;
        left += element.size.x + spacing;
    }
}
