#include "game/Doors/Openers.h"

#include <algorithm>

#include "game/Sound/SoundManager.h"

REGISTER(TriggerContactRelay)
REGISTER(AutoOpener)
REGISTER(Opener, InterfaceApplyItem)

void TriggerContactRelay::OnCreated() {
    if (!myCollider) myCollider = Get<Collider>();
}

// ---- by themselves ----

void AutoOpener::OnStart() {
    for (const Ref<Collider>& zone : {trigger1, trigger2}) {
        const Ref<TriggerContactRelay> relay = zone ? zone->Get<TriggerContactRelay>() : nullptr;
        if (!relay) continue;
        relay->onEnter.Add(this, &AutoOpener::EnterTrigger);
        relay->onExit.Add(this, &AutoOpener::ExitTrigger);
    }
}

bool AutoOpener::Counts(const Ref<Collider>& who) const {
    // Things without a layer of their own never open a door.
    return who && who->GetEntity().layer != 0 && Contains(layers, Layers::Name(who->GetEntity().layer));
}

void AutoOpener::EnterTrigger(Ref<Collider> zone, Ref<Collider> who) {
    if (!Counts(who)) return;
    if (zone == trigger1) {
        if (openSide == 0) openSide = 1;
        users1.push_back(who->EntityRef());
    } else if (zone == trigger2) {
        if (openSide == 0 && !oneWay) openSide = 2;
        users2.push_back(who->EntityRef());
        if (oneWay && users1.empty()) blocked = true;
    }
}

void AutoOpener::ExitTrigger(Ref<Collider> zone, Ref<Collider> who) {
    if (!Counts(who)) return;
    RecycledList<Ref<Entity>>& users = zone == trigger1 ? users1 : users2;
    const auto found = std::find(users.begin(), users.end(), who->EntityRef());
    if (found != users.end()) users.erase(found);
}

void AutoOpener::DropGone(RecycledList<Ref<Entity>>& users) {
    std::erase_if(users, [](const Ref<Entity>& user) { return !user || !user->Active(); });
}

void AutoOpener::OnFrame() {
    if (!door) return;
    DropGone(users1);
    DropGone(users2);
    if (users2.empty()) blocked = false;
    if (users1.empty() && users2.empty()) {
        openSide = 0;
        door->SetState(0);
    } else if (!blocked && openSide != 0) {
        door->SetState(openSide == 1 && !invert ? -1 : 1);
    }
}

// ---- by the player ----

void Opener::Data::Aim(bool opened) {
    targetQuat = opened ? OpenedQuat() : ClosedQuat();
    targetPos = opened ? OpenedPos() : ClosedPos();
}

void Opener::Data::Ease(float share) const {
    if (!_pivot) return;
    _pivot->SetLocalRotation(BlendTurn(_pivot->LocalRotation(), targetQuat, share));
    _pivot->SetLocalPosition(Blend(_pivot->LocalPosition(), targetPos, share));
}

void Opener::OnCreated() {
    Apply();
    for (const Data& leaf : doors) leaf.Ease(1);
}

void Opener::Apply() {
    for (Data& leaf : doors) leaf.Aim(opened);
    moving = 3;
}

void Opener::Switch() {
    opened = !opened;
    SoundManager::Instance()->PlaySound(AudioClipID::door_sound, false, EntityRef());
    Apply();
}

void Opener::OnFrame() {
    if (moving <= 0) return;
    moving -= Time::Delta();
    for (const Data& leaf : doors) leaf.Ease(Clamp01(movementSpeed * Time::Delta()));
}
