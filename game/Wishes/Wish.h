#pragma once
#include "game/Tables/TableValues.h"
#include "game/Wishes/WishPool.h"

class WishBehaviour;

/// The look of one wish: its card, its bubble and the signs that point at it share the colour.
struct WishView {
    Color color{0, 0, 0, 0};
    FIELDS(color)
    bool operator==(const WishView&) const = default;
};

/// A kind of wish in the manager's catalogue (a prototype on a template), or a pet's present wish made
/// from one. `WishBehaviour` beside it is what the pet does about it.
class Wish final : public Component, public IWishKind, public IParametersReader<int> {
public:
    // ---- a kind ----
    /// Turns `instance`, a new `Wish` on a pet, into one of this kind, and adds a behaviour of its own to the pet.
    void SetupWish(Wish& instance);
    bool IsAllowed() const override;
    bool IsRewardWishNow() const override;
    float Weight() const override;
    void SetWeight(float weight);
    /// Called for every kind after each finished wish, so that kinds that start rare come more often.
    void IncrementWeight() { SetWeight(Weight() + weightAdd); }
    Ref<WishBehaviour> BehaviourPrototype() const { return wishBehaviour; }
    const std::string& WishAnalyticsName() const;
    /// Reads from the designers' table how many hearts this kind gives.
    void SetData(const std::string& header, const std::string& idKey, const std::string& valKey, const std::string& id,
                 int val) override;

    // ---- a pet's wish ----
    void Run();
    /// Destroys its behaviour, too.
    void OnDestroyed() override;

    Ref<Wish> Prototype;
    Ref<WishBehaviour> Behaviour;  // none on a prototype
    WishView view;

    // Set in the template.
    Ref<WishBehaviour> wishBehaviour;
    bool isForRewardWish = false;       // offers an advert or a paid activity
    std::vector<std::string> subtasks;  // the steps on its card: terms of the translations
    std::string wishName;               // a term of the translations; also the key of the saved weight
    float defaultWeight = 1, weightAdd = 0.02f;
    FIELDS(wishBehaviour, isForRewardWish, subtasks, wishName, defaultWeight, weightAdd)
    void Check(ContentCheck& check) const override;

private:
    void OnBehaviourActivated();
    void OnBehaviourSatisfied();
    void OnBehaviourDone();
    std::string WeightKey() const { return "wish_weight__" + wishName; }
};
