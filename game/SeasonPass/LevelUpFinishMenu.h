#pragma once
#include "game/SeasonPass/LiftedRing.h"
#include "game/Views/Menu.h"

/// What the windows of a new level without a pet share: the ring comes and goes, and nobody leaves before it is over.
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
    /// Seconds after the start of the clip that lets the window go.
    static constexpr float CLOSE_SECONDS = 0.3f;

    LiftedRing ring;
    bool wasOpened = false, closing = false;

private:
    Routine Open();
    Routine CloseClip();
    RoutineHandle clip;
    bool _canBeHidden = true;
};

/// The end of the road, under falling paper. The road without end is behind it.
class LevelUpFinishMenu final : public LevelUpWindow {
public:
    void Initialize() override;
    void ButtonContinue() { Close(); }

private:
    void OnAnimationEvent(const std::string& evnt) override;
    void Opened();
    void Closing() override { Opened(); }
};

/// A new level in the park.
class LevelUpRavidoduz final : public LevelUpWindow {
public:
    void Initialize() override;

private:
    void OnAnimationEvent(const std::string& evnt) override;
    void Closing() override;
};
