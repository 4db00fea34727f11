#pragma once
// Interfaces through which the voices and the telephone learn which special cats are sold, without including the shop.

#include "engine/Prelude.h"

/// The product for one special cat.
class IUniquePetProduct {
public:
    virtual ~IUniquePetProduct() = default;
    virtual bool HasPet() const = 0;
    virtual std::string SkinId() const = 0;

    static inline std::vector<Ref<IUniquePetProduct>> all;
    /// Skin of a random cat that the player can still buy, or of any if the player has all. Empty when there are none.
    static std::string AnyMissing() {
        std::vector<std::string> missing, known;
        for (const Ref<IUniquePetProduct>& product : all) {
            if (!product) continue;
            known.push_back(product->SkinId());
            if (!product->HasPet()) missing.push_back(product->SkinId());
        }
        const std::vector<std::string>& choice = missing.empty() ? known : missing;
        return choice.empty() ? "" : choice[size_t(Random::Range(0, int(choice.size())))];
    }
    /// Skin of a random cat, whether the player has it or not. Empty when there are none.
    static std::string Any() {
        const Ref<IUniquePetProduct> product = all.empty() ? nullptr : all[size_t(Random::Range(0, int(all.size())))];
        return product ? product->SkinId() : "";
    }
    static bool IsMissing(const std::string& skinId) {
        return !FindFirst(all, [&](const Ref<IUniquePetProduct>& product) {
            return product && product->SkinId() == skinId && product->HasPet();
        });
    }
};

/// The product for all special cats together. Without it the telephone never rings.
class IUniquePetsPack {
public:
    virtual ~IUniquePetsPack() = default;
    virtual bool IsPackClaimed() const = 0;
    virtual std::string PackPrice() const = 0;  // empty while it is not known
    /// Starts the purchase.
    virtual void BuyPack() = 0;
    Event<> OnBeforeTryBuy;  // raised before the purchase, so that a lower price can still be set
    Event<> onPackClaimed;

    static inline Ref<IUniquePetsPack> instance;
};
