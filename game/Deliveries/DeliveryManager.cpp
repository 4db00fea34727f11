#include "game/Deliveries/DeliveryManager.h"

#include <algorithm>

#include "game/Actions/GameActionsManager.h"
#include "game/Adverts/RewardAds.h"
#include "game/Common/StringConstants.h"
#include "game/Deliveries/DeliveryMenu.h"
#include "game/Economy/TimeManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Rewards/RewardsManager.h"
#include "game/Saving/Saved.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Views/UIManager.h"
#include "services/master/analytics/Analytics.h"

REGISTER(DeliveryManager)

namespace {

/// The saved values of one delivery. The keys contain its place in the list.
struct SavedDelivery {
    explicit SavedDelivery(int place) : number(std::to_string(place)) {}
    std::string number;
    Saved<std::string> rewardId{StringConstants::DELIVERY_REWARD_ID + number};
    Saved<DateTime> time{StringConstants::DELIVERY_TIME + number};
    Saved<float> initialTimeSec{StringConstants::INIT_TIME_SEC + number};
    Saved<int> silent{StringConstants::SILENT_STATE + number};
};

Saved<int> CountOfDeliveries() { return {StringConstants::NUMBER_OF_ACTIVE_DELIVERIES}; }

}  // namespace

Routine DeliveryManager::InitializeAsync() {
    InitializeInstance();
    LoadDeliveries();
    StartTask(this, ShowArrivals());
    isInitialized = true;
    co_return;
}

void DeliveryManager::LoadDeliveries() {
    constexpr int most = 1000;  // limits the loop, because a damaged number must not hold up the start
    constexpr float secondsWithoutTime = 30, longest = 30 * 86400;
    deliveries.clear();
    for (int i = 0; i < std::min(CountOfDeliveries().Get(), most); ++i) {
        const SavedDelivery saved(i);
        if (!saved.rewardId.Exists()) continue;
        const std::string id = saved.rewardId.Get();
        const Ref<Reward> reward = RewardsManager::Instance()->Get(id);
        if (!reward) {
            Log::Error(this, "[LoadDeliveries] Reward " + id + " is not found");
            continue;
        }
        DateTime due = saved.time.Get();
        const float wholeTime = std::clamp(saved.initialTimeSec.Get(), 0.0f, longest);
        if (due == DateTime{}) due = TimeManager::UtcNow() + TimeSpan::Seconds(secondsWithoutTime);
        // If the device's clock was set back, the delivery must not take longer than its whole time.
        if (saved.initialTimeSec.Exists()) due = std::min(due, TimeManager::UtcNow() + TimeSpan::Seconds(wholeTime));
        deliveries.push_back(std::make_unique<Delivery>(reward, due, wholeTime));
        deliveries.back()->silent = saved.silent.Get() == 1;
    }
}

void DeliveryManager::SaveDeliveries() const {
    CountOfDeliveries().Set(int(deliveries.size()));
    for (size_t i = 0; i < deliveries.size(); ++i) {
        const SavedDelivery saved{int(i)};
        saved.rewardId.Set(deliveries[i]->reward->id());
        saved.time.Set(deliveries[i]->deliveryTime);
        saved.initialTimeSec.Set(deliveries[i]->initialTimeSec());
        saved.silent.Set(deliveries[i]->silent);
    }
}

Ref<Delivery> DeliveryManager::Create(Ref<Reward> reward, float deliveryTime, bool silent, bool isRewardPet) {
    deliveries.push_back(
        std::make_unique<Delivery>(reward, TimeManager::UtcNow() + TimeSpan::Seconds(deliveryTime), deliveryTime));
    const Ref<Delivery> delivery = deliveries.back().get();
    delivery->SetPaused(true);
    delivery->silent = silent;
    delivery->isRewardPet = isRewardPet;
    onAddDelivery(delivery);
    SaveDeliveries();
    Events<GameEvents>::Invoke(GameEvents::OnNewDelivery, delivery);
    return delivery;
}

Ref<Delivery> DeliveryManager::Get(const std::string& id) const {
    for (const auto& delivery : deliveries)
        if (delivery->reward && delivery->reward->id() == id) return delivery.get();
    return nullptr;
}

std::vector<Ref<Delivery>> DeliveryManager::ActiveDeliveries() const {
    std::vector<Ref<Delivery>> active;
    for (const auto& delivery : deliveries) active.push_back(delivery.get());
    return active;
}

void DeliveryManager::Remove(Ref<Delivery> delivery) {
    if (!delivery) return Log::Error(this, "delivery == null");
    const auto isIt = [&](const std::unique_ptr<Delivery>& one) { return one.get() == delivery.Get(); };
    if (std::none_of(deliveries.begin(), deliveries.end(), isIt)) return;
    onRemoveDelivery(delivery);
    std::erase_if(deliveries, isIt);
    SaveDeliveries();
}

void DeliveryManager::DoAccelerate(Ref<Delivery> delivery, float sec) {
    delivery->ReduceTime(sec);
    SaveDeliveries();
}

void DeliveryManager::Accelerate(Ref<Delivery> delivery, float sec, Callback<> accelerated) {
    const auto watched = [this, delivery, sec, accelerated](bool isRewarded) {
        using namespace Corvale::Master;
        if (!isRewarded || !delivery) return;
        DoAccelerate(delivery, sec);
        accelerated();
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, "reward_watch", "delivery");
    };
    RewardAds::ShowRewardedWithWindow({this, watched}, "rew_petdelivery_main_window");
}

void DeliveryManager::OnFrame() {
    for (size_t i = 0; i < deliveries.size(); ++i) {
        const Ref<Delivery> delivery = deliveries[i].get();
        delivery->Update();
        if (!delivery->delivered() || delivery->handled) continue;
        delivery->handled = true;
        onDelivered(delivery);
    }
}

Ref<Delivery> DeliveryManager::LastArrived() const {
    const auto last =
        std::find_if(deliveries.rbegin(), deliveries.rend(), [](const auto& one) { return one->handled; });
    return last == deliveries.rend() ? nullptr : last->get();
}

/// Opens the window again and again, until the player has taken all that has arrived.
Routine DeliveryManager::ShowArrivals() {
    const auto isDue = [this] {
        return LastArrived() && GameActionsManager::Allowed(&GameActionsManager::showDeliveryMenu);
    };
    while (true) {
        AWAIT(QueueUp(SelfOpening::NewFriend, isDue));
        const Ref<DeliveryMenu> menu = UIManager::Instance()->GetView<DeliveryMenu>();
        if (!menu) co_return;
        menu->SetDelivery(LastArrived());
        UIManager::Instance()->Show<DeliveryMenu>();
    }
}
