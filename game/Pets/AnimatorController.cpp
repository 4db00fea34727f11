#include "game/Pets/AnimatorController.h"

#include <cmath>

REGISTER(AnimatorController)

static const std::string SLOT_STATES[] = {"State0", "State1", "State2"};
static const std::string SLOT_CLIPS[] = {"Clip0_0", "Clip1_0", "Clip2_0"};
static const std::string SLOT_SPEEDS[] = {"Speed0", "Speed1", "Speed2"};

void AnimatorController::OnCreated() {
    if (!anim) anim = Get<Animator>();
    if (!anim) return;
    info.reserve(64);  // written anew with every clip: without this, each time might allocate
    anim->onStateEnter.Add(this, &AnimatorController::StateChanged);
    anim->onRootMotion.Add(this, &AnimatorController::AnimatorMoved);
}

void AnimatorController::OnEnabled() {
    if (anim) PlayClip(defaultClip, false, 1, 0);
}

void AnimatorController::StateChanged(const AnimatorStateInfo& state) {
    for (int slot = 0; slot < 3; ++slot)
        if (state.layer == 0 && state.name == SLOT_STATES[slot]) currentStateInd = slot;
}

void AnimatorController::AnimatorMoved(const RootMotion& motion) {
    root = motion;
    onAnimatorMove();
}

static std::string_view NameOf(const Ref<AnimationClip>& clip) { return clip ? std::string_view(clip->name) : "null"; }

void AnimatorController::PlayClip(Ref<AnimationClip> clip, bool instant, float speed, float time) {
    if (log) Log::Error(this, "Play " + Log::NameOf(clip.Get()));
    info.assign(NameOf(currentClip)).append(" -> ").append(NameOf(clip)).append(instant ? " | True" : " | False");
    lastSlot = (lastSlot + 1) % 3;
    currentClip = clip;
    anim->SetSlot(SLOT_CLIPS[lastSlot], clip);
    anim->SetFloat(SLOT_SPEEDS[lastSlot], speed);
    anim->Play(SLOT_STATES[lastSlot], 0, time, instant ? 0 : 0.18f);
}

void AnimatorController::Play(Ref<AnimationClip> clip, bool instant, float speed) {
    queue.clear();
    PlayClip(clip, instant, speed, 0);
}

void AnimatorController::PlayInstant(Ref<Animation> animation) {
    if (!animation || !animation->clip) {
        Log::Error(this, "animation.clip is null " + (animation ? animation->name : std::string()));
        return;
    }
    Play(animation->clip, true, animation->speed);
}

void AnimatorController::DefineTransitions(Ref<Animation> animation) {
    queue.clear();
    if (!animation) return;
    for (const Animation::TransitionSettings& chain : animation->transitions)
        for (size_t i = 0; i < chain.clips.size(); ++i) {
            if (!currentClip || !(chain.clips[i] == currentClip)) continue;
            for (size_t next = i + 1; next < chain.clips.size(); ++next)
                queue.push_back({chain.clips[next], animation->speed});
            queue.push_back({animation->clip, animation->speed});
            return;
        }
    queue.push_back({animation->clip, animation->speed});
}

void AnimatorController::Play(Ref<Animation> animation) {
    DefineTransitions(animation);
    exitTime = 0;
    StepQueue();
}

void AnimatorController::Play(const std::vector<Ref<Animation>>& animations) {
    if (animations.empty()) return;
    DefineTransitions(animations.front());
    for (size_t i = 1; i < animations.size(); ++i)
        if (animations[i]) queue.push_back({animations[i]->clip, animations[i]->speed});
}

void AnimatorController::StepQueue() {
    if (queue.empty() || currentStateInd != lastSlot || animationNormalizedTime() < exitTime) return;
    const Waiting next = queue.front();
    queue.erase(queue.begin());
    exitTime = CHAIN_EXIT;
    PlayClip(next.clip, false, next.speed, 0);
}

void AnimatorController::PlayNextClip() {
    if (!clips.empty()) Play(clips[clipInd++ % clips.size()], false);
}

void AnimatorController::PlayNextAnim() {
    if (!animations.empty()) Play(animations[animInd++ % animations.size()]);
}

void AnimatorController::SetSpeed(float speed) { anim->SetFloat(SLOT_SPEEDS[lastSlot], speed); }

float AnimatorController::animationNormalizedTime() const {
    const AnimatorStateInfo state = anim->State();
    return state.position >= 1 && state.clip && !state.clip->loop ? 1 : state.position - std::floor(state.position);
}
