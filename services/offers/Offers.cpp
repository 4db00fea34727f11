/*
 * Picks the next offer in two steps: one cycle yields the kind of offer, then the cycle of that
 * kind yields ids until the predicate accepts one. All calls share a single OffersSequencer.
 * StartOffers fills it at load through Initialize, and UseConfig replaces the three cycles later
 * but leaves the predicate alone.
 */
#include "services/offers/Offers.h"

#include "general/CircularCollection.h"

namespace Corvale::Offers {

REGISTER(Corvale::Offers::OffersSettings)

namespace {

using Module::General::CircularCollection;
using Module::General::ICircularCollection;
using Module::General::SavableCircularCollection;

struct OffersSequencer {
    Ref<OffersSettings> settings;
    std::unique_ptr<ICircularCollection<OfferType>> offerTypesCycle;
    std::unique_ptr<ICircularCollection<std::string>> iapOffersCycle, rewardsOffersCycle;
    std::function<bool(const std::string&)> canShowPredicate = [](const std::string&) { return true; };

    static OffersSequencer& Get() {
        static OffersSequencer sequencer;
        return sequencer;
    }

    template <class T>
    std::unique_ptr<ICircularCollection<T>> Cycle(const std::vector<T>& list, const std::string& saveKeyPrefix) const {
        // With saves on, the plain cycle is wrapped and its saved state loaded before anyone calls
        // Next. The config id is part of the key, as in offerTypesCycle_default, so ids must
        // differ or configs would share their progress.
        auto cycle = std::make_unique<CircularCollection<T>>(list);
        if (!settings->UseSaves()) return cycle;
        auto saved = std::make_unique<SavableCircularCollection<T>>(std::move(cycle), saveKeyPrefix);
        saved->Load();
        return saved;
    }

    void CreateCycles(const OffersSequencerConfig& config) {
        offerTypesCycle = Cycle(config.OffersCycle, "offerTypesCycle_" + config.Id);
        iapOffersCycle = Cycle(config.IAPOffersCycle, "iapOffersCycle_" + config.Id);
        rewardsOffersCycle = Cycle(config.RewardOffersCycle, "rewardsOffersCycle_" + config.Id);
    }
};

}  // namespace

void Offers::Initialize(Ref<OffersSettings> settings) {
    OffersSequencer& sequencer = OffersSequencer::Get();
    sequencer.settings = settings;
    const OffersSequencerConfig* config = settings->GetDefaultConfig();
    if (!config) Log::Error("[Offers] no config '" + settings->defaultConfigId + "': no offers");
    // An empty config still creates all three cycles, so TryGetNextOffer finds a count of 0 and
    // returns false.
    sequencer.CreateCycles(config ? *config : OffersSequencerConfig());
}

void Offers::UseConfig(const std::string& id) {
    OffersSequencer& sequencer = OffersSequencer::Get();
    // Reads the stored settings, so Initialize must have run before.
    if (const OffersSequencerConfig* config = sequencer.settings->TryGetConfig(id)) sequencer.CreateCycles(*config);
}

bool Offers::TryGetNextOffer(std::string& id) {
    OffersSequencer& sequencer = OffersSequencer::Get();
    id.clear();
    if (!sequencer.offerTypesCycle || sequencer.offerTypesCycle->Count() == 0) return false;
    const OfferType kind = sequencer.offerTypesCycle->Next();
    ICircularCollection<std::string>& offers =
        kind == OfferType::IAPOffer ? *sequencer.iapOffersCycle : *sequencer.rewardsOffersCycle;
    // Count limits the search to one round, which ends even if every offer is refused. With three
    // offers and only the last allowed, the third try returns it. The kind has already moved on,
    // so a failed call is followed by one for the next kind.
    for (int tries = offers.Count(); tries > 0; --tries) {
        id = offers.Next();
        if (sequencer.canShowPredicate(id)) return true;
    }
    return false;
}

void Offers::SetCanShowPredicate(std::function<bool(const std::string&)> canShow) {
    OffersSequencer::Get().canShowPredicate = std::move(canShow);
}

static void StartOffers() {
    Ref<OffersSettings> settings = Assets::Load<OffersSettings>(OffersSettings::AssetName);
    if (!settings) {
        Log::Error("[Offers] no settings: no offers");
        // Initialize reads through the settings at once, so a null result of the load must be
        // replaced first.
        settings = Assets::Settings<OffersSettings>();
    }
    Offers::Initialize(settings);
}
LOAD_HOOK(30, StartOffers)

}  // namespace Corvale::Offers
