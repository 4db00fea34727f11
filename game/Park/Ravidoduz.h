#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterBody.h"
#include "engine/render/ParticleEffect.h"
#include "game/Common/StringConstants.h"
#include "game/Items/Interactable.h"
#include "game/Wardrobe/Looks/Outfit.h"

/// Somebody who walks upright in the park: the player or a visitor. Can show any clip as an emoji, and like others.
class Ravidoduz : public Interactable, public IVisualDataProvider {
public:
    /// In the player's language.
    const std::string& LocalizedName() const;

    /// Plays the clip once, or with `loop` until StopEmoji; `instant` shows its first pose in this very frame.
    void PlayEmoji(Ref<AnimationClip> clip, bool instant, bool loop);
    void StopEmoji();
    /// The same as an emoji, but nobody feels addressed: the start line, a cheer.
    void ShowGesture(Ref<AnimationClip> clip, bool instant, bool loop);
    /// Breaks off what is played once, because the body walks on. What is held ends with StopEmoji.
    void EndGesture();
    void Like(Ref<Ravidoduz> target);
    /// Somebody likes it.
    void ShowHearts();
    /// With every emoji: who plays it.
    Event<Ref<Ravidoduz>> OnPlayEmoji;

    /// Puts the body there, past everything in between.
    void PutAt(Vec3 position, Quat rotation);
    void PutAt(const Ref<Entity>& place) { PutAt(place->Position(), place->Rotation()); }

    // In the wardrobe the name's term stands for the character.
    Ref<::WardrobeVisual> WardrobeVisual() const override { return wardrobeRavidoduzVisual; }
    std::string CharacterId() const override { return interfaceName(); }
    std::string CharacterClass() const override { return characterClass; }

    bool BearsName() const override { return true; }

    void OnCreated() override;
    void OnStart() override;
    void OnLateFrame() override;

    // Set in the scene.
    Ref<CharacterBody> characterController;
    Ref<Animator> animatorController;
    std::string emojiClipName = "Emoji";  // of the graph's state, and of the slot that emojis fill
    std::string characterClass = StringConstants::WARDROBE_CHARACTER_PLAYER_CLASS;
    Ref<WardrobeRavidoduzVisual> wardrobeRavidoduzVisual;  // may be absent
    Ref<ParticleEffect> hearts;                            // may be absent
    FIELDS(characterController, animatorController, emojiClipName, characterClass, wardrobeRavidoduzVisual, hearts)
    void Check(ContentCheck& check) const override;

private:
    /// How fast the body really gets on, so that no foot slides, whoever moves it.
    void MeasurePace();

    Vec3 lastPlace{0};
    float pace = -1;  // metres a second over the ground; below 0 before the first frame
    mutable std::string nameTerm, nameLanguage, shownName;
};
