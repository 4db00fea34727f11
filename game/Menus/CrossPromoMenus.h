#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"
#include "game/Look/Panel.h"
#include "game/Menus/SocialMediaMenu.h"

namespace Game::Scripts::Menus::CrossPromoScroll {

/// Another game by the same makers.
struct CrossPromoItemSettings {
    std::string Name;  // for analytics
    std::string UrlAndroid, UrlIOS;
    bool IsNew = false;
    std::string card;  // name of its card in the window
    FIELDS(Name, UrlAndroid, UrlIOS, IsNew, card)
};

/// The card of such a game. Its picture hops now and then, and a tap opens the game's web page.
class CrossPromoItem final : public Component {
public:
    /// Raised when the player taps the card.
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

/// Shows the games side by side on the whole screen, and one of them, chosen at random, in a large picture.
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
    /// Opens the window as it was, without choosing another game and without hiding the banner.
    void ShowSimple();
    void Show(Turn turn) override;
    void Hide(Turn turn) override;
    void PlaySound() { uiSoundWindowComponent.ButtonTapSoundPlay(); }
    /// Opens the web page of the chosen game, or of the one with that index.
    void GoToURL();
    void GoToURL(int index);
    METHODS(Open, ShowSimple)

    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Image> image;  // picture of the chosen game
    Ref<Panel> backMoveImage;
    float xSpeed = -0.5f;  // steps of its pattern a second, to the left
    Ref<Element> parent;   // the cards share the width of this element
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
