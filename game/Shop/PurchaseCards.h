#pragma once
#include <deque>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Economy/CurrencyManager.h"

/// Picture and title of something that was bought.
struct CardFace {
    std::string picture, title;
};

/// A white card that shows what was bought, for three seconds or until the player taps it.
class PanelSuccessPurchased final : public Component {
public:
    void Show(const CardFace& face);
    /// Whether the card was shown long enough or was tapped.
    bool WasShown() const { return isTapped || Time::RealNow() >= shownUntil; }
    void OnTap() { isTapped = true; }
    METHODS(OnTap)
    /// Lets the card shrink and disappear.
    void PlayHide();
    Ref<Entity> Picture() const { return image ? image->EntityRef() : nullptr; }

    // Set in the template.
    float shownDelay = 3;  // real seconds
    Ref<Image> image;
    Ref<Label> text;
    Ref<Entity> shade;  // darkens what is behind the card
    FIELDS(shownDelay, image, text, shade)

private:
    double shownUntil = 0;
    bool isTapped = false;
};

/// Shows a card for each purchase, one after the other. A purchase may be confirmed at any time and without the shop
/// being open, so this is on a layer that is always active.
class PurchaseCards final : public AbstractSingleton<PurchaseCards> {
public:
    void ShowImagePurchase(const CardFace& face) { Add({face, 0, 0}); }
    /// Also lets tickets fly to their counter. They are in the balance already, but the counters show them only when
    /// they have landed.
    void ShowTicketsPurchase(const CardFace& face, int flyCount) { Add({face, flyCount, 0}); }
    /// The hearts are added when their card is shown, so that the player sees the road move. Until then they are saved,
    /// so that the next start would add them.
    void ShowHeartsPurchase(const CardFace& face, int hearts);
    bool IsBusy() const { return isBusy; }

    /// Raised before and after a card with hearts, so that the shop can make room for the road.
    Event<> OnHeartsShown, OnHeartsDone;

    // Set in the scene.
    Ref<Entity> panel;  // template of the card
    FIELDS(panel)

private:
    struct Request {
        CardFace face;
        int flyCount;
        int hearts;
    };
    void Add(const Request& request);
    Routine ShowAll();
    Routine ShowOne(Request request);
    void OpenRoad();
    void GiveHearts(int hearts, const Ref<Entity>& from);

    std::deque<Request> queue;
    bool isBusy = false;
};
