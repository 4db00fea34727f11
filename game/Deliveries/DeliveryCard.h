#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "game/Deliveries/Delivery.h"

/// A truck in the HUD that shows how long a delivery still takes. A tap opens the window of the delivery.
class DeliveryCard final : public Component {
public:
    void SetUp(Ref<Delivery> newDelivery);
    void Delivered();
    /// Opens the window of the delivery, and closes the hearts road if that is open.
    void ShowInfo();
    Ref<Delivery> delivery() const { return shown; }

    void OnCreated() override;
    void OnFrame() override;

    // Set in the template.
    std::string getNowKey = "loc_key_get_now";
    Ref<Label> lblTime;
    Ref<Entity> truckImage;  // where the truck of a new delivery drives to
    FIELDS(getNowKey, lblTime, truckImage)
    void Check(ContentCheck& check) const override { check.Needs(lblTime, "lblTime"); }

private:
    void Localize();
    Ref<Delivery> shown;
    float updateInterval = 0;  // real seconds until the shown time is updated
    bool isDelivered = false;
};

/// Arranges these cards in a row that is at most two cards wide and scrolls when there are more. This component must
/// not be on the row itself, because it disables an empty row.
class DeliveryScroll final : public Component {
public:
    void OnFrame() override;

    // Set in the scene.
    Ref<Element> row;     // the visible part of the row; may have a ScrollArea to scroll and a Mask to clip the cards
    Ref<Entity> content;  // parent of the cards
    Ref<Entity> upArrow, downArrow;  // shown when there are more cards to the left or right; may be absent
    float cardWidth = 72, gap = 16;
    FIELDS(row, content, upArrow, downArrow, cardWidth, gap)
    void Check(ContentCheck& check) const override;

private:
    static constexpr int SEEN_AT_ONCE = 2;
    void SetupScroll(int count);
    int prevVal = -1;  // number of cards
};
