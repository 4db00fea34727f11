/*
 * Drives the story's panel on the screen: its header, icon, one of several descriptions or a
 * timer, and a second panel for an arriving guest. SetObjective ties the panel to a running task,
 * whose checker can then report steps through UpdateWishDescription. Hiding has two stages: Hide
 * shrinks the panel, and SwitchOff deactivates it afterwards. The movements share the rectangle's
 * motion, so they are stopped and reset before a new state is shown.
 */
#include "game/Birth/View/BirthOfPetView.h"

#include <cmath>

#include "engine/platform/Translations.h"
#include "game/Birth/Objective.h"
#include "game/Common/SceneObject.h"
#include "game/Common/WishTutorials.h"
#include "game/Sound/SoundManager.h"
#include "game/Wishes/Cards/WishChecker.h"

REGISTER(BirthOfPetView)

void BirthOfPetView::OnCreated() {
    if (view) view->SetActive(false);
    DisableGuestComing();
}

void BirthOfPetView::OnStart() {
    Translations::OnChanged().Add(this, &BirthOfPetView::Localize);
    if (button) button->onClick.Add(this, &BirthOfPetView::Clicked);
}

// The translations' event is shared and can outlive this view, so the listener must go with it.
void BirthOfPetView::OnDestroyed() { Translations::OnChanged().RemoveAll(this, &BirthOfPetView::Localize); }

Ref<BirthOfPetView> BirthOfPetView::Find() { return Scenes::Find<BirthOfPetView>(); }

void BirthOfPetView::Localize() {
    for (const Ref<BirthOfPetHeader>& header : {headerDefault, headerWithBar}) header->Localize();
    for (const Ref<DescriptionView>& text : {onlyDescription, wishDescription, wishCompletedDescription})
        text->Localize();
}

// ---- coming and going ----

void BirthOfPetView::Show() {
    // A panel already active keeps its current movement and does not arrive a second time.
    if (view->ActiveSelf()) return;
    movement.Stop();
    // Hide leaves the panel at half size and fully transparent; without this reset it would come
    // back invisible.
    Rectangle().motion = {};
    view->SetActive(true);
    if (arrival) arrival->Play();
}

// Animates but leaves the view active; callers that want it off must call SwitchOff after
// HIDE_SECONDS. Halfway through, the scale is 0.75 and the opacity 0.5.
void BirthOfPetView::Hide() {
    movement.Stop();
    const auto shrink = [this](float share) { Rectangle().motion = {.scale = 1 - 0.5f * share, .opacity = 1 - share}; };
    movement = Tween::Share(this, HIDE_SECONDS, shrink).OnRealTime();
}

void BirthOfPetView::Idle() {
    movement.Stop();
    Rectangle().motion = {};
}

void BirthOfPetView::Alarm() {
    constexpr float ring = 0.5f, swing = 6;  // seconds; units to either side
    movement.Stop();
    const auto shake = [this](float share) {
        // Four full swings in each half second, fading towards the end. At a share of 1/16 the
        // sine is 1, which moves the panel by 6 * 15/16, about 5.6 units.
        Rectangle().motion.move = {swing * std::sin(share * 8 * 3.14159f) * (1 - share), 0};
    };
    // Rings over and over until movement is stopped, for example by Idle or Hide.
    movement = Tween::Share(this, ring, shake).OnRealTime().Repeat(-1);
    SoundManager::Instance()->PlayUiSound(AudioClipID::timer_off);
}

void BirthOfPetView::Clicked() {
    constexpr float seconds = 0.2f, depth = 10;
    // Brings an earlier dip to its end first, so that quick clicks do not leave two tweens writing
    // the same motion. The sine is 0 at both ends and deepest, 10 units, in the middle.
    clickTweener.Finish();
    const auto dip = [this](float share) { Rectangle().motion.move = {0, -depth * std::sin(share * 3.14159f)}; };
    clickTweener = Tween::Share(this, seconds, dip).OnRealTime();
    const Ref<IWishTutorials> tutorials = SceneObject::Find<IWishTutorials>();
    if (tutorials && objective && objective->Behaviour()) tutorials->StartWishTutorial(objective->Behaviour());
}

// ---- what stands on it ----

void BirthOfPetView::SetHeader(EHeaderType type) {
    headerDefault->GetEntity().SetActive(type == EHeaderType::DEFAULT);
    headerWithBar->GetEntity().SetActive(type == EHeaderType::WITH_BAR);
}

void BirthOfPetView::SetHeaderIcon(EHeaderIconType icon) {
    // At most one icon is shown; NONE matches none of them and switches all three off.
    headerEyeIcon->SetActive(icon == EHeaderIconType::EYE);
    headerSadIcon->SetActive(icon == EHeaderIconType::SAD);
    headerTimeIcon->SetActive(icon == EHeaderIconType::TIME);
}

void BirthOfPetView::SetHeaderText(const std::string& key) {
    // Both headers get the text, so a later SetHeader does not bring up an old one.
    headerDefault->SetText(key);
    headerWithBar->SetText(key);
}

void BirthOfPetView::SetBarState(int current, int most) {
    const Ref<SeparatedBar> bar = headerWithBar->Bar();
    if (!bar) return;
    // The number of parts is set before the value that is shown in them: current 2 and most 5 give
    // five parts and a value of 2.
    bar->SetNumberOfSeparate(most);
    bar->SetValue(current);
}

void BirthOfPetView::SetDescription(EDescriptionType kind) {
    onlyDescription->GetEntity().SetActive(kind == EDescriptionType::ONLY_DESCRIPTION);
    wishDescription->GetEntity().SetActive(kind == EDescriptionType::WISH);
    wishCompletedDescription->GetEntity().SetActive(kind == EDescriptionType::WISH_COMPLETED);
    timer->GetEntity().SetActive(kind == EDescriptionType::TIMER);
}

void BirthOfPetView::InitDescription(EDescriptionType kind, const std::string& key, const std::string& icon,
                                     int hearts) {
    // TIMER is switched on here but gets no text; ProcessTimer fills it.
    SetDescription(kind);
    if (kind == EDescriptionType::ONLY_DESCRIPTION) onlyDescription->Initialize(key, icon, hearts, false, false);
    if (kind == EDescriptionType::WISH) wishDescription->Initialize(key, icon, hearts, false, true);
    if (kind == EDescriptionType::WISH_COMPLETED) {
        wishCompletedDescription->Initialize(key, icon, hearts, false, true);
        wishCompletedDescription->SetCheckboxActive(true);
    }
}

void BirthOfPetView::Tell(EHeaderIconType icon, EHeaderType type, const std::string& headerKey,
                          const std::string& descriptionKey) {
    // A farewell from TellLast may still be pending or already shrinking the panel. It is
    // cancelled, and Idle restores the size, or the new words would vanish with the old ones.
    if (leaving.Running()) {
        leaving.Stop();
        Idle();
    }
    SetHeaderIcon(icon);
    SetHeader(type);
    SetHeaderText(headerKey);
    InitDescription(EDescriptionType::ONLY_DESCRIPTION, descriptionKey);
}

void BirthOfPetView::TellLast(const std::string& header, const std::string& descriptionKey) {
    constexpr float TO_READ = 7;  // seconds
    Tell(EHeaderIconType::NONE, EHeaderType::DEFAULT, header, descriptionKey);
    Show();
    // Set after Tell, which would cancel it. The text stays for 7 seconds, then Leave shrinks the
    // panel and SwitchOff removes it.
    leaving = CallLater(this, TO_READ, Callback<>(this, &BirthOfPetView::Leave));
}

void BirthOfPetView::Leave() {
    Hide();
    // Reuses the same handle, so Tell can still call off the farewell while the panel shrinks.
    leaving = CallLaterReal(this, HIDE_SECONDS, Callback<>(this, &BirthOfPetView::SwitchOff));
}

void BirthOfPetView::SwitchOff() {
    view->SetActive(false);
    Idle();
}

void BirthOfPetView::SetObjective(Ref<Objective> newObjective) {
    objective = newObjective;
    // Removing first keeps a single subscription when the same task is set twice. The task must
    // not be null here.
    objective->OnDone.RemoveAll(this, &BirthOfPetView::ObjectiveDone);
    objective->OnDone.Add(this, &BirthOfPetView::ObjectiveDone);
    const Ref<WishBehaviour> wish = objective->Behaviour();
    // The task has to be running already; without its wish there is neither a checker to add nor a
    // description to show.
    if (!wish) return;
    // The checker watches which step the player has reached. It sits on the wish's entity and is destroyed with the
    // wish.
    if (const ClassInfo* checker = wish->checker.empty() ? nullptr : ClassInfo::Find(wish->checker))
        if (WishChecker* steps = As<WishChecker>(wish->GetEntity().Add(*checker).Get()))
            steps->SetUp(wish, Ref<IBirthOfPetView>(this), Ref<IObjective>(objective));
    InitDescription(EDescriptionType::WISH, objective->GetSubtaskByIndex(0), wish->icon, wish->score);
}

void BirthOfPetView::ObjectiveDone(Ref<Objective> done) {
    // A task that was replaced by another remains subscribed, and its end must not clear the
    // present one.
    if (!(done == objective)) return;
    done->OnDone.RemoveAll(this, &BirthOfPetView::ObjectiveDone);
    objective = nullptr;
}

void BirthOfPetView::UpdateWishDescription(const std::string& subtask, bool isAdvancing) {
    // Ignored when no task is set or its wish is gone, since icon and hearts are read from the
    // wish.
    const Ref<WishBehaviour> wish = objective ? objective->Behaviour() : nullptr;
    if (wish) wishDescription->Initialize(subtask, wish->icon, wish->score, isAdvancing, true);
}

void BirthOfPetView::ProcessTimer(TimeSpan remaining) { timer->SetRemainingTime(remaining); }

// ---- somebody knocks ----

void BirthOfPetView::PlayGuestComing() {
    Hide();
    // The guest's panel waits until the main one has finished shrinking.
    CallLaterReal(this, HIDE_SECONDS, Callback<>(this, &BirthOfPetView::ShowGuest));
}

void BirthOfPetView::ShowGuest() {
    SwitchOff();
    // A slide-out still under way would go on pushing the panel away after it has been reset.
    guestMovement.Stop();
    guestComingPanel->motion = {};
    guestComingPanel->GetEntity().SetActive(true);
    if (arrival) arrival->Play();
}

void BirthOfPetView::HideGuestComing() {
    constexpr float away = 400;  // units, beyond the screen's edge
    guestMovement.Stop();
    const auto leave = [this](float share) {
        // Slides sideways while fading: halfway it is 200 units off with an opacity of 0.5.
        guestComingPanel->motion = {.move = {away * share, 0}, .opacity = 1 - share};
    };
    guestMovement = Tween::Share(this, HIDE_SECONDS, leave).OnRealTime();
    // Deactivated once the slide is over, which also resets the motion for the next guest.
    guestMovement.Then(Callback<>(this, &BirthOfPetView::DisableGuestComing));
}

void BirthOfPetView::DisableGuestComing() {
    if (!guestComingPanel) return;
    guestComingPanel->GetEntity().SetActive(false);
    guestComingPanel->motion = {};
}

// Covers the parts used without a null check; button, arrival and the header's bar may be absent,
// as the methods test for them.
void BirthOfPetView::Check(ContentCheck& check) const {
    check.Needs(view, "view");
    check.Needs(headerDefault, "headerDefault");
    check.Needs(headerWithBar, "headerWithBar");
    for (const Ref<DescriptionView>& text : {onlyDescription, wishDescription, wishCompletedDescription})
        check.Needs(text, "a description");
    for (const Ref<Entity>& icon : {headerEyeIcon, headerSadIcon, headerTimeIcon}) check.Needs(icon, "a header icon");
    check.Needs(timer, "timer");
    check.Needs(guestComingPanel, "guestComingPanel");
}
