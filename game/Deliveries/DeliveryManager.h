#pragma once
#include <memory>

#include "game/Common/AbstractSingleton.h"
#include "game/Common/IBootstrapService.h"
#include "game/Deliveries/Delivery.h"

/// Knows all deliveries, also after a restart. When one has arrived, opens its window as soon as nothing else is on the
/// screen.
class DeliveryManager final : public AbstractSingleton<DeliveryManager>, public IBootstrapService {
public:
    /// The new delivery is paused until `SetPaused(false)`. With `silent` it has no card in the HUD.
    Ref<Delivery> Create(Ref<Reward> reward, float deliveryTime, bool silent, bool isRewardPet);
    /// The first delivery of that reward, or null.
    Ref<Delivery> Get(const std::string& id) const;
    /// To be called when its reward was taken. Destroys the delivery.
    void Remove(Ref<Delivery> delivery);
    /// Shows an advert, and if it was watched, lets the delivery arrive `sec` seconds earlier and calls `accelerated`.
    void Accelerate(Ref<Delivery> delivery, float sec, Callback<> accelerated);
    void DoAccelerate(Ref<Delivery> delivery, float sec);
    std::vector<Ref<Delivery>> ActiveDeliveries() const;

    Event<Ref<Delivery>> onAddDelivery, onRemoveDelivery;
    Event<Ref<Delivery>> onDelivered;  // raised once for each delivery, and again after a restart if it was not taken

    bool IsInitialized() const override { return isInitialized; }
    Routine InitializeAsync() override;
    void OnFrame() override;

private:
    void SaveDeliveries() const;
    void LoadDeliveries();
    Ref<Delivery> LastArrived() const;
    Routine ShowArrivals();

    std::vector<std::unique_ptr<Delivery>> deliveries;  // in the order in which they were created
    bool isInitialized = false;
};
