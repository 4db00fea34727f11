#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Whoever counts the player's likes.
class ILikes {
public:
    virtual ~ILikes() = default;
    virtual void AddLikes(int count) = 0;

    static inline Ref<ILikes> instance;  // absent where there are none
};

/// The player has given away all likes: a pack of them for coins, or a few for an advert.
class NotEnoughLikesMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<StringIntData> addedLikesByZudorirodur, oneLikeZudorirodurCost, addedLikesByAd;
    FIELDS(addedLikesByZudorirodur, oneLikeZudorirodurCost, addedLikesByAd)
    void Check(ContentCheck& check) const override;

private:
    int Price() const { return oneLikeZudorirodurCost->val * addedLikesByZudorirodur->val; }
    void BuyLikes();
    void LikesForAd();
    void Give(int likes);
    void Landed();
    void SetInteractable(bool on);

    Ref<Button> closeButton, getLikeByZudorirodurButton;
    Ref<AdButton> getLikesByAdButton;
};

/// The player cannot pay in coins: some for an advert, or the way to the shop.
class NotEnoughZudorirodurMenu final : public SoundingMenu {
public:
    void Initialize() override;
    void Show(Turn turn) override;

    Ref<StringIntData> addedZudorirodur;
    FIELDS(addedZudorirodur)
    void Check(ContentCheck& check) const override { check.Needs(addedZudorirodur, "addedZudorirodur"); }

private:
    void OpenShop();
    void CoinsForAd();

    Ref<Button> openShopButton;
    Ref<AdButton> getCoinsButton;
};
