#pragma once
#include "engine/ui/Image.h"
#include "game/Adverts/AdButton.h"
#include "game/Tables/TableValues.h"
#include "game/Views/Menu.h"

/// Asks for the entry fee of a competition: a flag, or coins if the player has no flag. The player gets new flags for
/// an advert.
class StartRaceMenu final : public SoundingMenu {
public:
    /// Sets which competition the window is about.
    void Set(const std::string& titleKey, const std::string& descrKey, const std::string& icon);
    Ref<AdButton> adButton;

    /// Raised when the fee has been paid.
    Event<> OnStartRace;

    void Initialize() override;
    void Show(Turn turn) override;
    void StartRaceWFlags();
    void StartRaceWCoins();
    /// Starts without asking for a payment.
    void DoStartRace();
    METHODS(DoStartRace)

    // Set in the scene.
    // colour of the number of flags: enough, or too few
    Color enaughColor{0.353f, 0.231f, 0.341f, 1}, emptyColor{0.85f, 0.34f, 0.31f, 1};
    Ref<StringIntData> flagsCost, coinsCost;
    Ref<StringIntData> maxFlags, flagsAdRew;  // an advert adds `flagsAdRew` flags, up to `maxFlags`
    FIELDS(enaughColor, emptyColor, flagsCost, coinsCost, maxFlags, flagsAdRew)
    void Check(ContentCheck& check) const override;

private:
    void AdWatched();
    void ApplyState();
};
