#include "game/Playground/SlidingGameComplex.h"
#include "game/Wishes/Kinds/CarriedToRideWish.h"

/// The player carries the pet to the top of the slide, and it slides down with its paws up.
class SlideWishBehaviour final : public CarriedToRideWish, public ISlideWish {
public:
    void AtSlide(Ref<SlidingGameComplex> newSlide) override {
        slide = newSlide;
        Board();
    }
    Routine WishJob() override {
        applyRootMotion = applyGravity = false;
        Play(slideAnim);
        AWAIT(Pause(0.5f));
        SoundManager::Instance()->PlaySound(AudioClipID::slide_movement, false, EntityRef());
        CallLater(this, 0.7f,
                  Callback<>(this, [this] { SoundManager::Instance()->PlaySound(callingSound, false, EntityRef()); }));
        if (slide)
            AWAIT(SlidingGameComplex::SlideDown(pet->EntityRef(), slide->GetPath(), slide->EndForward(), slideSpeed));
        Play(standAnim);
        pet->SetEnabled(true);
        AWAIT(Pause(1));
    }

    Ref<AnimationsContainer> slideAnim, standAnim;
    Ref<AudioClip> callingSound = AudioClip::Named("capybara_calling_cute");
    float slideSpeed = 1;  // metres a second
    FIELDS(slideAnim, standAnim, callingSound, slideSpeed)
    void Check(ContentCheck& check) const override {
        WishBehaviour::Check(check);
        check.That(slideSpeed > 0, "slideSpeed is 0: the pet would stay up there");
    }

protected:
    void GiveBack() override {
        if (slide) std::exchange(slide, nullptr)->Free();
    }

private:
    Ref<SlidingGameComplex> slide;
};

REGISTER(SlideWishBehaviour, CarriedToRideWish)
