/*
 * Gives a park character its name, its gestures and its walking animation. Gestures share one slot
 * of the animator: `ShowGesture` fills it and starts the clip, and `PlayEmoji` adds the event for
 * listeners. Late in each frame `MeasurePace` compares the body's place with `lastPlace`, which
 * `PutAt` also updates, so that a jump does not look like running.
 */
#include "game/Park/Ravidoduz.h"

#include "engine/platform/Translations.h"
#include "game/Park/LikesManager.h"

REGISTER(Ravidoduz, Interactable)

void Ravidoduz::Check(ContentCheck& check) const {
    check.Needs(characterController, "characterController");
    check.Needs(animatorController, "animatorController");
}

void Ravidoduz::OnCreated() {
    // Only the player wears what was chosen in the wardrobe, so this must be the player.
    if (wardrobeRavidoduzVisual && wardrobeRavidoduzVisual->isLoadFromWardrobeManager)
        IVisualDataProvider::parkPlayer = this;
}

void Ravidoduz::OnStart() {
    if (wardrobeRavidoduzVisual) wardrobeRavidoduzVisual->SetCharacter(CharacterId(), CharacterClass());
}

// Translates again only when the term or the language has changed. The returned reference points
// to this cache, so its text can change with a later call.
const std::string& Ravidoduz::LocalizedName() const {
    const std::string& term = interactableName.empty() ? Name() : interactableName;
    if (term != nameTerm || Translations::Current() != nameLanguage) {
        nameTerm = term;
        nameLanguage = Translations::Current();
        shownName = Translations::Get(term, term);
    }
    return shownName;
}

bool Ravidoduz::IsLookedThrough() const {
    const Ref<ModelRenderer> body = Get<ModelRenderer>();
    return body && body->GetFloat("_Transparency") > 0;
}

// ---- emojis ----

void Ravidoduz::PlayEmoji(Ref<AnimationClip> clip, bool instant, bool loop) {
    ShowGesture(clip, instant, loop);
    OnPlayEmoji(this);
}

void Ravidoduz::ShowGesture(Ref<AnimationClip> clip, bool instant, bool loop) {
    animatorController->SetSlot(emojiClipName, clip);
    if (instant)
        animatorController->Play(emojiClipName);
    else if (!animatorController->IsIn("Emoji"))
        animatorController->SetTrigger("Emoji");
    if (loop) animatorController->SetBool("EmojiLoop", true);
}

void Ravidoduz::StopEmoji() {
    animatorController->SetBool("EmojiLoop", false);
    animatorController->Play("Locomotion", 0, 0, 0.18f);
}

void Ravidoduz::EndGesture() {
    if (animatorController->IsIn(emojiClipName) && animatorController->GetFloat("EmojiLoop") == 0)
        animatorController->Play("Locomotion", 0, 0, 0.18f);
}

void Ravidoduz::Like(Ref<Ravidoduz> target) {
    if (const Ref<LikesManager> likes = LikesManager::Current()) likes->Like(this, target);
}

void Ravidoduz::ShowHearts() {
    if (hearts) hearts->Play();
}

// ---- the body ----

void Ravidoduz::PutAt(Vec3 position, Quat rotation) {
    const bool wasEnabled = characterController->Enabled();
    characterController->SetEnabled(false);
    GetEntity().SetPlace(position, rotation);
    lastPlace = position;
    // The controller gets its former state back, so one that was off stays off.
    characterController->SetEnabled(wasEnabled);
}

void Ravidoduz::OnLateFrame() { MeasurePace(); }

void Ravidoduz::MeasurePace() {
    constexpr float FASTEST = 20;          // metres a second; above that the body was moved by `PutAt`
    constexpr float SOFTENED_OVER = 0.1f;  // seconds
    constexpr float SPRINT = 6;  // metres a second for which the fastest clip is made; above that it is played faster
    // A frame without time would divide by zero below.
    if (Time::Delta() <= 0) return;
    const Vec3 way = GetEntity().Position() - lastPlace;
    lastPlace = GetEntity().Position();
    float now = glm::length(AlongGround(way)) / Time::Delta();
    // In the first frame `lastPlace` may still be the origin, so the distance means nothing.
    // Setting `pace` as well drops to standing at once, without the blend.
    if (pace < 0 || now > FASTEST || !characterController->Enabled()) now = pace = 0;
    // A frame of 0.02 seconds closes a fifth of the gap: from 0 towards 5 the pace becomes 1.
    pace = Blend(pace, now, Time::Delta() / SOFTENED_OVER);
    animatorController->SetBool("Grounded", characterController->IsGrounded());
    animatorController->SetFloat("Pace", pace);
    // At 9 metres a second the clip plays 1.5 times as fast; at 3 it keeps its own speed.
    animatorController->SetFloat("PaceSpeed", std::max(pace / SPRINT, 1.0f));
}
