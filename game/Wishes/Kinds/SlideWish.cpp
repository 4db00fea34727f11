#include "game/Playground/SlidingGameComplex.h"
#include "game/Wishes/Kinds/CarriedToRideWish.h"

/// Carried to the top of the slide it goes down, paws up.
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
        AWAIT(SlideDown(slide ? slide->GetPath() : std::vector<Vec3>()));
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
    Routine SlideDown(std::vector<Vec3> path) {
        for (size_t i = 1; i < path.size(); ++i) {
            const Vec3 way = path[i] - path[i - 1];
            const float length = glm::length(way);
            for (float gone = 0; gone < length && length > 0; gone += slideSpeed * Time::Delta()) {
                Body().SetPosition(path[i - 1] + way * Clamp01(gone / length));
                // It leans with the slope.
                Body().SetRotation(BlendTurn(Body().Rotation(), LookRotation(way), 10 * Time::Delta()));
                AWAIT(NextFrame());
            }
        }
        if (path.empty() || !slide) co_return;
        Body().SetPlace(path.back(), LookRotation(AlongGround(slide->EndForward())));
    }
    Ref<SlidingGameComplex> slide;
};

REGISTER(SlideWishBehaviour, CarriedToRideWish)
