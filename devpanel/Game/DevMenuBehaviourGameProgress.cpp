/*
 * Builds the page that pushes the player's progress forward and runs its actions. Dropdowns and
 * the step field only store a choice in an index or a number; a button then reads that choice,
 * checks the managers it needs and changes the game. Lists are filled when they open, because
 * wishes, pets and tasks can change while the page exists, so each index is checked again when it
 * is used. Refresh needs the widgets made by SetWidgets. Many actions close the panel once they
 * have succeeded.
 */
#include "devpanel/Game/DevMenuBehaviourGameProgress.h"

#include "devpanel/Widgets/ButtonWidget.h"
#include "devpanel/Widgets/InputWidget.h"
#include "devpanel/Widgets/Numbers.h"
#include "game/Adverts/NoAdsReason.h"
#include "game/Economy/Progression.h"
#include "game/Wishes/WishBehaviour.h"
#include "services/master/ads/Ads.h"

namespace Purrwick::DevMenu {

using namespace Probeway::DevPanel;

// The base class shared by the pages is registered here as well; the page in
// DevMenuBehaviourCommon.cpp names it as its base too.
REGISTER(Purrwick::DevMenu::CustomDevMenuBehaviour, Probeway::DevPanel::DevMenuBehaviour)
REGISTER(Purrwick::DevMenu::DevMenuBehaviourGameProgress, Purrwick::DevMenu::CustomDevMenuBehaviour)

void DevMenuBehaviourGameProgress::SetWidgets() {
    Menu().BeginGroup("GameProgression");
    AddScoreControls();
    AddDeliveryControls();
    // These widgets are created now but grouped only below, after the controls for the kitten, so
    // the list is kept until then.
    const std::vector<Ref<Widget>> oldWay = AddWishControls();
    AddBirthControls();
    // Takes over widgets that already exist, while the group after it is created first and then
    // passed to its widgets.
    GroupWidget::Create(Menu(), "Старый способ", true, nullptr, oldWay);
    const Ref<GroupWidget> newWay = GroupWidget::Create(Menu(), "Новый способ", false);
    // Both wish lists store their choice in the same `wishIndex`, so the last selection in either
    // one counts for both buttons.
    NewWishList(newWay);
    ButtonWidget::Create(Menu(), "", "Добавить желание", Callback<>(this, &DevMenuBehaviourGameProgress::AddWishToPool),
                         newWay);
    const Ref<GroupWidget> utils = GroupWidget::Create(Menu(), "Utils");
    timeScale =
        SliderWidget::Create(Menu(), "Time Scale:", 0, 10, Time::Scale(), Callback<float>(&Time::SetScale), utils);
}

// The time scale may have been changed by windows, and pets and tasks are new each time the house is loaded.
void DevMenuBehaviourGameProgress::Refresh() {
    FillCats();
    timeScale->SetValueWithoutNotify(Time::Scale());
    // Without a story object the switch shows off.
    forcedObjectives->SetValueWithoutNotify(birth && birth->UseForcedObjectives);
}

// ---- hearts and tickets ----

void DevMenuBehaviourGameProgress::AddScoreControls() {
    using This = DevMenuBehaviourGameProgress;
    SeparatorWidget::Create(Menu(), "Очки прогрессии");
    const Callback<const std::string&> setStep(this, &This::SetStep);
    const Ref<InputWidget> step = InputWidget::Create(Menu(), "Шаг прогрессии", "Введи числовое значение", "", setStep);
    step->labelColor = Color(0, 1, 0, 1);
    ButtonWidget::Create(Menu(), "", "Добавить очков прогресса", Callback<>(this, &This::AddScore));
    ButtonWidget::Create(Menu(), "", "Добавить 5 билетов", Callback<>(this, &This::AddTickets));
}

void DevMenuBehaviourGameProgress::SetStep(const std::string& text) {
    // Text that is not a whole number leaves the former step in place. The step starts at 0, so a
    // number has to be entered before AddScore has any effect.
    if (const std::optional<int> count = ReadWhole(text)) progressionStepCount = *count;
}

void DevMenuBehaviourGameProgress::AddScore() {
    if (!Present(game)) return;
    // The controller can exist without a progression, so that is checked separately. After either
    // failure the panel stays open.
    if (!game->Progression()) return LogMissing("progression");
    game->Progression()->AddScore(progressionStepCount);
    CloseDevMenu();
}

void DevMenuBehaviourGameProgress::AddTickets() {
    if (!Present(currencies)) return;
    currencies->AddCurrencyValue(CurrencyType::Ticket, 5);
    CloseDevMenu();
}

// ---- deliveries ----

void DevMenuBehaviourGameProgress::AddDeliveryControls() {
    using This = DevMenuBehaviourGameProgress;
    SeparatorWidget::Create(Menu(), "Сброс времени ожидания ближ. доставки");
    ButtonWidget::Create(Menu(), "Сбросить время", "Сбросить время", Callback<>(this, &This::AccelerateNearest));
    SeparatorWidget::Create(Menu(), "Сброс времени ожидания всех доставок. доставки");
    ButtonWidget::Create(Menu(), "Сбросить время", "Сбросить время", Callback<>(this, &This::AccelerateAll));
    SeparatorWidget::Create(Menu(), "Сброс NoAds за просмотр рекламы");
    ButtonWidget::Create(Menu(), "Сбросить No Ad Reward", "Сбросить No Ad Reward",
                         Callback<>(this, &This::EndNoAdsReward));
}

void DevMenuBehaviourGameProgress::EndNoAdsReward() {
    // The reason is tested first, so when no reward is running the method ends without asking for
    // the manager at all.
    if (!Corvale::Master::Ads::HasNoAdsReasons(NoAdsReason::Reward) || !Present(noAdsReward)) return;
    noAdsReward->RemoveTimerNoAds(false);
    CloseDevMenu();
}

// DoAccelerate takes the seconds to remove, not the seconds to keep: with 300 left, 300 - 2 = 298
// are taken off.
void DevMenuBehaviourGameProgress::Accelerate(bool all) {
    constexpr float left = 2;  // seconds
    if (!Present(deliveries)) return;
    Ref<Delivery> nearest;
    for (const Ref<Delivery>& delivery : deliveries->ActiveDeliveries()) {
        if (all) deliveries->DoAccelerate(delivery, delivery->timeLeftSeconds() - left);
        // With `<=` the last of several equal deliveries wins: for 40, 15 and 15 seconds it is the
        // third.
        if (!nearest || delivery->timeLeftSeconds() <= nearest->timeLeftSeconds()) nearest = delivery;
    }
    // The nearest is known only after the whole loop. When all are shortened this runs for it once
    // more, with the amount worked out anew from the time it then has left.
    if (nearest) deliveries->DoAccelerate(nearest, nearest->timeLeftSeconds() - left);
    CloseDevMenu();
}

// ---- wishes ----

std::vector<Ref<Widget>> DevMenuBehaviourGameProgress::AddWishControls() {
    using This = DevMenuBehaviourGameProgress;
    SeparatorWidget::Create(Menu(), "Добавление желаний");
    catsList =
        DropdownWidget::Create(Menu(), "Индекс кота", Callback<int>(this, [this](int index) { catIndex = index; }));
    // Pets are replaced when the house is loaded, so the names are collected again at each
    // opening. The direct call below fills the list for the first time and needs `catsList` to be
    // set.
    catsList->OnOpened.Add(this, &This::FillCats);
    FillCats();
    // Elements in braces are evaluated from left to right, so the wish list is created before the
    // button. It gets no group, because its group does not exist yet.
    return {catsList, NewWishList(nullptr),
            ButtonWidget::Create(Menu(), "", "Добавить желание", Callback<>(this, &This::ForceWish))};
}

void DevMenuBehaviourGameProgress::FillCats() {
    std::vector<std::string> names;
    // A missing manager gives an empty list and no message, since this also runs when the page is
    // built and refreshed, not only on a tester's request.
    if (pets)
        for (const Ref<Pet>& pet : pets->GetAllPets())
            if (pet) names.push_back(pet->LocalizedName());
    catsList->SetOptions(std::move(names));
}

Ref<DropdownWidget> DevMenuBehaviourGameProgress::NewWishList(Ref<GroupWidget> group) {
    const Callback<int> choose(this, [this](int index) { wishIndex = index; });
    const Ref<DropdownWidget> list = DropdownWidget::Create(Menu(), "Желание", choose, group);
    list->OnOpened.Add(Callback<>(this, [this, list] {
        std::vector<std::string> names;
        // A wish that is null or has no prototype still gets an empty name. Skipping it would
        // shift the later entries, and ChosenWish uses the position in the list as the index into
        // Wishes().
        if (wishes)
            for (const Ref<Wish>& wish : wishes->Wishes())
                names.push_back(wish && wish->BehaviourPrototype() ? wish->BehaviourPrototype()->interfaceName() : "");
        list->SetOptions(std::move(names));
    }));
    return list;
}

// Callers must check `wishes` first, because it is dereferenced here. An index outside the present
// wishes, such as 7 when there are 5, gives null, which callers test with Present.
Ref<Wish> DevMenuBehaviourGameProgress::ChosenWish() const {
    const std::vector<Ref<Wish>>& all = wishes->Wishes();
    return wishIndex >= 0 && wishIndex < int(all.size()) ? all[size_t(wishIndex)] : nullptr;
}

void DevMenuBehaviourGameProgress::ForceWish() {
    if (!Present(wishes) || !Present(pets)) return;
    const std::vector<Ref<Pet>> all = pets->GetAllPets();
    // A negative index turns into a huge unsigned number here, so the two comparisons below reject
    // it without a test of its own.
    const size_t registered = wishes->CharactersList().size(), index = size_t(catIndex);
    const Ref<Pet> pet = index < all.size() ? all[index] : nullptr;
    // The pet must also have a place among the registered characters. With 3 pets and 2
    // characters, index 2 finds a pet but ends here with the error.
    if (!pet || index >= registered)
        return Log::Error(Format("You set " + Log::NameOf(pet.Get()) + ",but cats only {0}.", registered));
    const Ref<Wish> wish = ChosenWish();
    if (!Present(wish)) return;
    constexpr float delayToNextWish = 1;  // seconds
    wishes->ScheduleWishOnFirst(wish, pet->Get<Character>(), delayToNextWish);
    CloseDevMenu();
}

// Needs no pet, and leaves the panel open, so that several wishes can be added in a row.
void DevMenuBehaviourGameProgress::AddWishToPool() {
    if (!Present(wishes)) return;
    const Ref<Wish> wish = ChosenWish();
    if (Present(wish)) wishes->AddWishToPool(wish, true);
}

// ---- the kitten's story ----

void DevMenuBehaviourGameProgress::AddBirthControls() {
    const Callback<int> choose(this, [this](int index) { birthIndex = index; });
    const Ref<DropdownWidget> stages = DropdownWidget::Create(Menu(), "Рождение котенка", choose);
    // The stages are read at opening, because the story object may not exist yet when the page is
    // built.
    stages->OnOpened.Add(Callback<>(this, [this, stages] {
        if (Present(birth)) stages->SetOptions(BirthStages());
    }));
    ButtonWidget::Create(Menu(), "", "Запустить этап рождения котенка",
                         Callback<>(this, &DevMenuBehaviourGameProgress::StartBirthStage));
    // The three lists differ only in the member they point to. It is applied to the current
    // `birth` at each use, so the lists keep working after that object is replaced.
    AddObjectivesList("Задания мамы", &BirthOfPetObjectives::motherObjectives);
    AddObjectivesList("Задания лежачего котенка", &BirthOfPetObjectives::kittenObjectives);
    AddObjectivesList("Задания ходячего котенка", &BirthOfPetObjectives::freeKittenObjectives);
    const Callback<bool> force(this, [this](bool isOn) {
        if (Present(birth)) birth->UseForcedObjectives = isOn;
    });
    forcedObjectives = TumblerWidget::Create(Menu(), "Использовать предзаданные задания", false, force);
}

std::vector<std::string> DevMenuBehaviourGameProgress::BirthStages() const {
    std::vector<std::string> names;
    // Each child of the root is one stage, and its name is what ChangeRootState expects. If any
    // link of the chain is missing, the result is empty.
    if (birth && birth->hfsm && birth->hfsm->StatesRoot())
        for (const Entity* stage : birth->hfsm->StatesRoot()->Children()) names.push_back(stage->name);
    return names;
}

void DevMenuBehaviourGameProgress::StartBirthStage() {
    if (!Present(birth)) return;
    const std::vector<std::string> stages = BirthStages();
    // This also covers a missing state machine: BirthStages is then empty, every index is out of
    // range, and `hfsm` below is not reached.
    if (birthIndex < 0 || birthIndex >= int(stages.size())) return LogMissing("stage of the kitten's story");
    birth->hfsm->ChangeRootState(stages[size_t(birthIndex)]);
    CloseDevMenu();
}

/// When the list closes, the task that it shows is forced, even if the tester has not selected another.
void DevMenuBehaviourGameProgress::AddObjectivesList(const char* label, Objectives objectives) {
    const Ref<DropdownWidget> list = DropdownWidget::Create(Menu(), label);
    list->OnOpened.Add(Callback<>(this, [this, list, objectives] {
        std::vector<std::string> names;
        if (Present(birth))
            for (const Ref<Objective>& objective : (*birth).*objectives) {
                // A task without a template gets an empty name instead of being left out, so that
                // positions match the vector that is compared when the list closes.
                const bool hasWish = objective && objective->BehaviourTemplate();
                names.push_back(hasWish ? objective->BehaviourTemplate()->wishId : "");
            }
        list->SetOptions(std::move(names));
    }));
    list->OnClosed.Add(Callback<>(this, [this, list, objectives] {
        // Not reported here, because the opening of the list has already done so.
        if (!birth) return;
        // One task at most ends up forced, and older choices are cleared: with three tasks and
        // index 1 the flags become false, true, false.
        const std::vector<Ref<Objective>>& all = (*birth).*objectives;
        for (int i = 0; i < int(all.size()); ++i)
            if (all[size_t(i)]) all[size_t(i)]->IsForced = i == list->SelectedIndex();
    }));
}

}  // namespace Purrwick::DevMenu
