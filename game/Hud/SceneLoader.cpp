#include "game/Hud/SceneLoader.h"

#include <algorithm>

#include "engine/ui/Element.h"
#include "game/Common/Utils.h"

REGISTER(SceneLoader)

void SceneLoader::OnStart() {
    GetEntity().KeepOnLoad();
    LoadScene(ONE);
}

void SceneLoader::LoadScene(const std::string& sceneName) {
    const int index = Scenes::IndexOf(sceneName);
    if (index < 0) return Log::Error(this, "There is no scene '" + sceneName + "' to load");
    LoadScene(index);
}

void SceneLoader::LoadScene(int buildIndex) {
    timer = 0;
    loadingProgress = startLoadingProgress;
    if (panel) panel->SetActive(true);
    operation = Scenes::Load(buildIndex, true);
    operation->AllowActivation(false);
}

void SceneLoader::OnFrame() {
    const float passed = Time::Delta();
    if (operation && operation->Done()) {
        MyDebug::LogError("Done", this);
        operation = nullptr;
    }
    if (operation) {
        timer += passed;
        const float wanted = std::min(timer / minLoadingTime, operation->Progress() / 0.9f);
        loadingProgress = Blend(loadingProgress, wanted, 5 * passed);
        debugInfo = Format("{0} {1}", operation->Progress(), operation->Done());
        fillAmount = maxLoadProgress * loadingProgress;
        SetProgress(fillAmount);
        if (loadingProgress > 0.99f) operation->AllowActivation(true);
    } else if (panel && panel->Active()) {
        fillAmount = Blend(fillAmount, 1.0f, 0.1f * passed);
        SetProgress(fillAmount);
    }
}

void SceneLoader::SetProgress(float value) {
    if (percents) percents->text = std::to_string(int(value * 100)) + "%";
    const Ref<Element> element = progressBar ? progressBar->Get<Element>() : nullptr;
    if (element) progressBar->padding.z = (1 - value) * element->Size().x;
}
