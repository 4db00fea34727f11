#pragma once
// The toys for the creature. They lie on the little table while the creature is there.

#include "game/Items/Item.h"
#include "game/Scenes/RTPManager.h"

class CatnapItems;

class CatnapToy : public Item {
public:
    /// Shows or hides the toy. A toy in the player's paws stays.
    void Activate(bool isActive, Ref<Item> itemInHands);
    void RefreshMarker(bool isActive, Ref<Item> itemInHands);
    void Taked(Ref<IItemHolder> newHolder) override;
    void Released() override;
    void Removed() override;
    void OnDisabled() override;

    Vec3 _markerShift{0};
    Ref<CatnapItems> _catnapItems;
    FIELDS(_markerShift, _catnapItems)

private:
    void ShowMarker(bool shown);
    bool isMarked = false;
};
class CatnapMirror final : public CatnapToy {};
class CatnapMassager final : public CatnapToy {};

class CatnapItems final : public Component {
public:
    void Activate();
    void Deactivate();
    /// Shows or hides the toys, depending on whether the creature is there.
    void Actioned();
    void Take(Ref<Item> item);
    void ThrowItem() { Take(nullptr); }
    void RefreshMarker();
    bool IsActive() const { return isActive; }

    Ref<CatnapToy> _catnapMirror, _catnapMassager;
    FIELDS(_catnapMirror, _catnapMassager)

private:
    bool isActive = false;  // while the creature is there
    Ref<Item> itemInHands;
};

/// A thing that returns to its place and calls a function when it has arrived.
class ReturnToPositionWithEvent : public ReturnToPosition {
public:
    void OnStart() override;
    void OnDestroyed() override;

protected:
    virtual void ReturnDone() {}

private:
    void SomethingReturned(Ref<ReturnToPosition> what);
};

/// Hides a toy that returns to its place when the creature has already left.
class ReturnCatnapItems final : public ReturnToPositionWithEvent {
public:
    Ref<CatnapItems> _catnapItems;
    FIELDS(_catnapItems)

protected:
    void ReturnDone() override {
        if (_catnapItems) _catnapItems->Actioned();
    }
};
