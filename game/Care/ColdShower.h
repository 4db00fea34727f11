#pragma once
#include "game/Items/InterfaceApplyItem.h"

/// A bucket of water that tips over once when the player pulls its rope, over whoever stands below.
class ColdShower final : public InterfaceApplyItem {
public:
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool IsOn() const { return running; }
    void OnFrame() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Entity> bucket, waterVFX;
    Vec3 bucketOffRotation{0}, bucketOnRotation{0};  // degrees, of its own: at rest and tipped
    float tipTime = 0.5f;                            // seconds from one to the other
    FIELDS(bucket, waterVFX, bucketOffRotation, bucketOnRotation, tipTime)

private:
    Routine Pour();
    void ShowWater(bool shown);
    bool running = false, isTipped = false;
    float bucketRotation = 0;  // from 0, at rest, to 1
};
