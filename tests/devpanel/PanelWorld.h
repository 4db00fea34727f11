#pragma once
#include "devpanel/Template.h"
#include "engine/render/CameraView.h"
#include "tests/game/GameWorld.h"

/// The panel in an empty world, with all its pages and `WidgetsPage` among them.
struct PanelWorld : GameWorld {
    PanelWorld() {
        ScreenSize::Pretend({1280, 720});
        menu = Probeway::DevPanel::MakePanel();
        menu->OnLaunch();
    }
    ~PanelWorld() { menu->SwitchMenuState(false), Frames(1); }
    /// With a finger, as scripts do.
    void Play(const std::string& script);

    Ref<Probeway::DevPanel::DevMenu> menu;
};
