#pragma once
#include "engine/ui/Image.h"
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Takes the entry fee of a competition: a flag or, from a player who has none, coins. An advert brings new flags.
class StartRaceMenu final : public SoundingMenu {
public:
    /// What it asks for.
    void Set(const std::string& titleKey, const std::string& descrKey, const std::string& icon);
    Ref<AdButton> adButton;

    /// It is paid.
    Event<> OnStartRace;

    void Initialize() override;
    void Show(Turn turn) override;
    void StartRaceWFlags();
    void StartRaceWCoins();
    /// Without any payment.
    void DoStartRace();
    METHODS(DoStartRace)

    // Set in the scene.
    Color enaughColor{0.353f, 0.231f, 0.341f, 1}, emptyColor{0.85f, 0.34f, 0.31f, 1};  // of the number of flags
    Ref<StringIntData> flagsCost, coinsCost;
    Ref<StringIntData> maxFlags, flagsAdRew;  // one may have, by an advert; that many come for one
    FIELDS(enaughColor, emptyColor, flagsCost, coinsCost, maxFlags, flagsAdRew)
    void Check(ContentCheck& check) const override;

private:
    void AdWatched();
    void ApplyState();
};
