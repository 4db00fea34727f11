#pragma once
#include "game/Devices/AutomatedDevice.h"
#include "game/Sound/AudioClipID.h"

/// What the food and the water bowl have in common: one serving in the bowl, and a stock above it once
/// it is automatic.
class ServingBowl : public AutomatedDevice {
public:
    bool CanApply(Ref<Item> item) override;
    std::string_view WhyNot(Ref<Item> item) override {
        return IsMeant(item) ? "UI/full" : AutomatedDevice::WhyNot(item);
    }
    /// Where the spout of bag and bottle belongs.
    std::optional<Vec3> TouchedPlace(Ref<Item>) override;
    void OnDisabled() override;
    /// Takes the serving away, because the pet has finished that meal or left in the middle of it. `meal` is the number
    /// from Begin(). Does nothing when another meal has begun since.
    void HideServing(int meal);

    // Set in the scene.
    float autoReloadDelay = 7;      // seconds from the pet's meal to the next serving
    float changeLevelDuration = 1;  // also how long the lid stays open
    Curve changeLevelCurve = Ease::InOutSine;
    float yPositionFull = 0, yPositionEmpty = -1;
    FIELDS(autoReloadDelay, changeLevelDuration, changeLevelCurve, yPositionFull, yPositionEmpty)

protected:
    virtual Ref<Entity> Serving() const = 0;
    Ref<Entity> Content() const override { return Serving(); }
    virtual Ref<Entity> Stock() const = 0;
    virtual float StockScaleAtEnd() const = 0;
    virtual bool IsMeant(const Ref<Item>& item) const = 0;

    bool ConfirmReady() override { return !IsAutomatedMode() || !changeLevelAnimation.Running(); }
    void OnDataLoading() override;
    void UpdateAutomatedDeviceVisual(bool instantly) override;
    /// Fills the store, or the bowl. False when it was full.
    bool Refill(Ref<IItemHolder> holder);
    /// Leads the player to where the paws can pour into it.
    void BringPlayer() const;
    /// A pet begins to eat or drink. Returns the number of its meal, for HideServing().
    int Begin(bool isHeard, AudioClipID refillSound);
    /// The player's paws have finished; a waiting pet may begin in the same frame.
    void Served() { isReady = true, isPouring = false; }

private:
    static constexpr float EATING_SECONDS = 2.5f;
    void OnChangeLevelCompleted();
    void ShowServing();
    void ClearServing();
    Routine Consume(bool isHeard, AudioClipID refillSound);
    void CloseCap() { MoveCap(capAngleClosed); }
    Routine TakeBackWhenBrokenOff(Ref<IItemHolder> holder);
    Tween changeLevelAnimation, beingPoured, beingEaten;
    bool isPouring = false, isBegun = false;
    int meals = 0;
};

class PetBowl final : public ServingBowl {
public:
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    int StartEating();

    Ref<Entity> food, foodInDevice;
    float foodInDeviceScaleEnd = 1.2f;
    FIELDS(food, foodInDevice, foodInDeviceScaleEnd)

protected:
    const char* saveDataKey() const override { return "AutoFeeder"; }
    Ref<Entity> Serving() const override { return InLook(food); }
    Ref<Entity> Stock() const override { return foodInDevice; }
    float StockScaleAtEnd() const override { return foodInDeviceScaleEnd; }
    bool IsMeant(const Ref<Item>& item) const override;
};

class PetWaterBowl final : public ServingBowl {
public:
    void StartInteraction(Ref<Item> item, Ref<IItemHolder> holder) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    int StartDrinking();

    Ref<Entity> water, waterInDevice;
    float waterInDeviceScaleEnd = 1.2f;
    FIELDS(water, waterInDevice, waterInDeviceScaleEnd)

protected:
    const char* saveDataKey() const override { return "AutoDrinker"; }
    Ref<Entity> Serving() const override { return InLook(water); }
    Ref<Entity> Stock() const override { return waterInDevice; }
    float StockScaleAtEnd() const override { return waterInDeviceScaleEnd; }
    bool IsMeant(const Ref<Item>& item) const override;
};
