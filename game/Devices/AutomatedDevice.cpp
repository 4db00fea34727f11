#include "game/Devices/AutomatedDevice.h"

#include <algorithm>

#include "engine/render/ModelRenderer.h"
#include "game/Common/StringConstants.h"
#include "game/Common/Utils.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Saving/SaveHolder.h"

using Lumenfold::Schedule::ScheduleManager;

static std::vector<std::string>& ActivatedDevices() {
    static std::vector<std::string> activatedDevices;
    return activatedDevices;
}

bool AutomatedDevice::IsActivated(const std::string& id) {
    const std::vector<std::string>& ids = ActivatedDevices();
    return Contains(ids, id);
}
void AutomatedDevice::Activate(const std::string& id) {
    if (!IsActivated(id)) ActivatedDevices().push_back(id);
}

void AutomatedDevice::Check(ContentCheck& check) const {
    check.That(levelsValues.empty() || int(levelsValues.size()) == ChargesMax + 1,
               "levelsValues needs one value more than ChargesMax");
    check.That(!devicePurchased || indEmpty, "indEmpty is missing: bought, it waits for a refill and nobody sees it");
}

void AutomatedDevice::OnCreated() {
    SetAutomatedMode(false);
    OnFocusLost();
}

void AutomatedDevice::OnEnabled() {
    if (!isAutomatedMode) StartRoutine(WaitForActivation());
}

Routine AutomatedDevice::WaitForActivation() {
    while (!IsActivated(deviceID)) AWAIT(Seconds(0.5));
    SetAutomatedMode(true);
}

std::string AutomatedDevice::ChargesKey() const {
    return std::string(saveDataKey()) + ":" + StringConstants::KEY_CHARGES;
}

void AutomatedDevice::SetAutomatedMode(bool value) {
    const bool isFilled = Content() && Content()->ActiveSelf();
    isAutomatedMode = value;
    if (Content()) Content()->SetActive(isFilled);  // the content is another entity now, because each look has its own
    const Ref<ModelRenderer> own = Get<ModelRenderer>();
    if (deviceFree)
        deviceFree->SetActive(!value);
    else if (own && devicePurchased)
        own->SetEnabled(!value);
    if (devicePurchased) devicePurchased->SetActive(value);
    if (!value) return;
    chargesLeft = std::clamp(SaveHolder::SaveService()->GetInt(ChargesKey(), 0), 0, ChargesMax);
    OnDataLoading();
    UpdateAutomatedDeviceVisual(true);
    SetInteractableName(interactableNameAutomatedDevice);
    Activate(deviceID);
}

void AutomatedDevice::SetChargesLeft(int value) {
    if (value == 0) isLastCharge = true;
    chargesLeft = std::clamp(value, 0, ChargesMax);
    MyDebug::Log(Format("{0}: Charges: {1}", Class()->shortName, value), this);
    UpdateAutomatedDeviceVisual(false);
    SaveHolder::SaveService()->SetInt(ChargesKey(), chargesLeft);
}

void AutomatedDevice::UpdateAutomatedDeviceVisual(bool) {
    const Color color = chargesLeft <= 1 ? colorEmpty : Color();
    if (imgLevelFill) {
        if (size_t(chargesLeft) < levelsValues.size()) imgLevelFill->fill = levelsValues[size_t(chargesLeft)];
        imgLevelFill->color = color;
    }
    if (imgLevelBorder) imgLevelBorder->color = color;
    if (indEmpty) indEmpty->SetActive(chargesLeft <= 0);
    ShowGauge();
}

bool AutomatedDevice::TryGetReady() {
    if (!isReady && isAutomatedMode && (chargesLeft > 0 || isLastCharge) && ConfirmReady())
        ScheduleManager::Instance()->ScheduleNextFrame(this, Callback<>(this, &AutomatedDevice::PrepareDevice));
    return isReady;
}

void AutomatedDevice::PrepareDevice() {
    isLastCharge = false;
    isReady = true;
}

bool AutomatedDevice::CanApply(Ref<Item>) { return !isAutomatedMode || chargesLeft < ChargesMax; }

void AutomatedDevice::ShowGauge() {
    if (indLevel) indLevel->SetActive(isFocused && chargesLeft > 0);
}
void AutomatedDevice::OnFocusGet() {
    isFocused = true;
    ShowGauge();
}
void AutomatedDevice::OnFocusLost() {
    isFocused = false;
    ShowGauge();
}

Ref<Entity> AutomatedDevice::InLook(const Ref<Entity>& part) const {
    const Ref<Entity> same =
        part && isAutomatedMode && devicePurchased ? devicePurchased->FindChild(part->name) : nullptr;
    return same ? same : part;
}

void AutomatedDevice::MoveCap(Vec3 angle, Callback<> then) {
    capAnimation.Stop();
    if (!cap) return then();
    capAnimation = Tween::TurnLocal(cap, FromEuler(angle), capMoveDuration);
    capAnimation.With(capMoveCurve).Then(std::move(then));
}
