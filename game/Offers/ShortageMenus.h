#pragma once
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Counts the player's likes; the park implements it.
class ILikes {
public:
    virtual ~ILikes() = default;
    virtual void AddLikes(int count) = 0;

    static inline Ref<ILikes> instance;  // null outside of the park
};

/// Opens when the player has no likes left. Sells a pack of likes for coins, or gives a few for an advert.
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

/// Opens when the player has too few coins. Gives some for an advert, or leads to the shop.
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
