#include "game/Affection/EmojiMarker.h"

#include "engine/physics/CharacterBody.h"
#include "engine/tween/Curve.h"
#include "general/ObjectPool.h"

REGISTER(EmojiMarker)

void EmojiMarker::Show(Ref<Entity> over, const std::string& picture, const std::string& word, float lift) {
    constexpr float TALL = 1;  // metres
    const Ref<CharacterBody> body = over ? over->Get<CharacterBody>() : nullptr;
    target = over;
    above = std::max(lift, body && body->Height() > TALL ? body->Height() : 0.0f);
    growth = above > TALL ? 2.0f : 1.0f;
    age = 0;
    if (image) image->picture = picture;
    if (text) text->text = word;
    Place();
    GetEntity().SetActive(true);
}

void EmojiMarker::OnLateFrame() {
    age += Time::Delta();
    if (age >= seconds || !target) return Module::General::ObjectPool::Instance()->ReturnToPool(EntityRef());
    Place();
}

void EmojiMarker::Place() {
    constexpr float popping = 0.3f, fading = 0.4f;  // seconds
    if (target)
        GetEntity().SetPosition(target->Position() +
                                UP * (above + height + rise * Eased(Ease::OutQuad, age / seconds)));
    GetEntity().SetLocalScale(Vec3(growth * std::max(Eased(Ease::OutBack, Clamp01(age / popping)), 0.01f)));
    const float opacity = Clamp01((seconds - age) / fading);
    for (const Ref<WorldSprite>& one : {image, text})
        if (one) one->opacity = opacity;
}
