#pragma once
#include "game/Rewards/Reward.h"
#include "game/Shop/IapCardConnection.h"
#include "game/Sound/UniquePetProducts.h"
#include "game/Subscription/PetActivator.h"

/// The product for one special cat. Once the player has bought it, alone or with the others, the cat lives in the
/// house.
class IapUniquePet final : public IapCardConnection, public IUniquePetProduct {
public:
    /// Null when there is no such product.
    static Ref<IapUniquePet> Find(const std::string& iapName);
    /// Buys the cat at its hidden place. No card is shown afterwards, because the player sees the cat come to life.
    void BuyFromScene();

    bool HasPet() const override { return IsClaimed(); }
    std::string SkinId() const override { return pet ? pet->SkinId() : ""; }

    void OnCreated() override;

    // Set in the scene.
    Ref<PetActivator> petActivator;
    Ref<PetReward> pet;
    FIELDS(petActivator, pet)
    void Check(ContentCheck& check) const override;

protected:
    void OnTryBuyItemFromShop(const std::string& placement) override;
    void Announce(bool isNew) override;

private:
    void Bring();
    bool showPanelOnBought = true;
};
