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

/// Shows markers over things for all features that ask for them, and runs the tutorials. A thing has at most one marker
/// of each kind. When a second one is asked for, the existing one is returned unchanged.
class TutorialManager final : public AbstractSingleton<TutorialManager>, public ISignpost, public IAdMarkers {
public:
    /// A named set of pictures that shows what the player should do with a thing.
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
    bool IsPointedAt(const Ref<Entity>& thing) const override { return bool(animationMarkers.Of(thing)); }
    Ref<Entity> ThingIn(const Entity& container) const override;

    // ---- markers over things that an advert or a ticket unlocks ----
    /// `activateIfTarget`: the offer comes when the player looks at it, else when it is within reach.
    Ref<AdPointerView> CreateAdMarker(Ref<Entity> target, Vec3 shift, bool activateIfTarget);
    void UnpointAdObject(Ref<Entity> target);
    void Show(Ref<Entity> thing, Vec3 shift, bool onlyInFocus) override;
    void SetUnlocked(Ref<Entity> thing, bool unlocked) override;
    void Hide(Ref<Entity> thing) override { UnpointAdObject(thing); }

    // ---- plain pointers; a coloured one replaces a pointer with a picture ----
    Ref<ColorPointerView> CreateColorMarker(Ref<Entity> target, Vec3 shift, Color color);
    void UnpointColorObject(Ref<Entity> target);
    /// Null when a coloured pointer already points at the target.
    Ref<SpritePointerView> CreateSpriteMarker(Ref<Entity> target, Vec3 shift, const std::string& sprite);
    void UnpointSpriteObject(Ref<Entity> target);

    // ---- the tapping hand, which is visible while the game leads the player to that wish ----
    Ref<TapHerePointer> PointTapHereObject(Ref<Entity> target, Vec3 shift, const std::string& wishId);
    void UnpointTapHereObject(Ref<Entity> target);

    // ---- the pointer at elements of the interface ----
    void PointUIObject(Ref<Entity> element, Vec3 shift);
    void UnpointUIObject();

    // ---- things that tutorials find by name ----
    /// When several elements have the same name, the first one counts.
    void AddElement(Ref<TutorialElement> element);
    void RemoveElement(Ref<TutorialElement> element);
    Ref<TutorialElement> GetTutorialElement(const std::string& id) const;

    // ---- tutorials ----
    void StartTutor(Ref<Tutorial> tutorial);
    void StopTutorial(Ref<Tutorial> tutorial);
    bool IsTutorialActive() const { return !activeTutorials.empty(); }

    /// Each scene must call this with its player and camera, by which markers measure distances and find their place.
    void ApplySettings(Ref<Entity> newPlayer, Ref<CameraView> newCamera);

    // Set in the scene.
    Ref<Entity> markersParent;
    Ref<AnimationPointerView> pointerTemplate;
    Ref<AdPointerView> markerAdTemplate;
    Ref<ColorPointerView> markerColorTemplate;
    Ref<SpritePointerView> markerSpriteTemplate;
    Ref<TapHerePointer> tapHereTemplate;  // copies of it get the same parent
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
    /// Takes a free marker, or makes one, and puts it over the target.
    template <class View>
    Ref<View> Place(MarkerPool<View>& pool, const Ref<View>& model, const Ref<Entity>& target, Vec3 shift);

    template <class View> void ApplySettingsTo(const MarkerPool<View>& pool) const;
    /// Hides the advert mark of the thing, or of the parent to which the thing belongs.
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
