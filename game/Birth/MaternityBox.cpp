/*
 * Keeps a basket locked until the player's score is high enough, then houses a mother and her
 * kitten. Each score event repeats the check that unlocks it; until then, applying the basket
 * opens a menu with the missing amount. SetMother and SetKitten hand a pet its staying behaviour,
 * PlaceMother and PlaceKitten lay it on its place, and FreeMother and FreeKitten take the
 * behaviour away again. The item that skips the wait is switched on and off together with the
 * clock.
 */
#include "game/Birth/MaternityBox.h"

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
    // Falls to zero or below once the score suffices: with 30 needed, a score of 12 leaves 18 and
    // a score of 35 gives -5, so callers test for more than zero. Without a game or its
    // progression the score counts as 0.
    return config->ScoresForOpen() - (game && game->Progression() ? game->Progression()->Score() : 0);
}

void MaternityBox::OnCreated() {
    layingBehaviour->myPoi = poi;
    kittenLayingBehaviour->myPoi = kittenPoi;
}

void MaternityBox::OnStart() {
    // Needed once at the start, because a score reached earlier raises no event now.
    RefreshInteractability();
    if (const Ref<GameController> game = GameController::Instance(); game && game->Progression())
        game->Progression()->OnScoreAdded.Add(this, &MaternityBox::RefreshInteractability);
    if (!timerView) return;
    timerView->OnShow.Add(this, &MaternityBox::TimerShown);
    timerView->OnHide.Add(this, &MaternityBox::TimerHidden);
}

void MaternityBox::OnDestroyed() {
    // When the application quits or the controller is already gone, there is no list left to
    // unsubscribe from.
    if (Application::Quitting() || !GameController::HasInstance()) return;
    if (const Ref<GameController> game = GameController::Instance(); game && game->Progression())
        game->Progression()->OnScoreAdded.RemoveAll(this, &MaternityBox::RefreshInteractability);
}

void MaternityBox::RefreshInteractability() {
    // Nothing here closes the basket again, and repeating the opening on later scores sets the
    // same layer and decorations once more.
    if (Rest() > 0) return;
    // The player can now act only on the pets in the basket, not on the basket.
    GetEntity().layer = Layers::Index("NonInteractable");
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
    // The translation holds two texts, parted at the first line break: "a\nb\nc" gives "a" and
    // "b\nc". Without a break the whole text comes first and the second stays empty. An empty
    // translation puts the key itself in both.
    const size_t split = message.find('\n');
    const std::string first = message.empty() ? MaternityBoxMessage : message.substr(0, split);
    const std::string last = message.empty()              ? MaternityBoxMessage
                             : split == std::string::npos ? ""
                                                          : message.substr(split + 1);
    constexpr const char* VIEW = "MaternityBoxLockMenu";
    const Ref<UIManager> views = UIManager::Instance();
    if (const Ref<ClosedDoorMenu> menu = views->GetView<ClosedDoorMenu>(std::string(VIEW)))
        menu->SetDescription(Translations::Get(MaternityBoxHeadler, MaternityBoxHeadler), first, last, Rest(), "");
    views->ShowOverlay<ClosedDoorMenu>(true, std::string(VIEW));
}

// ---- its guests ----

void MaternityBox::Hand(Ref<Pet> pet, Ref<StayingBehaviour> behaviour) {
    // A pet in the basket must not follow an ordinary wish: its present one is destroyed, and
    // leaving the manager's register keeps it out of the manager's hands. FreeMother registers the
    // mother again; FreeKitten does not do so.
    if (const Ref<PetAI> mind = pet->Get<PetAI>()) mind->AddBehavior(Ref<PetBehaviour>(behaviour));
    if (const Ref<WishBehaviour> wish = pet->Get<WishBehaviour>()) Destroy(wish);
    WishesManager::Instance()->UnregisterCharacter(Ref<Character>(pet));
}

Ref<PregnantLayingBehaviour> MaternityBox::SetMother(Ref<Pet> pet) {
    Hand(pet, layingBehaviour);
    if (skipBirthTimerApplyItem) skipBirthTimerApplyItem->mother = pet->Get<Item>();
    return layingBehaviour;
}

void MaternityBox::SetKitten(Ref<Pet> pet) { Hand(pet, kittenLayingBehaviour); }

static constexpr float HOP_SECONDS = 0.4f;

/// Lets a pet hop over the rim, into the basket or out of it.
static void Hop(Entity& pet, Vec3 to, Quat turnTo) {
    constexpr float HEIGHT = 0.2f;
    const Vec3 from = pet.Position();
    const Quat turnFrom = pet.Rotation();
    // Start and goal are captured by value, so the arc stays the same even if the basket or the
    // place moves during the hop.
    Tween::Share(&pet, HOP_SECONDS, [self = Ref<Entity>(&pet), from, to, turnFrom, turnTo](float share) {
        self->SetPlace(AlongArc(from, to, HEIGHT, share), BlendTurn(turnFrom, turnTo, share));
    });
}

void MaternityBox::Lay(Ref<Pet> pet, Ref<PointOfInterest> place, Ref<AnimationsContainer> pose) {
    constexpr float A_STEP = 1;  // metres
    const Ref<PetController> body = pet->Get<PetController>();
    if (const Ref<Animation> lying = pose ? pose->GetAnimation(pet->SkeletonType) : nullptr; lying && body)
        body->animatorController->Play(lying);
    Entity& entity = pet->GetEntity();
    entity.SetParent(nullptr);
    const Vec3 to = place->GetEntity().Position();
    const Quat turnTo = place->GetEntity().Rotation();
    const float distance = glm::distance(entity.Position(), to);
    // Hops just for distances from 0.05 to 1 metre. A pet 0.6 metres away hops; one at 0.02 is as
    // good as there, and one at 3 metres would fly through the room, so both are put in place at
    // once.
    if (distance < 0.05f || distance > A_STEP) return entity.SetPlace(to, turnTo);
    Hop(entity, to, turnTo);
}

void MaternityBox::PlaceMother(Ref<Pet> pet) {
    Ref<ChildCarePetStatus> cares;
    // The status alone decides the pose: with a ChildCarePetStatus the mother takes careAnimation,
    // otherwise playAnimation.
    Lay(pet, poi, pet->TryGetStatus(cares) ? careAnimation : playAnimation);
}
void MaternityBox::PlaceKitten(Ref<Pet> pet) { Lay(pet, kittenPoi, kittenAnimation); }

void MaternityBox::Release(Ref<Pet> pet, Ref<StayingBehaviour> behaviour) {
    constexpr float OUTSIDE = 0.7f;  // metres from where the pet lay
    behaviour->Stop();
    const Ref<PetAI> mind = pet->Get<PetAI>();
    if (!mind) return;
    const bool isInside = behaviour->running && mind->CurrentBehaviour() == Ref<PetBehaviour>(behaviour);
    mind->RemoveBehavior(Ref<PetBehaviour>(behaviour));
    // Keeps the pet idle for 0.5 seconds, a little longer than the hop of 0.4, so that its next
    // behaviour does not move it in mid-air.
    mind->Condition()->idleTimer = isInside ? HOP_SECONDS + 0.1f : 0;
    if (!isInside) return;
    // The goal lies ahead of the pet along the basket's forward direction, but at the basket's own
    // height. From (2, 0.3, 1), with the basket at height 0 and facing (0, 0, 1), the pet lands at
    // (2, 0, 1.7).
    const Vec3 before = pet->GetEntity().Position() + GetEntity().Forward() * OUTSIDE;
    Hop(pet->GetEntity(), {before.x, GetEntity().Position().y, before.z}, LookRotation(GetEntity().Forward()));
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
    if (!GetEntity().IsTemplate()) {  // set in the house's scene, not in the template
        check.Needs(poi, "poi");
        check.Needs(kittenPoi, "kittenPoi");
    }
    check.Needs(layingBehaviour, "layingBehaviour");
    check.Needs(kittenLayingBehaviour, "kittenLayingBehaviour");
}
