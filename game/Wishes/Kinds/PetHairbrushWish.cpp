#include "game/Care/CareItems.h"
#include "game/Pets/Pet.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/PlayerHoldingWish.h"

/// Its fur is a mess until it is brushed.
class PetHairbrushWishBehaviour final : public PlayerHoldingWish {
public:
    Routine WaitAtPoint() override {
        wait = true;
        ShowFur(true);
        AWAIT(ActivationJob());
        while (wait && IsActive()) AWAIT(NextFrame());
        ShowFur(false);
        if (!IsActive()) co_return;
        AWAIT(NextFrame());
        Satisfied();
    }
    void Exit() override {
        PlayerHoldingWish::Exit();
        ShowFur(false);
    }

    bool IsAppropriateItem(Ref<Item> item) override { return IsBrush(item); }
    bool CanApply(Ref<Item>) override { return IsActive() && wait; }
    void StartInteraction(Ref<Item> item, Ref<IItemHolder>) override {
        if (!IsBrush(item)) return;
        SoundManager::Instance()->PlaySound(AudioClipID::cat_hairbrush, false, item->EntityRef());
        HoldPlayer(PlayerStand());
        hairbrush = item;
        if (!IsDone()) item->Use();
    }
    void Apply(Ref<Item> item, Ref<IItemHolder>) override {
        if (IsBrush(item)) wait = false;
    }

    bool isTargetObjectArePlayerPosition = true;
    float playerHeight = 1;  // of the eyes
    FIELDS(isTargetObjectArePlayerPosition, playerHeight)

protected:
    void ReleasePlayer() override {
        PlayerHoldingWish::ReleasePlayer();
        if (hairbrush) std::exchange(hairbrush, nullptr)->StopUse();
    }

private:
    static bool IsBrush(const Ref<Item>& item) { return dynamic_cast<Hairbrush*>(item.Get()); }
    /// Long, ragged hair in place of its own.
    void ShowFur(bool shown) {
        const Ref<Pet> self = Get<Pet>();
        const Ref<ModelRenderer> body = self ? self->Body() : nullptr;
        if (!body || shown == isRagged) return;
        isRagged = shown;
        if (shown) ownVariant = body->variant;
        body->SetModel(body->model, shown ? "longhair" : ownVariant);
    }
    Stand PlayerStand() const {
        Stand stand = Before(1);
        const Ref<Entity> place = poi ? poi->targetObject : nullptr;
        if (place && isTargetObjectArePlayerPosition) {
            const Vec3 way = poi->GetEntity().Position() - place->Position();
            stand.position = place->Position();
            stand.look = Normalized(Vec3(way.x, 0, way.z));
        }
        stand.eyeHeight = playerHeight;
        stand.tilt = 32;
        return stand;
    }

    bool wait = false;  // for the brush
    bool isRagged = false;
    std::string ownVariant;
    Ref<Item> hairbrush;
};

class PetHairbrushChecker final : public HoldingChecker<Hairbrush> {};

REGISTER(PetHairbrushWishBehaviour, WishBehaviour)
REGISTER(PetHairbrushChecker, WishChecker)
