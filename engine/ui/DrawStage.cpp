#include "engine/ui/DrawStage.h"

#include <cstdlib>
#include <memory>
#include <vector>

#include "engine/core/Log.h"
#include "engine/render/CameraView.h"
#include "engine/render/ModelRenderer.h"
#include "engine/render/ParticleEffect.h"
#include "engine/render/PictureStore.h"
#include "engine/scene/Frame.h"
#include "engine/ui/PictureSource.h"
#include "engine/ui/WorldSprite.h"

namespace engine {

namespace {

struct ScreenshotWish {
    std::string file;
    std::function<void(bool)> onSaved;
};
std::vector<ScreenshotWish> screenshotWishes;
std::unique_ptr<Window> screenshotWindow;  // made for screenshots in runs without a window

void DrawScene() {
    Window* window = Window::Current();
    if (!window) return;
    static std::vector<const Figure*> figures, carried;  // kept, so that a quiet frame allocates nothing
    figures.clear();
    carried.clear();
    const Ref<CameraView> eyes = CameraView::Main();
    const auto listFor = [&](const Component& thing) -> std::vector<const Figure*>& {
        return eyes && thing.GetEntity().IsBelow(eyes->GetEntity()) ? carried : figures;
    };
    for (ModelRenderer* renderer : ModelRenderer::Shown()) listFor(*renderer).push_back(&renderer->Figure());
    // Particles that fall from the paws belong to the world, so that the bowl can hide the crumbs that fall into it.
    for (const ParticleEffect* effect : ParticleEffect::Shown()) effect->Cloud().Collect(listFor(*effect), figures);
    figures.insert(figures.end(), carried.begin(), carried.end());

    const bool isPicture = !screenshotWishes.empty();
    PictureStore::Get().BeginFrame(isPicture);
    static std::vector<ShotSprite> sprites;
    const auto draw = [&](Shot shot, const ShotTarget& target) {
        sprites.clear();
        for (WorldSprite* sprite : WorldSprite::Shown()) sprites.push_back(sprite->TakeShot());
        shot.sprites = sprites;
        shot.isFine = shot.waitsForMeshes = isPicture;
        Renderer::Get().Draw(figures, shot, target);
    };
    // Cameras that draw into pictures come first, because things in the world may show these pictures.
    for (const CameraView* camera : CameraView::Shown()) {
        const std::string name = "camera_" + camera->picture;
        if (!camera->picture.empty() && PictureStore::Get().TakeAsked(name))
            draw(camera->TakeShot(),
                 PictureStore::Get().Target(name, int(camera->pictureSize.x), int(camera->pictureSize.y)));
    }
    bool isFirst = true;
    for (const CameraView* camera : CameraView::Shown()) {
        if (!camera->picture.empty()) continue;
        Shot shot = camera->TakeShot();
        if (camera == eyes) shot.carried = carried.size();
        if (isFirst) shot.background = Shot::Background::Light, isFirst = false;
        draw(shot, {window->Framebuffer(), window->Width(), window->Height()});
    }
    if (isFirst) window->Clear();
}

void PresentWindow() {
    Window* window = Window::Current();
    if (!window) return;
    if (!screenshotWishes.empty()) {
        const Picture picture = window->Read();
        const std::vector<ScreenshotWish> wishes = std::move(screenshotWishes);
        screenshotWishes.clear();
        for (const ScreenshotWish& wish : wishes) {
            const bool saved = picture.Save(wish.file);
            if (!saved) Log::Error("[Render] " + wish.file + ": picture cannot be written");
            if (wish.onSaved) wish.onSaved(saved);
        }
    }
    window->Present();
    // Draw nothing more until the next screenshot.
    if (screenshotWindow && screenshotWishes.empty()) screenshotWindow->SetAsleep(true);
}

/// Hands the models' photographs to the interface.
class StoredPictures final : public PictureSource {
public:
    StoredPictures() { current = this; }
    ModelPicture Get(std::string_view name) override {
        if (!Window::Current()) return {};
        const StoredPicture& picture = PictureStore::Get().Find(name);
        return {picture.texture, picture.white};
    }
};
StoredPictures storedPictures;

STAGE_HOOK(Stage::Draw, DrawScene, DRAW_SCENE)
STAGE_HOOK(Stage::Draw, PresentWindow, DRAW_PRESENT)

}  // namespace

void TakeScreenshot(const std::string& pngFile, std::function<void(bool)> onSaved) {
    if (!Window::Current() && !screenshotWindow) {
        const Vec2 size = ScreenSize::Get();
        try {
            // This must run before the recipes are destroyed, because threads may still build meshes from them.
            std::atexit(CloseScreenshotWindow);
            screenshotWindow = std::make_unique<Window>(
                Window::Options{.width = int(size.x), .height = int(size.y), .isHidden = true});
        } catch (const std::exception& fault) {
            Log::Error("[Render] " + pngFile + ": no picture, " + fault.what());
            if (onSaved) onSaved(false);
            return;
        }
    }
    if (screenshotWindow) screenshotWindow->SetAsleep(false);
    screenshotWishes.push_back({pngFile, std::move(onSaved)});
}

void CloseScreenshotWindow() { screenshotWindow.reset(); }

}  // namespace engine
