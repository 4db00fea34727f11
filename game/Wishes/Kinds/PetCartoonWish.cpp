#include "game/Common/CollectionExtensions.h"
#include "game/Common/Utils.h"
#include "game/Toys/TVSet.h"
#include "game/Wishes/WishBehaviour.h"

/// The pet sits before the television and wants to see a certain film.
class PetCartoonWishBehaviour final : public WishBehaviour, public IToyWish {
public:
    void Run(Ref<PointOfInterest> forcedPoi) override {
        tvset = Scenes::Find<TVSet>();
        if (!tvset) return Log::Error(this, "[Wish] there is no television");
        WishBehaviour::Run(forcedPoi);
        if (valid) ChooseDisc();
    }
    Routine WaitAtPoint() override {
        if (!stepUpAnims.empty()) AWAIT(ClimbUp());
        Play(anim);
        if (_isCheckingDesireCartoon && ShowsWantedFilm()) co_return SetSatisfied();
        // It was played meanwhile, and would not come back while the player looks for it.
        if (desiredDisc && desiredDisc->isUsed)
            RTPManager::Instance()->ReturnToPositionImmediately(desiredDisc->Get<ReturnToPosition>());
        AWAIT(ActivationJob());
        while (IsActive() && !ShowsWantedFilm()) AWAIT(NextFrame());
        if (!IsActive()) co_return;
        HoldFilm(true);
        AWAIT(NextFrame());
        Satisfied();
    }
    Routine WishJob() override {
        HoldFilm(false);
        while (tvset && tvset->CurrentDisc()) AWAIT(NextFrame());
        AWAIT(WalkAway(2));
    }
    Routine WishFailedJob() override {
        Play(angryAnimation);
        AWAIT(Pause(3));
        AWAIT(WalkAway(walkAnim ? walkAnim->GetDuration(skeletonType, 2) : 0));
    }
    /// The film that its bubble shows.
    Ref<Item> DesiredToy() const override { return desiredDisc; }

    // Set in the template.
    bool _isCheckingDesireCartoon = false;              // true: the pet accepts no other film
    std::vector<Ref<AnimationsContainer>> stepUpAnims;  // climbing onto the seat; empty if it sits on the floor
    Ref<AnimationsContainer> walkAnim;                  // how it walks away at the end
    FIELDS(_isCheckingDesireCartoon, stepUpAnims, walkAnim)

protected:
    void GiveBack() override { HoldFilm(false); }

private:
    /// Chooses a film at random.
    void ChooseDisc() {
        const std::vector<Ref<TVDisc>> discs = Scenes::FindAll<TVDisc>(true);
        if (!discs.empty()) desiredDisc = CollectionExtensions::GetRandomItem(discs);
        for (const Ref<TVDisc>& disc : discs) disc->isDesired = false;
        if (desiredDisc && desiredDisc->isUsed)
            for (const Ref<TVDisc>& disc : discs)
                if (!disc->isUsed) desiredDisc = disc;
        MyDebug::Log(Format("Desired disc is {0} {1}", Log::NameOf(desiredDisc.Get()), discs.size()), this);
        if (!desiredDisc) return;
        icon = desiredDisc->icon;
        desiredDisc->isDesired = true;
    }
    bool ShowsWantedFilm() const {
        const Ref<TVDisc> shown = tvset ? tvset->CurrentDisc() : nullptr;
        return shown && (!_isCheckingDesireCartoon || !desiredDisc || shown == desiredDisc);
    }
    void HoldFilm(bool held) {
        if (isHolding == held) return;
        isHolding = held;
        if (tvset) tvset->CanStopPlaying = !held;
    }
    Routine ClimbUp() {
        applyRootMotion = true;
        pet->SetEnabled(false);
        std::vector<Ref<Animation>> steps;
        for (const Ref<AnimationsContainer>& step : stepUpAnims)
            if (const Ref<Animation> one = step ? step->GetAnimation(skeletonType) : nullptr) steps.push_back(one);
        controller->Play(steps);
        AWAIT(Pause(1.5f));
        pet->SetEnabled(true);
        applyGravity = true;
        AWAIT(Pause(3.5f));
        applyRootMotion = false;
    }
    /// The pet turns first, because it still faces the television and would walk against it.
    Routine WalkAway(float seconds) {
        pet->SetEnabled(true);
        applyRootMotion = applyGravity = true;
        if (!walkAnim) co_return;
        Play(walkAnim);
        const Vec3 away = tvset ? Body().Position() - tvset->GetEntity().Position() : Body().Forward();
        for (float walked = 0; walked < seconds; walked += Time::Delta()) {
            Steer(away, 5 * Time::Delta());
            AWAIT(NextFrame());
        }
    }

    Ref<TVSet> tvset;
    Ref<TVDisc> desiredDisc;
    bool isHolding = false;  // this wish keeps the film from ending
};

REGISTER(PetCartoonWishBehaviour, WishBehaviour)
