#include "game/Activities/Treadmill.h"

#include <algorithm>

#include "game/Activities/UnlockOffer.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/WishesManager.h"

REGISTER(Treadmill, InterfaceApplyItem)

static bool IsTreadmillWished() { return WishesManager::Instance()->WishIsActive("TreadmillWish"); }

bool Treadmill::IsOffer() const { return !IsTreadmillWished(); }

void Treadmill::OnStart() {
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &Treadmill::OnWishesChanged);
    Events<WishEvents>::AddListener(WishEvents::OnWishDone, this, &Treadmill::OnWishesChanged);
}
void Treadmill::OnDestroyed() {
    Events<WishEvents>::RemoveListener(WishEvents::OnWishActivated, this, &Treadmill::OnWishesChanged);
    Events<WishEvents>::RemoveListener(WishEvents::OnWishDone, this, &Treadmill::OnWishesChanged);
}
void Treadmill::OnWishesChanged(Ref<Wish>) { highlight.SetIntensiveHighlight(IsTreadmillWished()); }

void Treadmill::Apply(Ref<Item> item, Ref<IItemHolder>) {
    if (!CanApply(item)) return;
    if (IsTreadmillWished()) return Start();
    const UnlockOffer run{
        .placement = "rew_treadmill", .analyticsKey = "treadmill", .tickets = adTicketsPrice, .takesAnyAdvert = true};
    run.Ask(Callback<bool>(this, &Treadmill::Paid));
}

void Treadmill::Paid(bool success) {
    if (success && pet) Start();
}

void Treadmill::Start() {
    isOn = true;
    SoundManager::Instance()->PlaySound(AudioClipID::treadmill_start, false, EntityRef());
}

void Treadmill::Reset() {
    isOn = false;
    pet = nullptr;
}

void Treadmill::OnDisabled() {
    highlight.Release();
    Reset();
}

void Treadmill::OnFrame() {
    if (!isOn || ribs.size() < 2) return;
    if (beltLength == 0) {  // where the model has put them
        const auto [first, last] =
            std::minmax_element(ribs.begin(), ribs.end(), [](const Ref<Entity>& one, const Ref<Entity>& other) {
                return one->LocalPosition().z < other->LocalPosition().z;
            });
        const float whole = (*last)->LocalPosition().z - (*first)->LocalPosition().z;
        beltLength = whole * float(ribs.size()) / float(ribs.size() - 1);
        beltStart = (*first)->LocalPosition().z - (beltLength - whole) / 2;  // half a gap at each end
    }
    // The runner looks along +z, so the belt comes towards it.
    for (const Ref<Entity>& rib : ribs) {
        Vec3 place = rib->LocalPosition();
        place.z -= speed * Time::Delta();
        if (place.z < beltStart) place.z += beltLength;
        rib->SetLocalPosition(place);
    }
}
