#pragma once
// How voices and telephone know what is sold, without knowing the shop.

#include "engine/Prelude.h"

/// Sells one special cat.
class IUniquePetProduct {
public:
    virtual ~IUniquePetProduct() = default;
    virtual bool HasPet() const = 0;
    virtual std::string SkinId() const = 0;

    static inline std::vector<Ref<IUniquePetProduct>> all;
    /// Of a cat that can still be bought; of any when all have moved in, empty without any.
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
    /// Of any cat, whether the player has it or not; empty without any.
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

/// Sells all of them together. Without one the telephone never rings.
class IUniquePetsPack {
public:
    virtual ~IUniquePetsPack() = default;
    virtual bool IsPackClaimed() const = 0;
    /// Asks the store.
    virtual void BuyPack() = 0;
    Event<> OnBeforeTryBuy;  // its price may still fall
    Event<> onPackClaimed;

    static inline Ref<IUniquePetsPack> instance;
};
