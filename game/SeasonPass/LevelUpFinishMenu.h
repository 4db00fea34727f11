#pragma once
#include "game/SeasonPass/LiftedRing.h"
#include "game/Views/Menu.h"

/// Base class for windows that celebrate a new level without a pet. They borrow the level ring of the HUD, and the
/// player cannot close them before its animation has ended.
class LevelUpWindow : public Menu {
public:
    bool canBeHidden() const override { return _canBeHidden; }
    void Show(Turn turn) override;

    // Set in the scene.
    Ref<ProgressionUI> progressUI;
    Ref<Entity> progressBarParent;  // the layer in which the ring flies
    FIELDS(progressUI, progressBarParent)
    void Check(ContentCheck& check) const override {
        check.Needs(progressUI, "progressUI");
        check.Needs(progressBarParent, "progressBarParent");
    }

protected:
    virtual void OnAnimationEvent(const std::string& evnt) = 0;
    void Close();
    virtual void Closing() = 0;
    virtual void Closed();
    /// Seconds from the start of the closing clip until the window disappears.
    static constexpr float CLOSE_SECONDS = 0.3f;

    LiftedRing ring;
    bool wasOpened = false, closing = false;

private:
    Routine Open();
    Routine CloseClip();
    RoutineHandle clip;
    bool _canBeHidden = true;
};

/// Celebrates the end of the road, with falling confetti. The endless road is shown behind it.
class LevelUpFinishMenu final : public LevelUpWindow {
public:
    void Initialize() override;
    void ButtonContinue() { Close(); }

private:
    void OnAnimationEvent(const std::string& evnt) override;
    void Opened();
    void Closing() override { Opened(); }
};

/// Celebrates a new level in the park.
class LevelUpRavidoduz final : public LevelUpWindow {
public:
    void Initialize() override;

private:
    void OnAnimationEvent(const std::string& evnt) override;
    void Closing() override;
};
