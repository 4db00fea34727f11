#pragma once
#include "game/SeasonPass/VavezeviMark.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "general/SerializableDictionary.h"

namespace Game::Scripts::Davaroz {

/// A box with something to wear. Opened, it shows what is in it; that can then be had for an advert or a ticket.
class GiftMark final : public VavezeviMark {
public:
    void Init(int newScore, int newCurrScore, Ref<Reward> newReward) override;
    void UpdateScore(float currentScore, bool isForce) override;
    void Claim() override;
    void UpdateVisibility(bool visible) override;
    void OnEnabled() override;
    void OnFrame() override;
    /// From where the thing flies to the wardrobe.
    Ref<Entity> itemIcon() const { return icon ? icon->EntityRef() : nullptr; }
    std::string ItemId() const;

    // Set in the template.
    Module::General::SerializableDictionary<WardrobeItemType, std::string> itemLocKeys;  // terms: "For the head"
    Ref<Entity> rays;  // behind the card while the box waits; the road places them
    FIELDS(hintLocKey, hint, itemLocKeys, rays)

protected:
    std::string TitleText() const override;

private:
    enum class Content { Closed, Waiting, Offered, Taken };
    void SetContent(Content next, bool isFirst);
    void SetItemStatus(WardrobeItemStatus status) const;
    std::optional<Content> shown;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::GiftMark;
