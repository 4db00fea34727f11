// Counts the work of the graphics card for one frame, and estimates how long integrated graphics would need for it.

#include <benchmark/benchmark.h>

#include "bench/game/StartTheGame.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "engine/render/PixelTally.h"
#include "game/Doors/Door.h"
#include "game/Pets/PetsManager.h"

namespace {

constexpr int WIDTH = 1920, HEIGHT = 1080;

/// A simple model of weak integrated graphics: 400 billion floating-point operations a second, and memory that is
/// shared with the processor. It is meant for comparing versions of the game. A real card may differ by a third.
struct IntegratedGraphics {
    static constexpr double STEPS = 200e9, LOOK_UPS = 12e9, TRIANGLES = 450e6, TEXELS = 6e9, BYTES = 25e9;  // a second
    /// Arithmetic and look-ups run at the same time, but not fully: this share of the shorter one is added to the
    /// longer one.
    static constexpr double OVERLAP = 0.25;
    static constexpr double A_LOOK_UP = 8;    // steps
    static constexpr double INTERFACE = 0.7;  // ms

    static double Shading(PixelTally::Counts pixels) {
        const double steps = (double(pixels.steps) + double(pixels.lookUps) * A_LOOK_UP) / STEPS;
        const double lookUps = double(pixels.lookUps) / LOOK_UPS;
        return 1000 * (std::max(steps, lookUps) + OVERLAP * std::min(steps, lookUps));
    }
    static double Triangles(int64_t count) { return 1000 * double(count) / TRIANGLES; }
    /// Shadow maps: what is drawn there, and bytes that are copied, thus read and written, or only written.
    static double Shadows(int64_t texels, int64_t copied, int64_t cleared) {
        return 1000 * (double(texels) / TEXELS + double(2 * copied + cleared) / BYTES);
    }
    /// Four samples of colour and depth are written once, then the picture that they give.
    static double Targets() { return 1000 * double(WIDTH) * HEIGHT * (4 * 8 + 4) / BYTES; }
};

struct View {
    const char* name;
    const char* scene;
    Vec3 eye;
    float yaw, pitch;
    const char* door = nullptr;  // swings all the time
};
constexpr View VIEWS[] = {
    {"living room", "house", {13.9f, 1.3f, 11.2f}, 303, 10},
    {"living room from the arch", "house", {10.2f, 1.3f, 10.4f}, 0, 10},
    {"kitchen", "house", {11.6f, 1.3f, 9.6f}, 225, 15},
    {"gallery", "house", {14.5f, 4.2f, 9.8f}, 240, 15},
    {"swinging door", "house", {13.3f, 1.3f, 11.4f}, 90, 10, "door-music"},
    {"yard", "house", {13, 1.3f, 19}, 0, 5},
    {"yard towards the house", "house", {6, 1.3f, 33}, 150, 5},
    {"park", "park", {0, 2.2f, -42}, 0, 8},
    {"park from its middle", "park", {0, 2.2f, 12}, 200, 8},
};

/// The view that is being measured. The camera is put there in each frame after everything has moved.
const View* currentView = nullptr;
void TakeView() {
    if (!currentView) return;
    Entity& eyes = CameraView::Main()->GetEntity();
    eyes.SetPosition(currentView->eye);
    eyes.SetRotation(FromEuler({currentView->pitch, currentView->yaw, 0}));
    // A leaf that is pulled to and fro stays half open.
    if (currentView->door)
        Scenes::FindEntity(currentView->door)->Get<Door>()->SetStateForce(int(Time::FrameCount() % 2));
}
STAGE_HOOK(Stage::Draw, TakeView, -50)

void GoTo(const std::string& scene) {
    StartTheGame();
    if (scene == "house") {
        for (const char* skin :
             {"name_pet1", "name_pet2", "name_pet3", "name_pet4", "name_pet5", "name_pet22", "name_kitten"})
            PetsManager::Instance()->CreateNewPet(skin, "Tom", false, PetBoxType::None, EnPetSpawnType::FLOOR);
    } else {
        const SceneLoadRef unload = Scenes::Unload("house"), load = Scenes::Load(scene, false);
        while (!load->Done()) Frame::Run(Frame::LENGTH);
    }
    for (int i = 0; i < 600; ++i) Frame::Run(Frame::LENGTH);
}

/// The benchmark's own time is that of drawing on the processor; its CPU time adds up all processors. The counter `ms`
/// is the estimate for integrated graphics; the other counters in milliseconds are parts of it.
void Picture(benchmark::State& state) {
    const View& view = VIEWS[state.range(0)];
    GoTo(view.scene);
    {
        Window window({.width = WIDTH, .height = HEIGHT, .isHidden = true});
        currentView = &view;
        for (int i = 0; i < 10 || !Renderer::Get().IsScreenWhole(); ++i) Frame::Run(Frame::LENGTH);
        for (auto _ : state) Frame::Run(Frame::LENGTH);

        PixelTally tally;
        Frame::Run(Frame::LENGTH);  // makes the program
        tally.Take();
        const RenderCounts before = Renderer::counts;
        Frame::Run(Frame::LENGTH);
        const PixelTally::Counts pixels = tally.Take();
        const RenderCounts& after = Renderer::counts;
        const int64_t triangles = (after.vertices - before.vertices) / 3;
        const int64_t copied = after.copiedBytes - before.copiedBytes;
        const int64_t cleared = after.clearedBytes - before.clearedBytes;

        using Graphics = IntegratedGraphics;
        const double shading = Graphics::Shading(pixels), corners = Graphics::Triangles(triangles);
        const double shadows = Graphics::Shadows(pixels.texels, copied, cleared);
        state.counters["calls"] = double(after.drawCalls - before.drawCalls);
        state.counters["triangles"] = double(triangles);
        state.counters["shaded"] = double(pixels.shaded) / (WIDTH * HEIGHT);
        state.counters["steps"] = double(pixels.steps) / double(pixels.shaded);
        state.counters["lookUps"] = double(pixels.lookUps) / (WIDTH * HEIGHT);
        state.counters["shadowTexels"] = double(pixels.texels);
        state.counters["copiedMB"] = double(copied) / 1e6;
        state.counters["clearedMB"] = double(cleared) / 1e6;
        state.counters["msShading"] = shading;
        state.counters["msTriangles"] = corners;
        state.counters["msShadows"] = shadows;
        state.counters["ms"] = shading + corners + shadows + Graphics::Targets() + Graphics::INTERFACE;
        state.SetLabel(view.name);
        currentView = nullptr;
    }
    Application::Shutdown();
}
BENCHMARK(Picture)->DenseRange(0, std::size(VIEWS) - 1)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

}  // namespace
