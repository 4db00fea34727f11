#include "game/Care/CareItems.h"
#include "game/Pets/Pet.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/Kinds/FeedingWish.h"

/// The pet wants a treat and eats it from the player's paw.
class YummyWishBehaviour final : public FeedingWish {
public:
    void OnAnimationEvent(const std::string& event) override {
        if (event == "Take" && !yummy && yummyTemplate)
            yummy = Clone(yummyTemplate, PartOfPet(boneName));
        else if (event == "Eat")
            Destroy(yummy);
    }
    void OnDestroyed() override {
        FeedingWish::OnDestroyed();
        Destroy(yummy);
    }
    Ref<Item> ChosenItem() const override { return item; }
    void Check(ContentCheck& check) const override {
        FeedingWish::Check(check);
        const Ref<Animation> eating = eatYummyAnim ? eatYummyAnim->GetAnimation(SkeletonType::Default) : nullptr;
        if (!eating || !eating->clip) return;
        for (const char* event : {"Take", "Eat"})
            check.That(eating->clip->FindEvent(event), "eatYummyAnim has no event \"" + std::string(event) + "\"");
    }

    Ref<Entity> yummyTemplate;  // in its mouth while it eats
    std::string boneName = "mouth";
    Ref<AnimationsContainer> eatYummyAnim;
    FIELDS(yummyTemplate, boneName, eatYummyAnim)

protected:
    Ref<AnimationsContainer> EatAnimation() const override { return eatYummyAnim; }
    bool IsFood(const Ref<Item>& item) const override { return dynamic_cast<Yummy*>(item.Get()); }

private:
    Ref<Entity> yummy;
};

class YummyChecker final : public HoldingChecker<Yummy> {};

REGISTER(YummyWishBehaviour, FeedingWish)
REGISTER(YummyChecker, WishChecker)
REGISTER(FeedingWish, WishBehaviour)
