#pragma once
#include <memory>

#include "game/Markers/AdPointerView.h"
#include "game/Markers/AnimationPointerView.h"

/// Which signs are shown over a thing that an advert unlocks.
enum class EMarkerIndicationType {
    None,
    Default,                            // the mark, and the offer when the player looks
    DefaultMarkerWithoudADIcon,         // the mark alone
    AdMarkerPlusBubbleInsteadOfAdIcon,  // the mark from afar, a bubble with the reward from near
    OnlyBubble
};
DESCRIBE_ENUM(EMarkerIndicationType, None, Default, DefaultMarkerWithoudADIcon, AdMarkerPlusBubbleInsteadOfAdIcon,
              OnlyBubble)

namespace MarkerIndication {

/// The things over which the signs are shown.
struct IndicationContext {
    Ref<Entity> MarkerTargetTransform, BubbleTargetTransform;
    Vec3 Shift{0}, ShiftBubble{0};               // from these two entities to the signs, in world space
    std::function<std::string()> GetRewardIcon;  // the bubble's picture; called each time a bubble appears
};

class IIndicationStrategy {
public:
    virtual ~IIndicationStrategy() = default;
    virtual void Initialize(const IndicationContext& context) = 0;
    /// Shows the signs.
    virtual void Apply() = 0;
    virtual void Update(float delta) = 0;
    /// Removes the signs. Does nothing when there are none.
    virtual void Unset() = 0;
    /// Removes the signs for good. Apply() then only logs an error.
    virtual void Dispose() = 0;
};

/// Shows no signs.
class NullStrategy final : public IIndicationStrategy {
public:
    void Initialize(const IndicationContext&) override {}
    void Apply() override {}
    void Update(float) override {}
    void Unset() override {}
    void Dispose() override {}
    static const std::shared_ptr<NullStrategy>& Instance();
};

class IndicationStrategy : public IIndicationStrategy {
public:
    void Initialize(const IndicationContext& context) override { Context = context; }
    void Apply() final;
    void Update(float) override {}
    void Unset() final;
    void Dispose() final;

protected:
    virtual void OnShow(const IndicationContext& context) = 0;
    virtual void OnUnset();
    void EnsureMarker(const IndicationContext& context, bool showAdContainer);
    void ShowBubble(const IndicationContext& context, const std::string& icon);
    void HideMarker();
    void HideBubble();
    /// False, with an error in the log, after Dispose().
    bool MayShow() const;

    Ref<AdPointerView> Marker;
    Ref<AnimationPointerView> Bubble;
    IndicationContext Context;
    bool isDisposed = false;
};

struct IndicationStrategyFactory {
    static std::shared_ptr<IIndicationStrategy> Create(EMarkerIndicationType type);
};

/// Manages the signs of one thing. Its owner must call CallStrategyUpdate() in each frame.
class IndicationComponent {
public:
    ~IndicationComponent() { Clear(); }
    void SetContext(IndicationContext newContext) { context = std::move(newContext); }
    void SwitchStrategy(EMarkerIndicationType type) { SwitchStrategy(IndicationStrategyFactory::Create(type)); }
    void SwitchStrategy(std::shared_ptr<IIndicationStrategy> strategy);
    void CallStrategyUpdate(float delta) {
        if (activeStrategy) activeStrategy->Update(delta);
    }
    void Refresh() {
        if (activeStrategy) activeStrategy->Apply();
    }
    void Clear() { SwitchStrategy(nullptr); }

    IndicationContext context;

private:
    std::shared_ptr<IIndicationStrategy> activeStrategy;
};

}  // namespace MarkerIndication

using MarkerIndication::IndicationComponent;
using MarkerIndication::IndicationContext;
