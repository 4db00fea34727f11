#include "engine/tween/Tween.h"
#include "game/Toys/HideAndSeekBoxes.h"
#include "game/Wishes/Cards/WishChecker.h"
#include "game/Wishes/WishesManager.h"

/// Sits in a box. Tapped, it ducks and peeps out of another one, again and again, until it is caught.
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
        game = StartRoutine(PlayGame());
        AWAIT(Pause(downDuration));
        WishesManager::Instance()->SetWishIndicatorState(this, false);
        KeepPet(false);
        pet->SetEnabled(true);  // to be caught
        while (IsActive()) AWAIT(NextFrame());
    }
    Routine WishJob() override { co_return; }
    void OnHands(Ref<Item> taken) override {
        game.Stop();
        if (IsActive() && isGameStarted) Satisfied();
        isGameStarted = false;
        WishBehaviour::OnHands(taken);
    }
    /// Somebody has tapped the start box.
    void StartGame() { isGameStarted = isGameStarted || IsActive(); }
    bool IsGameStarted() const { return isGameStarted; }
    bool CanTakeAsItem() override { return true; }
    bool CanInteract(Ref<Item>) override { return false; }

    std::vector<Ref<AnimationsContainer>> prepareAnimations, upAnimations;  // before the box, and peeping out of it
    Ref<AnimationsContainer> downAnimations;
    float prepareDelay = 2;  // seconds
    Curve upCurve{Ease::OutBack}, downCurve{Ease::InOutSine};
    float shownHeight = 0.3f;  // metres by which it looks out
    float upDuration = 1, downDuration = 1, waitDuration = 2;
    FIELDS(prepareAnimations, upAnimations, downAnimations, prepareDelay, upCurve, downCurve, shownHeight, upDuration,
           downDuration, waitDuration)

protected:
    void GiveBack() override {
        game.Stop();
        playTween.Stop();
        if (boxes) {
            boxes->SetWaiting(false);
            boxes->OnInteracted.RemoveAll(this, &HideAndSeekWishBehaviour::StartGame);
        }
        if (currentBox && !IsInPaws()) GetEntity().SetPosition(currentBox->Position());  // on the floor of its box
        currentBox = nullptr;
    }

private:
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
            playTween.Stop();  // its last step would take the pet back
            GetEntity().SetPlace(currentBox->Position(), currentBox->Rotation());
            for (const Ref<AnimationsContainer>& step : upAnimations) Play(step);
            playTween = Tween::Move(EntityRef(), currentBox->Position() + UP * shownHeight, upDuration).With(upCurve);
            AWAIT(Seconds(upDuration + waitDuration));
        }
    }

    Ref<HideAndSeekBoxes> boxes;
    Ref<Entity> currentBox;
    Tween playTween;
    RoutineHandle game;
    bool isGameStarted = false;
};

/// Tap the box, then catch it.
class HideAndSeekChecker final : public WishChecker {
    int WaitedStep(int step) override {
        const auto* hiding = dynamic_cast<HideAndSeekWishBehaviour*>(wish.Get());
        return !hiding ? step : hiding->IsGameStarted() ? 1 : wish->IsActive() ? 0 : step;
    }
};

REGISTER(HideAndSeekWishBehaviour, WishBehaviour)
REGISTER(HideAndSeekChecker, WishChecker)
