#pragma once
#include "game/SeasonPass/VavezeviMark.h"
#include "game/Tables/WardrobeItemsDatabase.h"
#include "general/SerializableDictionary.h"

namespace Game::Scripts::Davaroz {

/// A box with something to wear. When the player opens it, it shows what is inside. The player gets that for an advert
/// or a ticket.
class GiftMark final : public VavezeviMark {
public:
    void Init(int newScore, int newCurrScore, Ref<Reward> newReward) override;
    void UpdateScore(float currentScore, bool isForce) override;
    void Claim() override;
    void UpdateVisibility(bool visible) override;
    void OnEnabled() override;
    void OnFrame() override;
    /// The picture from which the thing flies to the wardrobe.
    Ref<Entity> itemIcon() const { return icon ? icon->EntityRef() : nullptr; }
    std::string ItemId() const;

    // Set in the template.
    Module::General::SerializableDictionary<WardrobeItemType, std::string> itemLocKeys;  // terms: "For the head"
    Ref<Entity> rays;  // shown behind the card while the box is closed; placed by the road
    FIELDS(hintLocKey, hint, itemLocKeys, rays)

protected:
    std::string TitleText() const override;

private:
    enum class Content { Closed, Waiting, Offered, Taken };
    void SetContent(Content next, bool isFirst);
    void PlaceButton(bool isOnTop) const;
    void SetItemStatus(WardrobeItemStatus status) const;
    std::optional<Content> shown;
};

}  // namespace Game::Scripts::Davaroz

using Game::Scripts::Davaroz::GiftMark;
