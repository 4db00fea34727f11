#pragma once
#include <memory>

#include "game/Markers/AdPointerView.h"
#include "game/Markers/AnimationPointerView.h"

/// How a thing that an advert unlocks announces itself.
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

/// What is announced, and where.
struct IndicationContext {
    Ref<Entity> MarkerTargetTransform, BubbleTargetTransform;
    Vec3 Shift{0}, ShiftBubble{0};               // from them, in the world
    std::function<std::string()> GetRewardIcon;  // a picture, asked each time a bubble comes
};

class IIndicationStrategy {
public:
    virtual ~IIndicationStrategy() = default;
    virtual void Initialize(const IndicationContext& context) = 0;
    /// Shows it.
    virtual void Apply() = 0;
    virtual void Update(float delta) = 0;
    /// Takes it away; harmless when there is nothing.
    virtual void Unset() = 0;
    /// For good.
    virtual void Dispose() = 0;
};

/// Announces nothing.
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
    /// False, with an error, when it was disposed.
    bool MayShow() const;

    Ref<AdPointerView> Marker;
    Ref<AnimationPointerView> Bubble;
    IndicationContext Context;
    bool isDisposed = false;
};

struct IndicationStrategyFactory {
    static std::shared_ptr<IIndicationStrategy> Create(EMarkerIndicationType type);
};

/// The announcement of one thing. Its owner hands it the frames.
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
