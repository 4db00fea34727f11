#pragma once
#include <deque>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Common/AbstractSingleton.h"
#include "game/Economy/CurrencyManager.h"

/// What a purchase looks like.
struct CardFace {
    std::string picture, title;
};

/// A white card with what was bought, for three seconds or until a tap.
class PanelSuccessPurchased final : public Component {
public:
    void Show(const CardFace& face);
    /// Long enough, or tapped.
    bool WasShown() const { return isTapped || Time::RealNow() >= shownUntil; }
    void OnTap() { isTapped = true; }
    METHODS(OnTap)
    /// Shrinks, and is gone.
    void PlayHide();
    Ref<Entity> Picture() const { return image ? image->EntityRef() : nullptr; }

    // Set in the template.
    float shownDelay = 3;  // real seconds
    Ref<Image> image;
    Ref<Label> text;
    Ref<Entity> shade;  // darkens what lies behind it
    FIELDS(shownDelay, image, text, shade)

private:
    double shownUntil = 0;
    bool isTapped = false;
};

/// Shows one purchase after the other, whichever window is open, or none: the shop need not be, and what was ordered
/// elsewhere is paid at any time. Stands on a layer that is always on.
class PurchaseCards final : public AbstractSingleton<PurchaseCards> {
public:
    void ShowImagePurchase(const CardFace& face) { Add({face, 0, 0}); }
    /// The tickets are in the balance already; the counters show them once they have landed.
    void ShowTicketsPurchase(const CardFace& face, int flyCount) { Add({face, flyCount, 0}); }
    /// Hearts are counted when their card is shown, so that the road can be seen running. Until then they wait where
    /// the next start would find them, too.
    void ShowHeartsPurchase(const CardFace& face, int hearts);
    bool IsBusy() const { return isBusy; }

    /// A hearts card is coming up, and gone: the shop makes room for the road.
    Event<> OnHeartsShown, OnHeartsDone;

    // Set in the scene.
    Ref<Entity> panel;  // the card's template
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
