#pragma once
#include "game/Activities/BorrowedPet.h"
#include "game/Activities/OwnedThing.h"
#include "game/Common/StringConstants.h"
#include "game/Items/HandsAnimationSettings.h"
#include "game/Player/FirstPersonController.h"
#include "game/Player/MobileFPCInput.h"
#include "game/Sound/SecondaryMusic.h"
#include "game/Views/WorldButton.h"

class Wish;

/// A wish for music, as the guitar knows it.
class IGuitarWish {
public:
    virtual ~IGuitarWish() = default;
    /// The player has taken the guitar.
    virtual void SatisfiedWish() = 0;
    /// The song is over.
    virtual void DoneWish() = 0;
};

/// The player plays, and pets sit down in a half circle and nod.
class Guitar final : public OwnedThing {
public:
    bool CanApply(Ref<Item> item) override;
    bool CanInteract(Ref<Item> item) override { return !item; }
    void Apply(Ref<Item> item, Ref<IItemHolder> holder) override;
    bool IsLocked() const { return !IsUnlocked(); }
    bool IsOffer() const override { return IsLocked() && !IsLent(); }

    void OnStart() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> playPoint;                   // where the player stands while it plays
    float height = 1.1f, tilt = 37;          // of its eyes, metres and degrees down
    std::vector<Ref<Entity>> catsPositions;  // seats of the listeners, the first for the pet that wished it
    float interactionAngleKoef = 0.7f;       // cosine of the angle within which it can be taken
    Ref<HandsAnimationSettings> takeAnimation, playAnimation, returnAnimation;
    Ref<Entity> guitar, inPaws;  // on its stand, and as the player holds it
    // Places in the paws: out of view, and while it is played.
    Vec3 guitarPositionDown{0}, guitarPositionUp{0}, guitarRotationDown{0};
    float guitarTakeDuration = 1, guitarReturnDuration = 1;  // seconds
    Ref<AnimationsContainer> catAnimation;
    float gameMusicVolume = 0.5f, fadeVolumeDuration = 0.2f;
    float stopAfterSeconds = 5;  // at least
    Ref<AudioClip> clipID = AudioClip::Named("cats_guitar"),
                   noListenersClipID = AudioClip::Named("cats_guitar_no_meow");
    FIELDS(playPoint, height, tilt, catsPositions, interactionAngleKoef, takeAnimation, playAnimation, returnAnimation,
           guitar, inPaws, guitarPositionDown, guitarPositionUp, guitarRotationDown, guitarTakeDuration,
           guitarReturnDuration, catAnimation, gameMusicVolume, fadeVolumeDuration, stopAfterSeconds, clipID,
           noListenersClipID)
    void Check(ContentCheck& check) const override;

protected:
    Terms GetTerms() const override {
        return {StringConstants::KEY_GUITAR_ACTIVE, "GuitarMenu", "rew_guitar", "domra", true};
    }

private:
    enum class Phase { Rest, Taking, Playing, Returning };
    void Take();
    void SeatListeners();
    void StartMusic();
    void StopMusic();
    void ReleasePlayer();
    void ForbidPlayer(bool forbid);
    /// Plays a clip on the paws and calls `then` at its end; at once when there is no clip.
    void PlayPaws(const Ref<HandsAnimationSettings>& animation, void (Guitar::*then)());
    void OnWishesChanged(Ref<Wish> wish);
    bool IsWished() const;
    /// A player who sees no adverts plays it for a pet that wishes it, although it stays locked.
    bool IsLent() const;

    Phase phase = Phase::Rest;
    Ref<FirstPersonController> player;
    Ref<MobileFPCInput> input;
    std::vector<BorrowedPet> listeners;
    Ref<IGuitarWish> wishedPet;
    SecondaryMusic music;
    int musicId = -1;
    WorldButton stops[3] = {WorldButton("Throw"), WorldButton("Act"), WorldButton("Put")};
    float timer = 0, playTime = 0;  // seconds for which a stick has been pushed; seconds until the song ends
};
