#include "game/Bootstrap/SceneManager2.h"

#include "engine/platform/AppInfo.h"

REGISTER(Game::Scripts::ReadyController)
REGISTER(Quarlo::Core::SceneManager2)

bool Game::Scripts::ReadyController::IsReady() const {
    return std::all_of(iReadyObjects.begin(), iReadyObjects.end(), [](const Ref<IReady>& one) { return !one || one->IsReady(); });
}

namespace Quarlo::Core {

void SceneManager2::Check(ContentCheck& check) const {
    check.Needs(panel, "panel");
    check.Needs(progressBar, "progressBar");
}

void SceneManager2::Initialize() {
    if (lblversion) lblversion->text = AppInfo::Version();
    Scenes::OnLoaded().Add(this, &SceneManager2::SceneLoaded);
}

void SceneManager2::LoadScene(int ind, const Way& way) { Begin(Scenes::Load(ind, way.isAlone), way); }
void SceneManager2::LoadScene(const std::string& name, const Way& way) { Begin(Scenes::Load(name, way.isAlone), way); }

void SceneManager2::SwapScenes(int leaveInd, int enterInd) {
    Scenes::Unload(Scenes::BuildList().at(size_t(leaveInd)));
    LoadScene(enterInd, {});
}

void SceneManager2::Begin(SceneLoadRef load, const Way& way) {
    load->AllowActivation(false);
    asyncOp = std::move(load);
    run = LoadingRun(way.minTime);
    minTime = way.minTime;
    startProgress = way.startProgress;
    endProgress = way.endProgress;
    gate = way.readyController;
    onFinish = way.onLoaded;
    panel->SetActive(true);
    ShowProgress();
}

bool SceneManager2::MayActivate() const {
    return run.Seconds() >= minTime && asyncOp->Progress() >= 0.9f && (!gate || gate->IsReady());
}

void SceneManager2::OnFrame() {
    if (!asyncOp) return;
    run.Step(Time::RealDelta(), MayActivate(), asyncOp->Progress());
    ShowProgress();
    if (!run.IsOver()) return;
    asyncOp->AllowActivation(true);
    asyncOp.reset();
}

void SceneManager2::ShowProgress() {
    const float shown = visibleProgress();
    progressBar->SetValue(shown);
    if (lblPercents) lblPercents->text = std::to_string(int(shown * 100.5f)) + "%";
}

void SceneManager2::SceneLoaded() {
    if (autoOffPanel) PanelOff();
    const Callback<> finished = std::exchange(onFinish, {});
    finished();
}

}  // namespace Quarlo::Core
