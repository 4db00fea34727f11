#pragma once

#include "engine/Prelude.h"

namespace Corvale::Offers {

enum class OfferType { IAPOffer, RewardOffer };
DESCRIBE_ENUM(OfferType, IAPOffer, RewardOffer)

/// The order of the kinds of offers, and the order of the offers within each kind.
struct OffersSequencerConfig {
    std::string Id;
    std::vector<OfferType> OffersCycle;
    std::vector<std::string> IAPOffersCycle;
    std::vector<std::string> RewardOffersCycle;
    FIELDS(Id, OffersCycle, IAPOffersCycle, RewardOffersCycle)
};

class OffersSettings final : public Asset {
public:
    static constexpr const char* AssetName = "CorvaleOffersSettings";

    std::string defaultConfigId = "default";
    bool useSaves = true;  // after a restart the order continues where it stopped
    std::vector<OffersSequencerConfig> configs;
    FIELDS(defaultConfigId, useSaves, configs)

    bool UseSaves() const { return useSaves; }
    /// Null when there is none.
    const OffersSequencerConfig* GetDefaultConfig() const { return TryGetConfig(defaultConfigId); }
    const OffersSequencerConfig* TryGetConfig(const std::string& id) const {
        for (const OffersSequencerConfig& config : configs)
            if (config.Id == id) return &config;
        return nullptr;
    }

    void Check(ContentCheck& check) const override {
        check.That(GetDefaultConfig(), "the default config is missing");
        for (const OffersSequencerConfig& config : configs)
            for (const OfferType type : config.OffersCycle)
                check.That(!(type == OfferType::IAPOffer ? config.IAPOffersCycle : config.RewardOffersCycle).empty(),
                           "config '" + config.Id + "' names a kind without offers");
    }
};

}  // namespace Corvale::Offers
