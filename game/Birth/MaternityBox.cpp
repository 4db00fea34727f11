#include "game/Birth/MaternityBox.h"

#include <cmath>

#include "engine/platform/Translations.h"
#include "game/Birth/View/PanelParts.h"
#include "game/Menus/ClosedDoorMenu.h"
#include "game/Pets/PetAI.h"
#include "game/Scenes/GameController.h"
#include "game/Views/UIManager.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishesManager.h"

REGISTER(SkipBirthTimerApplyItem, InterfaceApplyItem)
REGISTER(MaternityBox, InterfaceApplyItem)

void SkipBirthTimerApplyItem::Apply(Ref<Item>, Ref<IItemHolder>) {
    if (IBirthClock::running) IBirthClock::running->OfferToSkip();
}

// ---- open or closed ----

int MaternityBox::Rest() const {
    const Ref<GameController> game = GameController::Instance();
    return config->ScoresForOpen() - (game && game->Progression() ? game->Progression()->Score() : 0);
}

void MaternityBox::OnCreated() {
    layingBehaviour->myPoi = poi;
    kittenLayingBehaviour->myPoi = kittenPoi;
}

void MaternityBox::OnStart() {
    RefreshInteractability();
    if (const Ref<GameController> game = GameController::Instance(); game && game->Progression())
        game->Progression()->OnScoreAdded.Add(this, &MaternityBox::RefreshInteractability);
    if (!timerView) return;
    timerView->OnShow.Add(this, &MaternityBox::TimerShown);
    timerView->OnHide.Add(this, &MaternityBox::TimerHidden);
}

void MaternityBox::OnDestroyed() {
    if (Application::Quitting() || !GameController::HasInstance()) return;
    if (const Ref<GameController> game = GameController::Instance(); game && game->Progression())
        game->Progression()->OnScoreAdded.RemoveAll(this, &MaternityBox::RefreshInteractability);
}

void MaternityBox::RefreshInteractability() {
    if (Rest() > 0) return;
    GetEntity().layer = Layers::Index("NonInteractable");  // from now on only its guests can be reached
    if (decorations) decorations->SetActive(true);
}

void MaternityBox::TimerShown() {
    if (skipBirthTimerApplyItem) skipBirthTimerApplyItem->GetEntity().SetActive(true);
}
void MaternityBox::TimerHidden() {
    if (skipBirthTimerApplyItem) skipBirthTimerApplyItem->GetEntity().SetActive(false);
}

void MaternityBox::Apply(Ref<Item>, Ref<IItemHolder>) {
    const std::string message = Translations::Get(MaternityBoxMessage);
    const size_t split = message.find('\n');
    const std::string first = message.empty() ? MaternityBoxMessage : message.substr(0, split);
    const std::string last = message.empty() ? MaternityBoxMessage : split == std::string::npos ? "" : message.substr(split + 1);
    constexpr const char* VIEW = "MaternityBoxLockMenu";
    const Ref<UIManager> views = UIManager::Instance();
    if (const Ref<ClosedDoorMenu> menu = views->GetView<ClosedDoorMenu>(std::string(VIEW)))
        menu->SetDescription(Translations::Get(MaternityBoxHeadler, MaternityBoxHeadler), first, last, Rest(), "");
    views->ShowOverlay<ClosedDoorMenu>(true, std::string(VIEW));
}

// ---- its guests ----

void MaternityBox::Hand(Ref<Pet> pet, Ref<StayingBehaviour> behaviour) {
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) mind->AddBehavior(Ref<PetBehaviour>(behaviour));
    if (const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>()) Destroy(wish);
    WishesManager::Instance()->UnregisterCharacter(Ref<Character>(pet));
}

Ref<PregnantLayingBehaviour> MaternityBox::SetMother(Ref<Pet> pet) {
    Hand(pet, layingBehaviour);
    if (const Ref<Item> item = pet->Get<Item>(); item && skipBirthTimerApplyItem) skipBirthTimerApplyItem->SetInteractableName(item->interfaceName());
    return layingBehaviour;
}

void MaternityBox::SetKitten(Ref<Pet> pet) { Hand(pet, kittenLayingBehaviour); }

void MaternityBox::Lay(Ref<Pet> pet, Ref<PointOfInterest> place, Ref<AnimationsContainer> pose) {
    constexpr float SECONDS = 0.4f, HOP = 0.2f, A_STEP = 1;  // over the rim; metres
    const Ref<PetController> body = pet->Get<PetController>();
    if (const Ref<Animation> lying = pose ? pose->GetAnimation(pet->SkeletonType) : nullptr; lying && body) body->animatorController->Play(lying);
    Entity& entity = pet->GetEntity();
    entity.SetParent(nullptr);
    const Vec3 from = entity.Position(), to = place->GetEntity().Position();
    const Quat turnFrom = entity.Rotation(), turnTo = place->GetEntity().Rotation();
    const float distance = glm::distance(from, to);
    if (distance < 0.05f || distance > A_STEP) return entity.SetPlace(to, turnTo);
    Tween::Share(&entity, SECONDS, [self = Ref<Entity>(&entity), from, to, turnFrom, turnTo](float share) {
        self->SetPlace(Blend(from, to, share) + UP * (HOP * std::sin(share * 3.14159f)), BlendTurn(turnFrom, turnTo, share));
    });
}

void MaternityBox::PlaceMother(Ref<Pet> pet) {
    Ref<ChildCarePetStatus> cares;
    Lay(pet, poi, pet->TryGetStatus(cares) ? careAnimation : playAnimation);
}
void MaternityBox::PlaceKitten(Ref<Pet> pet) { Lay(pet, kittenPoi, kittenAnimation); }

void MaternityBox::Release(Ref<Pet> pet, Ref<StayingBehaviour> behaviour) {
    behaviour->Stop();
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (!mind) return;
    mind->RemoveBehavior(Ref<PetBehaviour>(behaviour));
    mind->Condition()->idleTimer = 0;
}

void MaternityBox::FreeMother(Ref<Pet> pet) {
    if (!pet) return;
    Release(pet, layingBehaviour);
    WishesManager::Instance()->RegisterCharacter(Ref<Character>(pet));
}

void MaternityBox::FreeKitten(Ref<Pet> pet) {
    if (pet) Release(pet, kittenLayingBehaviour);
}

void MaternityBox::Check(ContentCheck& check) const {
    check.Needs(config, "config");
    if (!GetEntity().IsTemplate()) {  // the house says where
        check.Needs(poi, "poi");
        check.Needs(kittenPoi, "kittenPoi");
    }
    check.Needs(layingBehaviour, "layingBehaviour");
    check.Needs(kittenLayingBehaviour, "kittenLayingBehaviour");
}
