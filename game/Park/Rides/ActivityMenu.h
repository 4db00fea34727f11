#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/ui/Image.h"
#include "game/Actions/GameAction.h"
#include "game/Items/Interactable.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// The window that describes a ride and asks for its price.
class ActivityMenu final : public SoundingMenu {
public:
    void Set(const std::string& titleKey, const std::string& descrKey, const std::string& icon, int price);
    void Pay();
    METHODS(Pay)
    /// Raised when the player has paid.
    Event<> OnPay;

    void Initialize() override;

    // Set in the scene.
    std::string pricePrefix;
    Ref<AudioClip> paySFX;
    FIELDS(pricePrefix, paySFX)

private:
    int currPrice = 0;
};

namespace Hearthlings::SocialActivity {

/// The signboard before a ride. Acting on it opens the `ActivityMenu`.
class ActivityActivator final : public Interactable {
public:
    bool Active() const override { return Enabled() && IsAllowed(); }
    void OnInteract(IInteractAbility& ability) override;
    /// Raised when the player has paid; the scene wires it to `SocialActivity::Activate`.
    SceneEvent<> OnActivated;

    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    std::string titleKey, descrKey;
    std::string icon;                  // a model's picture
    Ref<StringIntData> price;          // coins; null: the ride is free
    Ref<GameAction> startCompetition;  // forbidden while the player is busy with something else
    FIELDS(titleKey, descrKey, icon, price, OnActivated, startCompetition)
    void Check(ContentCheck& check) const override {
        check.That(!titleKey.empty() && !descrKey.empty(), "titleKey and descrKey must say what it offers");
    }

private:
    bool IsAllowed() const { return !startCompetition || startCompetition->IsActionAllowed(); }
    void Activated() { OnActivated(); }
    void GoBack();
    Ref<ActivityMenu> menu;
    bool _isSubscribedToOnPay = false;
};

}  // namespace Hearthlings::SocialActivity
