#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Tab.h"
#include "game/Adverts/AdButton.h"
#include "game/Shop/ShopItemCard.h"
#include "game/Views/Menu.h"

/// The shop: one list of cards in parts, which the tabs jump to. Each card is called like the product that it sells.
class IapShop final : public SoundingMenu {
public:
    /// Beginning with its first card, up to the next part.
    struct ShopPart {
        std::string tab, firstCard;
        CurrencyType currency = CurrencyType::None;  // that one can get there
        FIELDS(tab, firstCard, currency)
    };

    void Open();
    void Close();
    /// Without a way back to it.
    void CloseForced();
    METHODS(Open, Close)
    /// What the present scene sells.
    void SetAvailableItems(const std::string& groupName);
    /// Null when the shop has no such card.
    Ref<ShopItemCard> CardOf(const std::string& product) const;
    /// Cards have come or gone.
    void RefreshRect();

    void ScrollToCurrencies(CurrencyType type);
    void ScrollToHalloweenPack() { ScrollTo("HelloweenCatsPack"); }
    /// Brings that card's row to the top.
    void ScrollTo(const std::string& card);
    void ResetScroll();

    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    std::vector<ShopPart> parts;
    std::map<std::string, std::vector<std::string>> iapGroups;  // by scene: tabs of the parts that are open there
    float moveUpSpeed = 3000;                                   // units a second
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
    /// Of the card's row, from the top of the list.
    float DepthOf(const ShopItemCard& card) const;
    void MakeRoomForRoad();
    void HeartsDone();

    std::vector<Shelf> shelves;
    std::map<std::string, Ref<ShopItemCard>> cardsByName;
    Ref<ScrollArea> scrollRect;
    Ref<Opacity> canvasGroup;
    Ref<AdButton> adButton;
    Ref<ShopItemCard> wanted;  // its tab was tapped, and the list is still there
    Tween glide;
    float glideEnd = 0;  // share of the list
    float firstTabX = 0;
};
