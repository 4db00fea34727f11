#pragma once
#include "game/Rewards/Reward.h"
#include "game/Shop/IapCardConnection.h"
#include "game/Sound/UniquePetProducts.h"
#include "game/Subscription/PetActivator.h"

/// One special cat: once it is paid, by itself or with the others, it lives with the player.
class IapUniquePet final : public IapCardConnection, public IUniquePetProduct {
public:
    /// Null when nobody sells it.
    static Ref<IapUniquePet> Find(const std::string& iapName);
    /// From its place in the house: the cat itself shows that it was bought.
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
