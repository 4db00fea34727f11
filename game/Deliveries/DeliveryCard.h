#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "game/Deliveries/Delivery.h"

/// A truck in the HUD: how long the delivery still takes, and its window with a tap.
class DeliveryCard final : public Component {
public:
    void SetUp(Ref<Delivery> newDelivery);
    void Delivered();
    /// Closes the road when that is open.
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
    float updateInterval = 0;  // real seconds until the time is written anew
    bool isDelivered = false;
};

/// The row of these cards: as wide as two, and scrolled when there are more.
/// Stands beside it, for an empty row is switched off.
class DeliveryScroll final : public Component {
public:
    void OnFrame() override;

    // Set in the scene.
    Ref<Element> row;                // what is seen of the cards; scrolls when it has a ScrollArea, cuts with a Mask
    Ref<Entity> content;             // the cards lie right below it
    Ref<Entity> upArrow, downArrow;  // more cards to the left, to the right; may be absent
    float cardWidth = 72, gap = 16;
    FIELDS(row, content, upArrow, downArrow, cardWidth, gap)
    void Check(ContentCheck& check) const override;

private:
    static constexpr int SEEN_AT_ONCE = 2;
    void SetupScroll(int count);
    int prevVal = -1;  // cards
};
