#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"
#include "game/Menus/SocialMediaMenu.h"

namespace Game::Scripts::Menus::CrossPromoScroll {

/// Another game of ours.
struct CrossPromoItemSettings {
    std::string Name;  // for analytics
    std::string UrlAndroid, UrlIOS;
    bool IsNew = false;
    std::string card;  // of the window
    FIELDS(Name, UrlAndroid, UrlIOS, IsNew, card)
};

/// Its card: the picture hops now and then, and a tap leads to its page.
class CrossPromoItem final : public Component {
public:
    /// The player follows it.
    Event<> OnPlayButtonClick;

    void SetUp(const CrossPromoItemSettings& settings);
    void PlayAnimationWithDelay(float delay);
    void GoToURL();
    const std::string& GetPlatformSpecificUrl() const { return crossPromoItemSettings.UrlAndroid; }
    void OnDisabled() override;

private:
    void Play();
    CrossPromoItemSettings crossPromoItemSettings;
    RoutineHandle tweenAnimationCall;
};

class CrossPromoScrollMenu final : public Menu {
public:
    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void LaunchItemsAnimation() const;

    // Set in the scene.
    std::vector<CrossPromoItemSettings> games;
    float delayStepToAnimateItems = 4, firstOpenScrollBarUpdateTime = 0.2f;  // seconds
    FIELDS(games, delayStepToAnimateItems, firstOpenScrollBarUpdateTime)

private:
    void Close();
    Routine AnimateScrollbarToZero(float duration);
    std::vector<Ref<CrossPromoItem>> crossPromoItems;
    Ref<ScrollArea> scrollbar;
    RoutineHandle scrolling;
    bool wasOpened = false;
};

class CrossPromoNotify final : public NotifyButton {
    const char* SaveKey() const override { return "CrossPromoNotify"; }
    void Open() const override;
};

/// One of the games, drawn by lot.
class CrossPromoMenu final : public Menu {
public:
    struct PromoSettings {
        std::string name, urlAndroid, urlIOS, image;
        int durationOffsetAnimatorPlayTime = 0;  // seconds until it hops
        FIELDS(name, urlAndroid, urlIOS, image, durationOffsetAnimatorPlayTime)
    };
    void Initialize() override;
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void PlaySound() { uiSoundWindowComponent.ButtonTapSoundPlay(); }
    void GoToURL();
    void GoToURLOf(int index) { currPromo = index, GoToURL(); }
    void OnDisabled() override;

    std::vector<PromoSettings> promos;
    FIELDS(promos)

private:
    void Hop() const;
    Ref<Image> image;
    int currPromo = -1;
    std::vector<RoutineHandle> tweens;
};

}  // namespace Game::Scripts::Menus::CrossPromoScroll

using Game::Scripts::Menus::CrossPromoScroll::CrossPromoScrollMenu;
