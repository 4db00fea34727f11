#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterBody.h"
#include "engine/render/ParticleEffect.h"
#include "game/Common/StringConstants.h"
#include "game/Items/Interactable.h"
#include "game/Wardrobe/Looks/Outfit.h"

/// A character of the park, who walks upright: the player or a visitor. It can play any clip as an emoji and like
/// others.
class Ravidoduz : public Interactable, public IVisualDataProvider {
public:
    /// In the player's language.
    const std::string& LocalizedName() const;

    /// Plays the clip once, or with `loop` until StopEmoji; `instant` shows its first pose in this very frame.
    void PlayEmoji(Ref<AnimationClip> clip, bool instant, bool loop);
    void StopEmoji();
    /// The same, but without `OnPlayEmoji`, so that other characters do not react: for poses at the start line or a
    /// cheer.
    void ShowGesture(Ref<AnimationClip> clip, bool instant, bool loop);
    /// Breaks off a clip that is played once, because the body walks on. A looping clip ends only with `StopEmoji`.
    void EndGesture();
    void Like(Ref<Ravidoduz> target);
    /// Shows that another character likes this one.
    void ShowHearts();
    /// Raised with every emoji, with the character who plays it.
    Event<Ref<Ravidoduz>> OnPlayEmoji;

    /// Moves the body there at once, without bumping into anything in between.
    void PutAt(Vec3 position, Quat rotation);
    void PutAt(const Ref<Entity>& place) { PutAt(place->Position(), place->Rotation()); }

    // The wardrobe uses the term of the name as the character's id.
    Ref<::WardrobeVisual> WardrobeVisual() const override { return wardrobeRavidoduzVisual; }
    std::string CharacterId() const override { return interfaceName(); }
    std::string CharacterClass() const override { return characterClass; }

    /// Whether it is transparent now, because it stands between the camera and the player.
    bool IsLookedThrough() const;
    bool BearsName() const override { return isNameSeen; }
    bool isNameSeen = false;  // kept by `DisplayNPCName`, which hides a name that would cover others

    void OnCreated() override;
    void OnStart() override;
    void OnLateFrame() override;

    // Set in the scene.
    Ref<CharacterBody> characterController;
    Ref<Animator> animatorController;
    // Name of the state in the animation graph, and of the slot into which the emoji's clip goes.
    std::string emojiClipName = "Emoji";
    std::string characterClass = StringConstants::WARDROBE_CHARACTER_PLAYER_CLASS;
    Ref<WardrobeRavidoduzVisual> wardrobeRavidoduzVisual;  // may be absent
    Ref<ParticleEffect> hearts;                            // may be absent
    FIELDS(characterController, animatorController, emojiClipName, characterClass, wardrobeRavidoduzVisual, hearts)
    void Check(ContentCheck& check) const override;

private:
    /// Measures how fast the body really moves and plays the walking clip at that speed, so that the feet do not slide.
    void MeasurePace();

    Vec3 lastPlace{0};
    float pace = -1;  // metres a second over the ground; below 0 before the first frame
    mutable std::string nameTerm, nameLanguage, shownName;
};
