#include "game/Wishes/Cards/WishesListUI.h"

#include <algorithm>

#include "engine/platform/Translations.h"
#include "engine/tween/Tween.h"
#include "game/Bootstrap/AbTestVarioqubLoader.h"
#include "game/Economy/ScheduleManager.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Pets/Pet.h"
#include "game/Scenes/GameController.h"
#include "game/Scenes/SceneObject.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Wish.h"

using Lumenfold::Schedule::ScheduleManager;

void WishesListUI::OnStart() {
    Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &WishesListUI::OnWishActivated);
    Events<WishEvents>::AddListener(WishEvents::OnWishSatisfied, this, &WishesListUI::OnWishSatisfied);
    Events<WishEvents>::AddListener(WishEvents::OnWishRemoved, this, &WishesListUI::OnWishRemoved);
    Events<GameEvents>::AddListener(GameEvents::OnPetNameChanged, this, &WishesListUI::OnPetNameChanged);
    Translations::OnChanged().Add(this, &WishesListUI::UpdateNames);
    if (const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>()) tutorials->OnChangeTutorial.Add(this, &WishesListUI::OnChangeTutorial);
}

// Wishes may also end unsatisfied, or with their pet.
void WishesListUI::OnFrame() {
    for (size_t i = cards.size(); i-- > 0;)
        if (!cards[i].isClaimed && (!cards[i].wish || cards[i].wish->Behaviour->IsDone())) Return(cards[i].box);
}

WishesListUI::Card* WishesListUI::Find(const Ref<Wish>& wish) {
    const auto found = std::find_if(cards.begin(), cards.end(), [&](const Card& card) { return card.wish == wish; });
    return found == cards.end() ? nullptr : &*found;
}
WishesListUI::Card* WishesListUI::Find(const Ref<WishBox>& box) {
    const auto found = std::find_if(cards.begin(), cards.end(), [&](const Card& card) { return card.box == box; });
    return found == cards.end() ? nullptr : &*found;
}

int WishesListUI::WishInd(const Ref<Wish>& wish) const {
    const auto found = std::find_if(cards.begin(), cards.end(), [&](const Card& card) { return card.wish == wish; });
    return found == cards.end() ? -1 : int(found - cards.begin());
}

// ---- wishes come and go ----

void WishesListUI::OnWishActivated(Ref<Wish> wish) {
    if (!wish || wish->Behaviour->Silent || Find(wish)) return;
    if (int(cards.size()) >= most) return Log::Error(this, "[WishesListUI] No room for another card: " + wish->wishName);
    Ref<WishBox> box;
    if (boxesPool.empty()) {
        box = CloneOf(wishboxTemplate, EntityRef());
        box->onClick.Add(this, &WishesListUI::OnClick);
    } else {
        box = boxesPool.back();
        boxesPool.pop_back();
        Tween::StopAllOf(&box->GetEntity());
        box->GetEntity().SetLocalScale(Vec3(1));
    }
    const WishBehaviour& behaviour = *wish->Behaviour;
    const Ref<Pet> pet = wish->Get<Pet>();
    box->SetUp({.petName = pet ? pet->LocalizedName() : wish->Name(), .petPicture = pet ? pet->icon : "", .wishName = wish->wishName,
                .wishPicture = behaviour.icon, .steps = wish->subtasks, .hearts = behaviour.score, .color = wish->view.color});
    cards.push_back({box, wish});
    if (cards.size() == 1)
        box->UnFold();
    else
        box->Fold();
    AddChecker(wish, box);
    Arrange(false);
    box->GetEntity().SetActive(true);
}

void WishesListUI::AddChecker(const Ref<Wish>& wish, const Ref<WishBox>& box) {
    const ClassInfo* kind = ClassInfo::Find(wish->Behaviour->checker);
    if (!kind) return;
    if (WishChecker* checker = As<WishChecker>(wish->GetEntity().Add(*kind).Get())) checker->SetUp(wish->Behaviour, box);
}

void WishesListUI::OnWishSatisfied(Ref<Wish> wish) {
    SoundManager::Instance()->PlaySound(AudioClipID::wish_complete);
    Card* card = Find(wish);
    if (!card || card->isClaimed) return;
    card->box->Complete();
    card->box->Scores = wish->Behaviour->score * scoreMult;
    Claim(*card);
}

void WishesListUI::Claim(Card& card) {
    card.isClaimed = true;
    const Ref<WishBox> box = card.box;
    if (AbTestVarioqubLoader::Instance()->GetAdditionalInterEnable() && std::exchange(claimFirstWishBox, true))
        Events<GameEvents>::Invoke(GameEvents::OnInterstitialTrigger, std::string("inter_trigger_wish_complete"));
    GameController::Instance()->AddScore(box->Scores);
    SoundManager::Instance()->PlaySound(AudioClipID::hearts_sidepanel_tap);
    box->ShowClaim();
    ScheduleManager::Instance()->Schedule(this, CLAIM_SECONDS, Callback<>(this, [this, box] { Claimed(box); }));
}

void WishesListUI::Claimed(Ref<WishBox> box) {
    Return(box);
    Events<GameEvents>::Invoke(GameEvents::OnScoresClaimed, box);
}

void WishesListUI::OnWishRemoved(Ref<Wish> wish) {
    const Card* card = Find(wish);
    if (card && !card->isClaimed) Return(card->box);
}

void WishesListUI::Return(Ref<WishBox> box) {
    const bool wasUnfolded = box->Unfolded();
    std::erase_if(cards, [&](const Card& card) { return card.box == box; });
    boxesPool.push_back(box);
    Tween::Scale(box->EntityRef(), Vec3(0), HIDE_SECONDS).Then(Callback<>(this, [box] { box->GetEntity().SetActive(false); }));
    if (wasUnfolded && !cards.empty()) cards.front().box->UnFold();
    Arrange(true);
}

void WishesListUI::OnPetNameChanged(std::string) { UpdateNames(); }
void WishesListUI::UpdateNames() {
    for (const Card& card : cards)
        if (const Ref<Pet> pet = card.wish ? card.wish->Get<Pet>() : nullptr) card.box->UpdateName(pet->LocalizedName());
}

// ---- the player taps ----

void WishesListUI::UnfoldOnly(Ref<WishBox> box) {
    for (const Card& card : cards) {
        if (card.box == box)
            card.box->UnFold();
        else
            card.box->Fold();
    }
    Arrange(true);
}

void WishesListUI::OnClick(Ref<WishBox> box) {
    const Card* card = Find(box);
    if (!card || card->isClaimed || !card->wish) return;
    const Ref<WishBehaviour> wish = card->wish->Behaviour;
    const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>();
    const bool opens = !box->Unfolded();
    UnfoldOnly(opens ? box : nullptr);
    if (tutorials && opens) tutorials->StartWishTutorial(wish);
    if (tutorials && !opens) tutorials->StopWishTutorial(wish);
}

void WishesListUI::OnChangeTutorial(Ref<WishBehaviour> guided) {
    const auto found = std::find_if(cards.begin(), cards.end(), [&](const Card& card) { return guided && card.wish && card.wish->Behaviour == guided; });
    if (found != cards.end() && !found->box->Unfolded()) UnfoldOnly(found->box);
}

// ---- places ----

void WishesListUI::Arrange(bool isSmooth) {
    constexpr int IN_A_ROW = 3;
    const auto put = [&](const Ref<WishBox>& box, Vec2 place) {
        Tween::StopAllOf(box.Get());
        const Ref<Element> element = box->Get<Element>();
        if (!isSmooth || !box->GetEntity().Active()) {
            element->position = place;
            return;
        }
        Tween::Share(box.Get(), MOVE_SECONDS, [element, from = element->position, place](float share) {
            element->position = from + (place - from) * share;
        }).With(Ease::OutCubic).OnRealTime();
    };
    float top = 0;
    for (const Card& card : cards) {
        if (!card.box->Unfolded()) continue;
        put(card.box, {0, -top});
        top += card.box->Size().y + gap;
    }
    int folded = 0;
    for (const Card& card : cards) {
        if (card.box->Unfolded()) continue;
        const Vec2 step = card.box->Size() + gap;
        put(card.box, {float(folded % IN_A_ROW) * step.x, -top - float(folded / IN_A_ROW) * step.y});
        ++folded;
    }
}

REGISTER(WishesListUI)
