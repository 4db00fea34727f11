#pragma once
#include "engine/ui/WorldSprite.h"
#include "game/Items/InterfaceApplyItem.h"
#include "game/Items/Toss.h"
#include "game/Scenes/RTPManager.h"

/// A disc with a film. After it was played it goes back to its place while the player does not look.
class TVDisc final : public Item {
public:
    const std::string& interfaceName() const override { return discName.empty() ? Item::interfaceName() : discName; }
    void OnStart() override;

    bool isDesired = false, isUsed = false;

    // Set in the scene.
    std::string discName, icon;
    float frameRate = 10;              // pictures a second
    std::vector<std::string> sprites;  // the film
    FIELDS(discName, icon, frameRate, sprites)

private:
    void WentHome(Ref<ReturnToPosition> what);
};

/// Shows a film for a few seconds, or as long as a pet wants to see it.
class TVSet final : public InterfaceApplyItem {
public:
    bool CanApply(Ref<Item> item) override;
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    Ref<TVDisc> CurrentDisc() const { return currentDisc; }
    void OnCreated() override { ShowPicture(""); }
    void OnFrame() override;
    void OnDisabled() override { EndFilm(); }

    bool CanStopPlaying = true;

    // Set in the scene.
    Ref<WorldSprite> screen;
    Ref<Entity> secretPlace;  // a hidden place for discs that were played
    FIELDS(screen, secretPlace)

private:
    static constexpr float SECONDS = 4;
    void ShowPicture(const std::string& picture);
    void BeginFilm();
    void EndFilm();
    Ref<TVDisc> currentDisc;
    Tween inserting;
    size_t frameInd = 0;
    float frameTime = 0, timer = 0;
    int sound = -1;
};
