#pragma once
#include "engine/Prelude.h"
#include "engine/tween/Tween.h"

namespace EffectsSystem {

enum class SpotType { None, Dirt, Water };
DESCRIBE_ENUM(SpotType, None, Dirt, Water)

/// Dirt or water on a surface. It grows, stays for a while or until it is cleaned, and shrinks away.
class Spot : public Component {
public:
    virtual EffectsSystem::SpotType SpotType() const = 0;

    /// Appears at its present place.
    void Appear() { Appear(GetEntity().Position(), GetEntity().Rotation(), false); }
    /// `randomRot` gives it a random turn, so that no two spots look alike. Does nothing while the spot grows or
    /// shrinks.
    void Appear(Vec3 position, Quat rotation, bool randomRot);
    void Disappear();
    /// True from the call of `Appear` until the spot is gone.
    bool IsActive() const { return isActive; }
    METHODS(Disappear)

    Event<Ref<Spot>> onDisappearComplete;

    void OnDisabled() override;

    // Set in the scene. Seconds; 0: at once, or as long as nobody cleans it.
    Ref<Entity> _spotImage;  // what grows and shrinks; the spot itself when empty
    Vec3 _defaultScale{1};
    bool _isTransparency = false;  // its model also fades in and out
    float _appearTime = 0, _liveTime = 0, _disappearTime = 0;
    FIELDS(_spotImage, _defaultScale, _isTransparency, _appearTime, _liveTime, _disappearTime)

private:
    Ref<Entity> Image() const { return _spotImage ? _spotImage : EntityRef(); }
    /// Changes its size and colour from one share of the full values to another.
    void Grow(float from, float to, float seconds, Callback<> onDone);
    void Show(float share);
    void Live();
    void Vanish();

    bool isActive = false;
    bool _inProcess = false;  // growing or shrinking
    RoutineHandle _liveTween;
    Tween growth;
};

class DirtySpot final : public Spot {
public:
    EffectsSystem::SpotType SpotType() const override { return EffectsSystem::SpotType::Dirt; }
};

class WaterSpot final : public Spot {
public:
    EffectsSystem::SpotType SpotType() const override { return EffectsSystem::SpotType::Water; }
};

}  // namespace EffectsSystem
