#pragma once
#include <functional>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/Bootstrap/AbstractSingleton.h"
#include "game/Bootstrap/LoadingRun.h"
#include "game/Bootstrap/ReadyController.h"
#include "game/Economy/Progressbar.h"

namespace Quarlo::Core {

/// The loading panel: the one way from scene to scene that the player sees. Lives from the boot scene on.
class SceneManager2 final : public AbstractSingleton<SceneManager2> {
public:
    struct Way {
        bool isAlone = false;      // the other scenes go
        float minTime = 3;         // seconds for which the panel stays at least
        Ref<IReady> readyController;  // may be absent
        Callback<> onLoaded;
        float startProgress = 0, endProgress = 1;  // the part of the bar that this load fills
    };
    /// By its place in the build list.
    void LoadScene(int ind, const Way& way);
    void LoadScene(const std::string& name, const Way& way);
    /// House and park take turns beside the core scene.
    void SwapScenes(int leaveInd, int enterInd);
    void PanelOff() {
        if (panel) panel->SetActive(false);
    }
    /// What the bar shows.
    float visibleProgress() const { return startProgress + (endProgress - startProgress) * run.Progress(); }

    void OnFrame() override;

    // Set in the scene.
    Ref<Entity> panel;
    Ref<MaskProgressbar> progressBar;
    Ref<Label> lblPercents, lblversion;
    Ref<Image> specialBG;      // shown from the house's first visit on
    bool autoOffPanel = true;  // false: each scene takes the panel away when it is ready to be seen
    FIELDS(panel, progressBar, lblPercents, lblversion, specialBG, autoOffPanel)
    void Check(ContentCheck& check) const override;

protected:
    bool dontDestroy() const override { return true; }
    void Initialize() override;

private:
    void Begin(SceneLoadRef load, const Way& way);
    bool MayActivate() const;
    void ShowProgress();
    void SceneLoaded();

    LoadingRun run;
    SceneLoadRef asyncOp;  // held until the run is over
    float minTime = 0, startProgress = 0, endProgress = 1;
    Ref<IReady> gate;
    Callback<> onFinish;
};

}  // namespace Quarlo::Core

using Quarlo::Core::SceneManager2;
