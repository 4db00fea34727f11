#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"
#include "game/Look/Panel.h"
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

/// The games side by side on the whole screen; whoever cannot choose takes the one that was drawn by lot.
class CrossPromoMenu final : public Menu {
public:
    struct PromoSettings {
        std::string name;  // for analytics
        std::string urlAndroid, urlIOS;
        std::string image;
        Ref<Element> card;
        int durationOffsetAnimatorPlayTime = 0;  // seconds until its picture hops
        FIELDS(name, urlAndroid, urlIOS, image, card, durationOffsetAnimatorPlayTime)
    };
    void Initialize() override;
    void Open();
    /// As it was left: without a new lot, and the banner stays.
    void ShowSimple();
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void PlaySound() { uiSoundWindowComponent.ButtonTapSoundPlay(); }
    /// To the page of the one that was drawn, or of that one.
    void GoToURL();
    void GoToURL(int index);
    METHODS(Open, ShowSimple)

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Image> image;  // of the one that was drawn
    Ref<Panel> backMoveImage;
    float xSpeed = -0.5f;  // steps of its pattern a second, to the left
    Ref<Element> parent;   // whose width the cards share
    std::vector<PromoSettings> promos;
    FIELDS(image, backMoveImage, xSpeed, parent, promos)
    void Check(ContentCheck& check) const override;

private:
    int currPromo = -1;
    bool isSimple = false;
    std::vector<RoutineHandle> tweens;
};

}  // namespace Game::Scripts::Menus::CrossPromoScroll

using Game::Scripts::Menus::CrossPromoScroll::CrossPromoScrollMenu;
