#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Button.h"

/// Something with a button to buy, such as a card in the shop or an offer. It only raises events; the product listens
/// to them and starts the purchase.
class IHaveButtonBuy {
public:
    virtual ~IHaveButtonBuy() = default;
    // Both pass the placement, a name for analytics.
    Event<std::string> OnShow;
    Event<std::string> OnTryBuy;
};

/// Turns a button in any window into such a button.
class ButtonBuyProvider final : public Component, public IHaveButtonBuy {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnButtonBuy() { OnTryBuy(placement); }

    // Set in the scene.
    Ref<Button> buttonBuy;  // when empty: the one on the same entity
    std::string placement;
    FIELDS(buttonBuy, placement)
};
