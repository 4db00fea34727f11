#pragma once
#include "engine/Prelude.h"
#include "engine/animation/AnimationClip.h"

/// One clip of the player's paws, and how it is played.
class HandsAnimationSettings final : public Asset {
public:
    enum class Type { Generic = 0, Humanoid = 1 };  // on the layer above all others, or on the layer of its paw
    enum class Hand { Right = 0, Left = 1, Both = 2 };
    float Duration() const { return clip && speed > 0 ? clip->length / speed : 0; }

    Type type = Type::Generic;
    Ref<AnimationClip> clip;
    Hand hand = Hand::Right;
    float speed = 1;
    // Events of the clip at which IInterfaceApplyItem::ApplyProcess() and its like are called.
    std::vector<std::string> addedAnimationEventKeys;
    FIELDS(type, clip, hand, speed, addedAnimationEventKeys)
    void Check(ContentCheck& check) const override;
};
DESCRIBE_ENUM(HandsAnimationSettings::Type, Generic, Humanoid)
DESCRIBE_ENUM(HandsAnimationSettings::Hand, Right, Left, Both)
