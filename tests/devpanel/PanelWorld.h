#pragma once
#include "devpanel/Template.h"
#include "engine/render/CameraView.h"
#include "tests/game/GameWorld.h"

/// The developer panel in an empty scene, with all its pages and `WidgetsPage`.
struct PanelWorld : GameWorld {
    PanelWorld() {
        ScreenSize::Pretend({1280, 720});
        menu = Probeway::DevPanel::MakePanel();
        menu->OnLaunch();
    }
    ~PanelWorld() { menu->SwitchMenuState(false), Frames(1); }
    /// Runs script commands.
    void Play(const std::string& script);

    Ref<Probeway::DevPanel::DevMenu> menu;
};
