#pragma once
#include "engine/ui/Image.h"
#include "game/Offers/OfferMenus.h"
#include "game/Unlocking/AdOrTicketMenu.h"
#include "general/CircularCollection.h"

/// The outfits that are offered, one after another.
class OutfitOfferConfig final : public Asset {
public:
    struct OutfitOfferItemConfig {
        std::string Id;            // id of the thing to wear
        std::string OutfitSprite;  // picture of a character who wears it
        FIELDS(Id, OutfitSprite)
        bool operator==(const OutfitOfferItemConfig&) const = default;
    };
    std::string SaveKeyPrefix;
    std::vector<OutfitOfferItemConfig> Items;
    FIELDS(SaveKeyPrefix, Items)
};

/// "Outfit of the day": offers something to wear for an advert or a ticket.
class OutfitOfferMenu final : public AdOrTicketMenu, public IOffer {
public:
    OutfitOfferMenu() { placement = "rew_skin_offer"; }
    bool CanShowAsOffer() const override;
    static bool IsItemAvailableForUnlock(const std::string& id);

    void Initialize() override;
    void Show(Turn turn) override;

    Ref<OutfitOfferConfig> _config;
    FIELDS(_config)
    void Check(ContentCheck& check) const override;

protected:
    bool CanWatch() const override;
    bool CanPay() const override { return !itemId.empty(); }
    void PayWithTickets() override;
    void Give() override;
    void ReportAdvert() override;

private:
    using Item = OutfitOfferConfig::OutfitOfferItemConfig;
    bool ChooseNext();
    void Close();

    std::unique_ptr<Module::General::SavableCircularCollection<Item>> items;
    std::string itemId;
    Ref<Image> _outfitIcon, _itemIcon;
};
