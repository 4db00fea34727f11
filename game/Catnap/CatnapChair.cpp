#include "game/Catnap/CatnapChair.h"

#include "game/Common/StringConstants.h"
#include "game/Scenes/WindowQueue.h"
#include "game/Views/UIManager.h"

REGISTER(CatnapChair, AnnouncedActivity)

void CatnapChair::OnStart() {
    RewardActivity::OnStart();
    highlight.SetActive(true);
    const Ref<UIManager> views = UIManager::Present();
    prolongationMenu = views ? views->GetView<RewardActivityMenu>(_prolongationActivityName) : nullptr;
    // `GetView` may return another menu of the same class.
    if (prolongationMenu && prolongationMenu->viewID != _prolongationActivityName) prolongationMenu = nullptr;
    if (!prolongationMenu) Log::Info(this, "Menu '" + _prolongationActivityName + "' not exist");
    if (_catnapTimer->ShouldResumeTimer()) return ActivateCatnap();
    if (!activated) return;
    CleanSaves();  // the visit ended while the game was closed
    ShowMarker();
}

void CatnapChair::OnDestroyed() {
    RewardActivity::OnDestroyed();
    waiting.Stop();
    if (!Application::Quitting()) ListenToMenu(false);
}

void CatnapChair::SetPaid(bool paid) {
    activated = paid;
    Saved<int>(StringConstants::ACTIVITY_ACTIVE + activityName).Set(paid ? 1 : 0);
}

void CatnapChair::CleanSaves() {
    SetPaid(false);
    _catnapTimer->CleanSave();
}

// ---- it comes ----

void CatnapChair::Apply(Ref<Item> item, Ref<IItemHolder> holder) {
    if (!isBusy) RewardActivity::Apply(item, holder);
}

void CatnapChair::OnActivate(Ref<Item>, Ref<IItemHolder>) {
    _catnapTimer->SaveStartTime();
    ActivateCatnap();
}

void CatnapChair::ActivateCatnap() {
    isBusy = true;
    _catnapAppear->Appear(Callback<>(this, &CatnapChair::OnCatSpawned));
    highlight.SetActive(false);
}

void CatnapChair::OnCatSpawned() {
    StartTimer();
    _catnapItems->Activate();
}

void CatnapChair::StartTimer() {
    _catnapTimer->TimeEnded.RemoveAll(this, &CatnapChair::TimeEnded);
    _catnapTimer->TimeEnded.Add(this, &CatnapChair::TimeEnded);
    _catnapTimer->StartTimer();
}

// ---- its time is over ----

void CatnapChair::TimeEnded() {
    _catnapTimer->TimeEnded.RemoveAll(this, &CatnapChair::TimeEnded);
    CleanSaves();
    if (!prolongationMenu) return StartDeactivate();
    waiting.Stop();
    waiting = StartTask(this, MenuProlongation());
}

Routine CatnapChair::MenuProlongation() {
    AWAIT(QueueUp(SelfOpening::CloverLeaves));
    ShowMenu();
}

void CatnapChair::ListenToMenu(bool on) {
    if (!prolongationMenu) return;
    prolongationMenu->onWatched.RemoveAll(this, &CatnapChair::OnProlongationAdWatched);
    prolongationMenu->onGoBackPressed.RemoveAll(this, &CatnapChair::StartDeactivate);
    if (!on) return;
    prolongationMenu->onWatched.Add(this, &CatnapChair::OnProlongationAdWatched);
    prolongationMenu->onGoBackPressed.Add(this, &CatnapChair::StartDeactivate);
}

void CatnapChair::ShowMenu() {
    ListenToMenu(true);
    UIManager::Instance()->Show<RewardActivityMenu>(true, _prolongationActivityName);
}

void CatnapChair::OnProlongationAdWatched(bool success) {
    ListenToMenu(false);
    prolongationMenu->GoBack();
    if (!success) return StartDeactivate();
    SetPaid(true);
    StartTimer();
}

void CatnapChair::StartDeactivate() {
    ListenToMenu(false);
    _catnapAppear->StartDeactivate(Callback<>(this, &CatnapChair::OnCatDeactivated));
}

void CatnapChair::OnCatDeactivated() {
    isBusy = active = false;
    ShowMarker();
    _catnapItems->Deactivate();
    highlight.SetActive(true);
}

void CatnapChair::Check(ContentCheck& check) const {
    RewardActivity::Check(check);
    check.Needs(_catnapAppear, "_catnapAppear");
    check.Needs(_catnapTimer, "_catnapTimer");
    check.Needs(_catnapItems, "_catnapItems");
}
