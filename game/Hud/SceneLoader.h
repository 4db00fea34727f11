#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

/// A loading screen that works by itself: it reads the next scene and activates it once its own bar is full. No scene
/// has one: the game loads behind `SceneManager2`.
class SceneLoader final : public Component {
public:
    /// By its place in the build list, or its name there.
    void LoadScene(int buildIndex);
    void LoadScene(const std::string& sceneName);
    /// 0 to 1.
    void SetProgress(float value);

    void OnStart() override;
    void OnFrame() override;

    // Set in the scene.
    Ref<Entity> panel;
    Ref<Mask> progressBar;  // its right padding hides what is not filled yet
    Ref<Label> percents;
    float startLoadingProgress = 0;
    float maxLoadProgress = 0.5f;  // the part of the bar that reading the scene fills
    float minLoadingTime = 3;      // seconds
    FIELDS(panel, progressBar, percents, startLoadingProgress, maxLoadProgress, minLoadingTime)

    std::string debugInfo;  // how far the reading is

private:
    static constexpr int ONE = 1;
    SceneLoadRef operation;
    float fillAmount = 0, timer = 0, loadingProgress = 0;
};
