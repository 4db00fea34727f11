#include "game/Birth/KittenGiveAwayState.h"

#include "engine/platform/Translations.h"
#include "game/Birth/BirthKeys.h"
#include "game/Birth/GiveAwayCatController.h"
#include "game/Common/SceneObject.h"
#include "game/Common/Signpost.h"
#include "game/Hands/TakeItemAbility.h"
#include "game/Pets/PetAI.h"
#include "game/Pets/PetsManager.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneManager2.h"

REGISTER(KittenGiveAwayStateBehaviour, StateBehaviour)

void KittenGiveAwayStateBehaviour::ShowDouble(bool shown) {
    if (obstacle) obstacle->SetActive(shown);
    realDoor->GetEntity().SetActive(!shown);
    fakeDoor->GetEntity().SetActive(shown);
}

void KittenGiveAwayStateBehaviour::OnStateEnter() {
    isGoingAway = false;
    taker = SceneObject::Find<TakeItemAbility>("Player");
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->PlayGuestComing();
    if (realDoor->IsDisabled()) {
        ShowDouble(true);
        fakeDoor->SetStateForce(0);
    }
    fakeDoor->isInteractable = true;
    realDoor->SetStateForce(0);
    if (knockKnockVFX) knockKnockVFX->SetActive(true);
    knockKnockSoundId = SoundManager::Instance()->PlaySound(AudioClipID::knock_knock, true, fakeDoor->EntityRef());
    guest->GetEntity().SetActive(true);
    guest->isInteractable = true;
    guest->ShowAnimation();
    ShowWay(true);
    Listen(true);
    const Ref<GiveAwayCatController> homes = GiveAwayCatController::Instance();
    if (const Ref<Pet> kitten = GetKitten(); kitten && homes) homes->SetKittenMaterials(kitten->GetMaterials());
}

void KittenGiveAwayStateBehaviour::Listen(bool on) {
    const auto follow = [on](auto& event, const auto& answer) {
        event.RemoveAll(answer);
        if (on) event.Add(answer);
    };
    const Callback<> opened(this, &KittenGiveAwayStateBehaviour::OnDoorSwitch);
    for (const Ref<Door>& door : {realDoor, fakeDoor})
        if (door) follow(door->OnSwitch, opened);
    if (realDoor)
        follow(realDoor->OnDisableState, Callback<bool>(this, &KittenGiveAwayStateBehaviour::OnRealDoorDisableState));
    const Ref<GiveAwayCatController> homes = on ? GiveAwayCatController::Instance() : GiveAwayCatController::Present();
    if (!homes) return;
    using State = KittenGiveAwayStateBehaviour;
    follow(homes->OnDefaultGiveAway, Callback<>(this, &State::OnDefaultGiveAway));
    follow(homes->OnRewardGiveAway, Callback<>(this, &State::OnRewardGiveAway));
    follow(homes->OnIAPGiveAway, Callback<>(this, &State::OnIAPGiveAway));
}

// Shows or hides the sign over the guest. It stays when the knocking ends, so that a player who opens the door and
// walks off can find the guest again.
void KittenGiveAwayStateBehaviour::ShowWay(bool shown) {
    constexpr Vec3 OVER_HEAD{0, 2, 0};
    if (!guest || !ISignpost::instance) return;
    if (shown)
        ISignpost::instance->PointAt(guest->EntityRef(), OVER_HEAD, "emoji_wave");
    else
        ISignpost::instance->Unpoint(guest->EntityRef());
}

void KittenGiveAwayStateBehaviour::StopKnocking() {
    SoundManager::Stop(knockKnockSoundId);
    if (knockKnockVFX) knockKnockVFX->SetActive(false);
}

void KittenGiveAwayStateBehaviour::OnDoorSwitch() {
    if (knockKnockSoundId < 0) return;  // the player has opened the door before
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->HideGuestComing();
    StopKnocking();
    guest->PlayAnimation();
    GameController::Invoke(Callback<>(this, &KittenGiveAwayStateBehaviour::Greet), 0.3f);
}

void KittenGiveAwayStateBehaviour::Greet() {
    SoundManager::Instance()->PlaySound(AudioClipID::guest_hello, false, guest->EntityRef());
}

void KittenGiveAwayStateBehaviour::OnRealDoorDisableState(bool disabled) {
    if (!disabled) ShowDouble(false);
}

void KittenGiveAwayStateBehaviour::GoTo(const char* lastWords) {
    if (std::exchange(isGoingAway, true)) return;  // the kitten is being taken away already
    SceneManager2::SetWatched(Ref<Object>(this), true);
    StartRoutine(FinalizeCoro(lastWords));
}

Routine KittenGiveAwayStateBehaviour::FinalizeCoro(std::string lastWords) {
    constexpr float VANISH = 0.5f;  // seconds
    constexpr Vec3 OUT_OF_SIGHT{0, -5000, 0};
    const Ref<Pet> kitten = GetKitten();
    const Ref<Item> item = kitten ? kitten->Get<Item>() : nullptr;
    guest->isInteractable = false;
    // A player who was in the yard reaches the guest without opening the door, so the notice is still there.
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find(); view && knockKnockSoundId >= 0)
        view->HideGuestComing();
    StopKnocking();
    ShowWay(false);
    if (item) item->busy = true;
    if (item && taker && taker->CurrentItem() == item) {
        taker->Put();
        AWAIT(Seconds(0.5));
    }
    if (item) {
        if (item->holder) item->RemoveHolder();  // the player may still hold the kitten if the paws were busy
        item->busy = true;
    }
    if (kitten) {
        guest->SetKittenMaterials(kitten->GetMaterials());
        if (const Ref<PetController> body = kitten->Get<PetController>()) body->SetEnabled(false);
        if (const Ref<PetAI> mind = kitten->Get<PetAI>()) mind->SetEnabled(false);
        if (kitten->PetFXController()) kitten->PetFXController()->PlayTeleportEffect(VANISH, VANISH);
        AWAIT(Seconds(VANISH));
        if (kitten) kitten->GetEntity().SetPosition(OUT_OF_SIGHT);
    }
    guest->PlayWithKittenAnimation();
    guest->PlayKittenAnimation();
    SoundManager::Instance()->PlaySound(AudioClipID::guest_kitty_transfer, false, guest->EntityRef());
    AWAIT(Seconds(guest->GetPlayingLenght()));
    guest->HideAnimation();
    AWAIT(Seconds(1));
    guest->GetEntity().SetActive(false);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find(); view && kitten && !lastWords.empty())
        view->TellLast(Format(Translations::Get("Birth/goodbye"), kitten->LocalizedName()), lastWords);
    kittenActivator->DeactivateKitten();
    fakeDoor->isInteractable = false;
    fakeDoor->SetStateForce(0);
    AWAIT(Seconds(1));
    ShowDouble(false);
    transition->SetValid(true);
}

void KittenGiveAwayStateBehaviour::OnStateExit() {
    SceneManager2::SetWatched(Ref<Object>(this), false);
    Listen(false);
    StopKnocking();
    ShowWay(false);
    if (const Ref<BirthOfPetView> view = BirthOfPetView::Find()) view->DisableGuestComing();
    if (guest) guest->GetEntity().SetActive(false);
    if (realDoor && fakeDoor) ShowDouble(false);
    const Ref<PetsManager> pets = PetsManager::Present();
    if (const Ref<Pet> mother = pets ? pets->GetPet(blackboard->GetString(BirthKeys::PREGNANT_CAT)) : nullptr)
        mother->hasKittenAbout = false;
    blackboard->SetBool(BirthKeys::CLEAR_BLACKBOARD, true);
}

void KittenGiveAwayStateBehaviour::Check(ContentCheck& check) const {
    if (!GetEntity().IsTemplate()) {  // these are set in the house's scene, not in the template
        check.Needs(realDoor, "realDoor");
        check.Needs(fakeDoor, "fakeDoor");
        check.Needs(guest, "guest");
    }
    check.Needs(transition, "transition");
    check.Needs(kittenActivator, "kittenActivator");
}
