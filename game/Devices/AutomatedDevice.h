#pragma once
// Base of the bowls and the litter tray. The player fills or cleans them by hand, until the device is bought as an
// automatic one: then it holds a number of charges and serves the pets by itself.

#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "game/Items/InterfaceApplyItem.h"

class IAutomatedDevice {
public:
    virtual ~IAutomatedDevice() = default;
    virtual void SetAutomatedMode(bool value) = 0;
};

class AutomatedDevice : public InterfaceApplyItem, public IAutomatedDevice {
public:
    /// Makes the device with that id automatic, because it was bought or restored.
    static void Activate(const std::string& deviceID);
    static bool IsActivated(const std::string& deviceID);

    void SetAutomatedMode(bool value) override;
    /// Called in every frame by the pet that waits here. The call itself can make an automatic device ready.
    bool TryGetReady();
    bool IsReady() const { return isReady; }
    bool IsAutomatedMode() const { return isAutomatedMode; }
    int ChargesLeft() const { return chargesLeft; }
    void SetChargesLeft(int value);
    bool IsFull() const { return chargesLeft >= ChargesMax; }
    bool IsEmpty() const { return chargesLeft <= 0; }

    bool CanApply(Ref<Item> item) override;
    void OnFocusGet() override;
    void OnFocusLost() override;
    void OnCreated() override;
    void OnEnabled() override;

    // Set in the scene.
    std::string deviceID;
    int ChargesMax = 5;
    Ref<Entity> indLevel, indEmpty;  // the gauge, and the mark of an empty store
    Ref<Image> imgLevelBorder, imgLevelFill;
    std::vector<float> levelsValues;  // filling of the gauge per number of charges
    Color colorEmpty{1, 0, 0, 1};
    std::string interactableNameAutomatedDevice;
    Ref<Entity> deviceFree, devicePurchased;  // its two looks; without `deviceFree`, its own model is the first one
    Ref<Entity> cap;                          // lid of the store
    Vec3 capAngleClosed{0}, capAngleOpened{0};
    float capMoveDuration = 0.5f;
    Curve capMoveCurve = Ease::InOutSine;
    FIELDS(deviceID, ChargesMax, indLevel, indEmpty, imgLevelBorder, imgLevelFill, levelsValues, colorEmpty,
           interactableNameAutomatedDevice, deviceFree, devicePurchased, cap, capAngleClosed, capAngleOpened,
           capMoveDuration, capMoveCurve)
    void Check(ContentCheck& check) const override;

protected:
    virtual const char* saveDataKey() const = 0;
    /// The serving, or what a pet left behind; may be null.
    virtual Ref<Entity> Content() const = 0;
    /// Whether an automatic device may get ready now.
    virtual bool ConfirmReady() { return true; }
    /// The number of charges has just been read.
    virtual void OnDataLoading() {}
    virtual void UpdateAutomatedDeviceVisual(bool instantly);
    void MoveCap(Vec3 angle, Callback<> then = {});
    /// The part as the present look has it: each look has its own part of that name, such as the food.
    Ref<Entity> InLook(const Ref<Entity>& part) const;

    bool isReady = false;
    bool isLastCharge = false;  // the serving made with the last charge may still be taken

private:
    void ShowGauge();
    Routine WaitForActivation();
    void PrepareDevice();
    std::string ChargesKey() const;
    int chargesLeft = 0;
    bool isAutomatedMode = false, isFocused = false;
    Tween capAnimation;
};
