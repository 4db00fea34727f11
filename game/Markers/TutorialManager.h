#pragma once
#include "game/Common/AbstractSingleton.h"
#include "game/Common/Signpost.h"
#include "game/Markers/AdPointerView.h"
#include "game/Markers/AnimationPointerView.h"
#include "game/Markers/MarkerPool.h"
#include "game/Markers/PlainPointerViews.h"
#include "game/Markers/TapHerePointer.h"
#include "game/Markers/Tutorial.h"
#include "game/Pets/AdMarkers.h"

/// Marks things for the player, whoever asks, and runs the tutorials that do. Everything has at most one marker of a
/// kind: whoever points at the same thing a second time gets the first one as it is.
class TutorialManager final : public AbstractSingleton<TutorialManager>, public ISignpost, public IAdMarkers {
public:
    /// A set of pictures with a name, for what the player should do with a thing.
    struct ActionType {
        std::string name;
        std::vector<std::string> sprites;
        FIELDS(name, sprites)
    };

    // ---- the white paw ----
    Ref<AnimationPointerView> CreateAnimationMarker(Ref<Entity> target, Vec3 shift,
                                                    const std::vector<std::string>& sprites, bool hide,
                                                    bool stickToEdge);
    Ref<AnimationPointerView> CreateAnimationMarker(Ref<Entity> target, Vec3 shift, const std::string& actionType);
    void UnpointAnimationObject(Ref<Entity> target, bool immediate);
    bool AnimationMarkerHasInCat(Ref<Entity> target) const { return bool(animationMarkers.Of(target)); }
    void PointAt(Ref<Entity> thing, Vec3 shift, const std::string& picture) override {
        CreateAnimationMarker(thing, shift, {picture}, false, true);
    }
    void Unpoint(Ref<Entity> thing) override { UnpointAnimationObject(thing, false); }
    Ref<Entity> ThingBelow(Vec2 point) const override;

    // ---- what an advert or tickets unlock ----
    /// `activateIfTarget`: the offer comes when the player looks at it, else when it is within reach.
    Ref<AdPointerView> CreateAdMarker(Ref<Entity> target, Vec3 shift, bool activateIfTarget);
    void UnpointAdObject(Ref<Entity> target);
    void Show(Ref<Entity> thing, Vec3 shift, bool onlyInFocus) override;
    void SetUnlocked(Ref<Entity> thing, bool unlocked) override;
    void Hide(Ref<Entity> thing) override { UnpointAdObject(thing); }

    // ---- plain pointers; a coloured one takes the place of the others ----
    Ref<ColorPointerView> CreateColorMarker(Ref<Entity> target, Vec3 shift, Color color);
    void UnpointColorObject(Ref<Entity> target);
    /// None where a coloured one points.
    Ref<SpritePointerView> CreateSpriteMarker(Ref<Entity> target, Vec3 shift, const std::string& sprite);
    void UnpointSpriteObject(Ref<Entity> target);

    // ---- the hand that is seen while the player is led to that wish ----
    Ref<TapHerePointer> PointTapHereObject(Ref<Entity> target, Vec3 shift, const std::string& wishId);
    void UnpointTapHereObject(Ref<Entity> target);

    // ---- the one for elements of the interface ----
    void PointUIObject(Ref<Entity> element, Vec3 shift);
    void UnpointUIObject();

    // ---- things that tutorials find by name ----
    /// The first of a name stays.
    void AddElement(Ref<TutorialElement> element);
    void RemoveElement(Ref<TutorialElement> element);
    Ref<TutorialElement> GetTutorialElement(const std::string& id) const;

    // ---- tutorials ----
    void StartTutor(Ref<Tutorial> tutorial);
    void StopTutorial(Ref<Tutorial> tutorial);
    bool IsTutorialActive() const { return !activeTutorials.empty(); }

    /// Who looks for the things, and with which eyes: each scene says so.
    void ApplySettings(Ref<Entity> newPlayer, Ref<CameraView> newCamera);

    // Set in the scene.
    Ref<Entity> markersParent;
    Ref<AnimationPointerView> pointerTemplate;
    Ref<AdPointerView> markerAdTemplate;
    Ref<ColorPointerView> markerColorTemplate;
    Ref<SpritePointerView> markerSpriteTemplate;
    Ref<TapHerePointer> tapHereTemplate;  // new ones lie beside it
    Ref<Entity> uiPointer, uiPointerDefaultParent;
    std::vector<ActionType> actionTypes;
    FIELDS(markersParent, pointerTemplate, markerAdTemplate, markerColorTemplate, markerSpriteTemplate, tapHereTemplate,
           uiPointer, uiPointerDefaultParent, actionTypes)

protected:
    void Initialize() override {
        ISignpost::instance = this;
        IAdMarkers::instance = this;
    }

private:
    /// Free, with the player's eyes, over the target. Goes on as it is.
    template <class View>
    Ref<View> Place(MarkerPool<View>& pool, const Ref<View>& model, const Ref<Entity>& target, Vec3 shift);

    template <class View> void ApplySettingsTo(const MarkerPool<View>& pool) const;
    /// Of the thing, or of what it belongs to.
    void HideAdMarkAt(const Ref<Entity>& target) const;

    std::map<std::string, Ref<TutorialElement>> tutorialElements;
    MarkerPool<AnimationPointerView> animationMarkers;
    MarkerPool<AdPointerView> adMarkers;
    MarkerPool<ColorPointerView> colorMarkers;
    MarkerPool<SpritePointerView> spriteMarkers;
    MarkerPool<TapHerePointer> tapHerePointers;
    std::vector<Ref<Tutorial>> activeTutorials;
    Ref<Entity> player;
    Ref<CameraView> camera;
};
