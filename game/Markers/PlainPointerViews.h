#pragma once
#include "game/Markers/IMarker.h"

namespace Game::Scripts::Driftmoor {

/// A pointer in a certain colour.
class ColorPointerView final : public Component, public IMarker {
public:
    Ref<WorldToCanvas> GetWorldToCanvas() override { return worldToCanvas; }
    void SetColor(Color color) { icon->color = color; }

    Ref<WorldToCanvas> worldToCanvas;
    Ref<Image> icon;
    FIELDS(worldToCanvas, icon)
};

/// A pointer with a picture.
class SpritePointerView final : public Component, public IMarker {
public:
    Ref<WorldToCanvas> GetWorldToCanvas() override { return worldToCanvas; }
    void SetSprite(const std::string& picture) { icon->picture = picture; }

    Ref<WorldToCanvas> worldToCanvas;
    Ref<Image> icon;
    FIELDS(worldToCanvas, icon)
};

}  // namespace Game::Scripts::Driftmoor

using Game::Scripts::Driftmoor::ColorPointerView;
using Game::Scripts::Driftmoor::SpritePointerView;
