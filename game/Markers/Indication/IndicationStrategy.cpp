#include "game/Markers/Indication/IndicationStrategy.h"

#include "game/Common/Utils.h"
#include "game/Markers/TutorialManager.h"
#include "game/Player/AutoTargeting.h"

namespace MarkerIndication {

const std::shared_ptr<NullStrategy>& NullStrategy::Instance() {
    static const std::shared_ptr<NullStrategy> instance = std::make_shared<NullStrategy>();
    return instance;
}

// ---- shared by all strategies ----

bool IndicationStrategy::MayShow() const {
    if (isDisposed) MyDebug::LogError("Trying to invoke on disposed marker indication strategy");
    return !isDisposed;
}

void IndicationStrategy::Apply() {
    if (MayShow()) OnShow(Context);
}

void IndicationStrategy::Unset() {
    try {
        OnUnset();
    } catch (const std::exception& fault) {
        MyDebug::LogError(
            Format("The error occurred while unsetting {0} strategy. \n\n {1}", typeid(*this).name(), fault.what()));
    }
}

void IndicationStrategy::Dispose() {
    isDisposed = true;
    Unset();
    Context = {};
}

/// Removes both signs, because the player has paid for the thing.
void IndicationStrategy::OnUnset() {
    const Ref<TutorialManager> manager = Application::Quitting() ? nullptr : TutorialManager::Instance();
    if (!manager) return;
    if (std::exchange(Marker, nullptr).WasSet()) manager->UnpointAdObject(Context.MarkerTargetTransform);
    if (std::exchange(Bubble, nullptr).WasSet()) manager->UnpointAnimationObject(Context.BubbleTargetTransform, false);
}

void IndicationStrategy::EnsureMarker(const IndicationContext& context, bool showAdContainer) {
    const Ref<TutorialManager> manager = TutorialManager::Instance();
    if (Marker) manager->UnpointAdObject(context.MarkerTargetTransform);
    Marker = manager->CreateAdMarker(context.MarkerTargetTransform, context.Shift, true);
    if (!Marker) return;
    Marker->ShowAdContainer(showAdContainer);
    const Ref<WorldToCanvas> tracker = Marker->GetWorldToCanvas();
    tracker->stickToEdge = false;
    tracker->hide = true;
    tracker->ForceHide = false;
}

void IndicationStrategy::ShowBubble(const IndicationContext& context, const std::string& icon) {
    const Ref<TutorialManager> manager = TutorialManager::Instance();
    const Ref<Entity> target = context.BubbleTargetTransform;
    if (Bubble) manager->UnpointAnimationObject(target, false);
    Bubble = icon.empty() ? manager->CreateAnimationMarker(target, context.ShiftBubble, "")
                          : manager->CreateAnimationMarker(target, context.ShiftBubble, {icon}, false, true);
}

void IndicationStrategy::HideMarker() {
    if (!Marker) return;
    Marker->GetWorldToCanvas()->ForceHide = true;
    TutorialManager::Instance()->UnpointAnimationObject(Context.BubbleTargetTransform, false);
}

void IndicationStrategy::HideBubble() {
    if (const Ref<AnimationPointerView> bubble = std::exchange(Bubble, nullptr);
        bubble && bubble->TargetForPointer() == Context.BubbleTargetTransform)
        TutorialManager::Instance()->UnpointAnimationObject(Context.BubbleTargetTransform, false);
}

// ---- the strategies ----

namespace Strategies {

class DefaultStrategy final : public IndicationStrategy {
    void OnShow(const IndicationContext& context) override { EnsureMarker(context, true); }
};

class DefaultWithoutADIconStrategy final : public IndicationStrategy {
    void OnShow(const IndicationContext& context) override { EnsureMarker(context, false); }
};

class BubbleOnlyStrategy final : public IndicationStrategy {
    void OnShow(const IndicationContext& context) override {
        ShowBubble(context, context.GetRewardIcon ? context.GetRewardIcon() : "");
    }
};

class DefaultWithBubbleStrategy final : public IndicationStrategy {
    void OnShow(const IndicationContext& context) override {
        EnsureMarker(context, false);
        if (Marker) Marker->ShowAdIcon(false);
    }
    void Update(float) override {
        if (!Marker && !Bubble) return;
        const bool isNear = AutoTargeting::IsCanAutoTarget(Context.MarkerTargetTransform);
        if (isNear == isShowingBubble || !MayShow()) return;
        isShowingBubble = isNear;
        if (isNear) {
            HideMarker();
            ShowBubble(Context, Context.GetRewardIcon ? Context.GetRewardIcon() : "");
        } else {
            HideBubble();
            EnsureMarker(Context, false);
        }
    }
    bool isShowingBubble = false;
};

}  // namespace Strategies

std::shared_ptr<IIndicationStrategy> IndicationStrategyFactory::Create(EMarkerIndicationType type) {
    switch (type) {
        case EMarkerIndicationType::Default: return std::make_shared<Strategies::DefaultStrategy>();
        case EMarkerIndicationType::DefaultMarkerWithoudADIcon:
            return std::make_shared<Strategies::DefaultWithoutADIconStrategy>();
        case EMarkerIndicationType::AdMarkerPlusBubbleInsteadOfAdIcon:
            return std::make_shared<Strategies::DefaultWithBubbleStrategy>();
        case EMarkerIndicationType::OnlyBubble: return std::make_shared<Strategies::BubbleOnlyStrategy>();
        default: return NullStrategy::Instance();
    }
}

void IndicationComponent::SwitchStrategy(std::shared_ptr<IIndicationStrategy> strategy) {
    if (activeStrategy) {
        activeStrategy->Unset();
        activeStrategy->Dispose();
    }
    activeStrategy = std::move(strategy);
    if (!activeStrategy) return;
    activeStrategy->Initialize(context);
    activeStrategy->Apply();
}

}  // namespace MarkerIndication
