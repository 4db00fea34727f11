#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Button.h"

/// Something with a button that sells: a card of the shop, an offer. The product that listens to it does the rest.
class IHaveButtonBuy {
public:
    virtual ~IHaveButtonBuy() = default;
    // Both carry the placement, under which it is reported.
    Event<std::string> OnShow;
    Event<std::string> OnTryBuy;
};

/// Makes a button of any window one.
class ButtonBuyProvider final : public Component, public IHaveButtonBuy {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnButtonBuy() { OnTryBuy(placement); }

    // Set in the scene.
    Ref<Button> buttonBuy;  // the one beside it when absent
    std::string placement;
    FIELDS(buttonBuy, placement)
};
