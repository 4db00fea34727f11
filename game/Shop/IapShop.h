#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Tab.h"
#include "game/Adverts/AdButton.h"
#include "game/Shop/ShopItemCard.h"
#include "game/Views/Menu.h"

/// The shop window: one list of cards in several parts. A tab scrolls to each part. Each card is named after its
/// product.
class IapShop final : public SoundingMenu {
public:
    /// A part of the list. It goes from its first card to the beginning of the next part.
    struct ShopPart {
        std::string tab, firstCard;
        CurrencyType currency = CurrencyType::None;  // the currency that is sold there
        FIELDS(tab, firstCard, currency)
    };

    void Open();
    void Close();
    /// Closes the shop so that closing another window does not lead back to it.
    void CloseForced();
    METHODS(Open, Close)
    /// Chooses what the present scene sells.
    void SetAvailableItems(const std::string& groupName);
    /// Null when the shop has no such card.
    Ref<ShopItemCard> CardOf(const std::string& product) const;
    /// To be called when cards were shown or hidden.
    void RefreshRect();

    void ScrollToCurrencies(CurrencyType type);
    void ScrollToHalloweenPack() { ScrollTo("HelloweenCatsPack"); }
    /// Scrolls until that card's row is at the top.
    void ScrollTo(const std::string& card);
    void ResetScroll();

    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    std::vector<ShopPart> parts;
    // For each scene the tabs of the parts that are available there.
    std::map<std::string, std::vector<std::string>> iapGroups;
    float moveUpSpeed = 3000;  // units a second
    Curve moveUpEase = Ease::OutQuad;
    float hideFadeShopDuration = 0.5f;
    int adProgress = 3;  // hearts for an advert
    FIELDS(parts, iapGroups, moveUpSpeed, moveUpEase, hideFadeShopDuration, adProgress)
    void Check(ContentCheck& check) const override;

private:
    struct Shelf {
        Ref<Tab> tab;
        std::vector<Ref<ShopItemCard>> cards;
        CurrencyType currency = CurrencyType::None;
        bool isOpen = true;  // in the present scene
        Ref<ShopItemCard> First() const;
    };
    void FillShelves();
    void AddCard(const Ref<Card>& card);
    void BuyHearts();
    void GlideTo(Ref<ShopItemCard> card);
    void Scrolled();
    /// Distance of the card's row from the top of the list.
    float DepthOf(const ShopItemCard& card) const;
    void MakeRoomForRoad();
    void HeartsDone();

    std::vector<Shelf> shelves;
    std::map<std::string, Ref<ShopItemCard>> cardsByName;
    Ref<ScrollArea> scrollRect;
    Ref<Opacity> canvasGroup;
    Ref<AdButton> adButton;
    Ref<ShopItemCard> wanted;  // first card of the part whose tab was tapped, until the player scrolls on
    Tween glide;
    float glideEnd = 0;  // share of the list
    float firstTabX = 0;
};
