#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// Base of switches, doors of kits and the like. The paws never wag "no" at them: IsAppropriateItem() and CanApply()
/// give the same answer.
class CareTarget : public Interactable, public IInterfaceApplyItem {
public:
    Ref<HandsAnimationSettings> ApplyAnimation() override { return applyAnimation; }
    void ApplyProcess(Ref<Item>, Ref<IItemHolder>, const std::string&) override {}
    bool CanInteract(Ref<Item> item) override { return CanApply(item); }
    bool IsAppropriateItem(Ref<Item> item) override { return CanApply(item); }
    void StartInteraction(Ref<Item>, Ref<IItemHolder>) override {}

    Ref<HandsAnimationSettings> applyAnimation;
    FIELDS(applyAnimation)
};

/// For empty paws only.
class HandSwitch : public CareTarget {
public:
    bool CanApply(Ref<Item> item) override { return !item; }
};
