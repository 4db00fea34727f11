#include "engine/tween/Tween.h"
#include "game/Actions/GameActionsManager.h"
#include "game/Toys/HideAndSeekBoxes.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/WishesManager.h"

/// The pet sits in a box. When the player taps that box, the pet ducks and then looks out of one box after another,
/// until the player catches it.
class HideAndSeekWishBehaviour final : public WishBehaviour {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        boxes = Scenes::Find<HideAndSeekBoxes>();
        if (!boxes || !boxes->StartBox) return Log::Error(this, "[Wish] there are no boxes to hide in");
        WishBehaviour::Run(forcedPoi);
    }
    Routine WaitAtPoint() override {
        KeepPet(true);
        boxes->OnInteracted.Add(this, &HideAndSeekWishBehaviour::StartGame);
        for (const Ref<AnimationsContainer>& step : prepareAnimations) Play(step);
        AWAIT(Pause(prepareDelay / 2));
        AWAIT(HopInto(boxes->GetStartBox()));
        PlayWishSound(defaultRepeatAudioClipIDS);
        AWAIT(ActivationJob());
        boxes->SetWaiting(true);
        AWAIT(Pause(2));
        while (!isGameStarted && IsActive()) AWAIT(NextFrame());
        boxes->SetWaiting(false);
        if (!IsActive()) co_return;
        LetAdvertsIn(false);
        game = StartRoutine(PlayGame());
        AWAIT(Pause(downDuration));
        WishesManager::Instance()->SetWishIndicatorState(this, false);
        KeepPet(false);
        pet->SetEnabled(true);  // so that the player can catch it
        const double end = Time::Now() + LONGEST_GAME;
        while (IsActive() && Time::Now() < end) AWAIT(NextFrame());
        LetAdvertsIn(true);
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { co_return; }
    void OnHands(Ref<Item> taken) override {
        game.Stop();
        if (IsActive() && isGameStarted) Satisfied();
        isGameStarted = false;
        WishBehaviour::OnHands(taken);
    }
    /// To be called when the player has tapped the first box.
    void StartGame() { isGameStarted = isGameStarted || IsActive(); }
    bool IsGameStarted() const { return isGameStarted; }
    bool CanTakeAsItem() override { return true; }
    bool CanInteract(Ref<Item>) override { return false; }

    std::vector<Ref<AnimationsContainer>> prepareAnimations, upAnimations;  // beside the box, and looking out of it
    Ref<AnimationsContainer> downAnimations;
    float prepareDelay = 2;  // seconds
    Curve upCurve{Ease::OutBack}, downCurve{Ease::InOutSine};
    float shownHeight = 0.3f;  // metres by which the pet rises out of the box
    float upDuration = 1, downDuration = 1, waitDuration = 2;
    FIELDS(prepareAnimations, upAnimations, downAnimations, prepareDelay, upCurve, downCurve, shownHeight, upDuration,
           downDuration, waitDuration)

protected:
    void GiveBack() override {
        game.Stop();
        playTween.Stop();
        LetAdvertsIn(true);
        if (boxes) {
            boxes->SetWaiting(false);
            boxes->OnInteracted.RemoveAll(this, &HideAndSeekWishBehaviour::StartGame);
        }
        if (currentBox && !IsInPaws()) GetEntity().SetPosition(currentBox->Position());  // back to the floor of its box
        currentBox = nullptr;
    }

private:
    /// No advert may interrupt the game, whatever other pets wish meanwhile. Some players walk away from it, though.
    void LetAdvertsIn(bool allowed) { GameAction::Forbid({GameActionsManager::Instance()->showAds}, this, !allowed); }
    Routine HopInto(Ref<Entity> box) {
        currentBox = box;
        AWAIT(HopTo(box->Position() + UP * shownHeight));
        Play(waitAnimation);
        AWAIT(Look(box->Forward()));
    }
    Routine PlayGame() {
        for (;;) {
            Play(downAnimations);
            playTween = Tween::Move(EntityRef(), currentBox->Position(), downDuration).With(downCurve);
            AWAIT(Seconds(downDuration));
            if (const Ref<Entity> next = boxes ? boxes->GetRandomBox() : nullptr) currentBox = next;
            playTween.Stop();  // a last step of the tween would move the pet back to the old box
            GetEntity().SetPlace(currentBox->Position(), currentBox->Rotation());
            for (const Ref<AnimationsContainer>& step : upAnimations) Play(step);
            playTween = Tween::Move(EntityRef(), currentBox->Position() + UP * shownHeight, upDuration).With(upCurve);
            AWAIT(Seconds(upDuration + waitDuration));
        }
    }

    static constexpr double LONGEST_GAME = 60;  // seconds
    Ref<HideAndSeekBoxes> boxes;
    Ref<Entity> currentBox;
    Tween playTween;
    RoutineHandle game;
    bool isGameStarted = false;
};

/// The steps: tap the box, then catch the pet.
class HideAndSeekChecker final : public WishChecker {
    int WaitedStep(int step) override {
        const auto* hiding = dynamic_cast<HideAndSeekWishBehaviour*>(wish.Get());
        return !hiding ? step : hiding->IsGameStarted() ? 1 : wish->IsActive() ? 0 : step;
    }
};

REGISTER(HideAndSeekWishBehaviour, WishBehaviour)
REGISTER(HideAndSeekChecker, WishChecker)
