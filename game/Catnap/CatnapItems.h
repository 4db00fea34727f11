#pragma once
// What the player can do something to the creature with. It lies on the little table while the creature is there.

#include "game/Items/Item.h"
#include "game/Scenes/RTPManager.h"

class CatnapItems;

class CatnapToy : public Item {
public:
    /// It stays as long as somebody holds it.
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
    /// Shows and hides the toys as it should be now.
    void Actioned();
    void Take(Ref<Item> item);
    void ThrowItem() { Take(nullptr); }
    void RefreshMarker();
    bool IsActive() const { return isActive; }

    Ref<CatnapToy> _catnapMirror, _catnapMassager;
    FIELDS(_catnapMirror, _catnapMassager)

private:
    bool isActive = false;  // the creature is here
    Ref<Item> itemInHands;
};

/// Finds its way home, and notices that.
class ReturnToPositionWithEvent : public ReturnToPosition {
public:
    void OnStart() override;
    void OnDestroyed() override;

protected:
    virtual void ReturnDone() {}

private:
    void SomethingReturned(Ref<ReturnToPosition> what);
};

/// Back at its place while the creature is away, a toy hides.
class ReturnCatnapItems final : public ReturnToPositionWithEvent {
public:
    Ref<CatnapItems> _catnapItems;
    FIELDS(_catnapItems)

protected:
    void ReturnDone() override {
        if (_catnapItems) _catnapItems->Actioned();
    }
};
