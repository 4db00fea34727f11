#pragma once
#include <memory>

#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Deliveries/Delivery.h"

/// Knows all that is on its way, also after a restart, and opens the window of what has
/// arrived as soon as the player is free.
class DeliveryManager final : public AbstractSingleton<DeliveryManager>, public IBootstrapService {
public:
    /// It waits for `SetPaused(false)`. Without a card when `silent`.
    Ref<Delivery> Create(Ref<Reward> reward, float deliveryTime, bool silent, bool isRewardPet);
    /// The first one of that reward; null when there is none.
    Ref<Delivery> Get(const std::string& id) const;
    /// Its reward was taken. It is gone afterwards.
    void Remove(Ref<Delivery> delivery);
    /// Sooner, for an advert. `accelerated` comes only when that was watched.
    void Accelerate(Ref<Delivery> delivery, float sec, Callback<> accelerated);
    void DoAccelerate(Ref<Delivery> delivery, float sec);
    std::vector<Ref<Delivery>> ActiveDeliveries() const;

    Event<Ref<Delivery>> onAddDelivery, onRemoveDelivery;
    Event<Ref<Delivery>> onDelivered;  // once for each, and once more after a restart

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;

private:
    void SaveDeliveries() const;
    void LoadDeliveries();
    void ShowArrived(Ref<Delivery> delivery) const;

    std::vector<std::unique_ptr<Delivery>> deliveries;  // in the order in which they were sent
    bool isInitialized = false;
};
