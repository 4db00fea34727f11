#pragma once
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/render/ParticleEffect.h"
#include "game/Activities/AnnouncedActivity.h"

/// A box in the house with something to wear. The player opens each new box for an advert or a ticket.
class DecorationItemsBox final : public AnnouncedActivity {
public:
    /// Whether there is something left to put into a box, and boxes are allowed now.
    static bool IsNeedActivateBox();
    void Activate();
    void Deactivate();
    /// The lid jumps open, and a moment later the box disappears.
    void Open();
    bool IsOpening() const { return isOpening; }

    Event<> Opened;

    bool CanInteract(Ref<Item> item) override { return !item; }
    void OnEnabled() override;
    void OnDisabled() override;

    // Set in the scene.
    Ref<Animator> anim;
    Ref<AnimationClip> closedClip, openClip;
    Ref<ParticleEffect> vfx, vfxSpawn;  // effects for opening and for appearing
    Ref<Collider> col;                  // when empty: the one on the same entity
    Ref<NavigationObstacle> nmo;        // pets walk round it
    // Names for analytics when a box appears.
    std::string _metaActivitiesKeyMessage, _newPetBoxDeliveredKeyMessage;
    float _delayToOpen = 0.4f, _delayToDeactivate = 1.2f;  // seconds from the first movement of the lid
    FIELDS(anim, closedClip, openClip, vfx, vfxSpawn, col, nmo, _metaActivitiesKeyMessage,
           _newPetBoxDeliveredKeyMessage, _delayToOpen, _delayToDeactivate)

protected:
    void OnActivate(Ref<Item> item, Ref<IItemHolder> holder) override;
    void SendAnalytics() override {}

private:
    void SetUnlocked(bool on);
    void LidIsOpen();
    bool isOpening = false;
};

/// Shows the box, and the next one some minutes later. It is not on the box's own entity, because that is disabled in
/// between.
class DecorationItemsReward final : public Component {
public:
    /// False when there is nothing to put into the box.
    bool TryActivateBox();

    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<DecorationItemsBox> _decorationItemsBox;
    int _timerDuration = 180;  // real seconds
    FIELDS(_decorationItemsBox, _timerDuration)
    void Check(ContentCheck& check) const override { check.Needs(_decorationItemsBox, "_decorationItemsBox"); }

private:
    Routine Begin();
    Routine BringTheNext();
    void BoxOpened();
    void ItemOpened();
};
