#include "game/Catnap/CatnapItems.h"

#include "game/Markers/TutorialManager.h"

REGISTER(CatnapToy, Item)
REGISTER(CatnapMirror, CatnapToy)
REGISTER(CatnapMassager, CatnapToy)
REGISTER(CatnapItems)
REGISTER(ReturnToPositionWithEvent, ReturnToPosition)
REGISTER(ReturnCatnapItems, ReturnToPositionWithEvent)

// ---- one toy ----

void CatnapToy::Activate(bool isActive, Ref<Item> itemInHands) {
    GetEntity().SetActive(isActive || itemInHands == Ref<Item>(this));
    RefreshMarker(isActive, itemInHands);
}

void CatnapToy::RefreshMarker(bool isActive, Ref<Item> itemInHands) { ShowMarker(isActive && !itemInHands); }

void CatnapToy::ShowMarker(bool shown) {
    const Ref<TutorialManager> pointers =
        TutorialManager::HasInstance() && !Application::Quitting() ? TutorialManager::Instance() : nullptr;
    if (!pointers || shown == isMarked) return;
    isMarked = shown;
    if (shown)
        pointers->CreateAnimationMarker(EntityRef(), _markerShift, std::vector<std::string>(), true, false);
    else
        pointers->UnpointAnimationObject(EntityRef(), false);
}

void CatnapToy::Taked(Ref<IItemHolder> newHolder) {
    Item::Taked(newHolder);
    if (_catnapItems) _catnapItems->Take(this);
}
void CatnapToy::Released() {
    Item::Released();
    if (_catnapItems) _catnapItems->ThrowItem();
}
void CatnapToy::Removed() {
    Item::Removed();
    if (_catnapItems) _catnapItems->ThrowItem();
}
void CatnapToy::OnDisabled() { ShowMarker(false); }

// ---- both ----

void CatnapItems::Activate() {
    isActive = true;
    Actioned();
}
void CatnapItems::Deactivate() {
    isActive = false;
    Actioned();
}

void CatnapItems::Actioned() {
    for (const Ref<CatnapToy>& toy : {_catnapMirror, _catnapMassager})
        if (toy) toy->Activate(isActive, itemInHands);
}

void CatnapItems::Take(Ref<Item> item) {
    itemInHands = item;
    RefreshMarker();
}

void CatnapItems::RefreshMarker() {
    for (const Ref<CatnapToy>& toy : {_catnapMirror, _catnapMassager})
        if (toy) toy->RefreshMarker(isActive, itemInHands);
}

// ---- on their way home ----

void ReturnToPositionWithEvent::OnStart() {
    if (const Ref<RTPManager> home = RTPManager::Instance())
        home->Returned.Add(this, &ReturnToPositionWithEvent::SomethingReturned);
}
void ReturnToPositionWithEvent::OnDestroyed() {
    const Ref<RTPManager> home =
        RTPManager::HasInstance() && !Application::Quitting() ? RTPManager::Instance() : nullptr;
    if (home) home->Returned.RemoveAll(this, &ReturnToPositionWithEvent::SomethingReturned);
}
void ReturnToPositionWithEvent::SomethingReturned(Ref<ReturnToPosition> what) {
    if (what == Ref<ReturnToPosition>(this)) ReturnDone();
}
