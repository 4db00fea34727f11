#include "game/Affection/EmojiMarker.h"

#include "engine/physics/CharacterBody.h"
#include "engine/render/CameraView.h"
#include "engine/tween/Curve.h"
#include "general/ObjectPool.h"

REGISTER(EmojiMarker)

static constexpr float HEAD = 0.36f;  // metres above where a cat stands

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
    age += Time::RealDelta();  // real time, so that it also disappears while a window pauses the game
    if (age >= seconds || !target) return Module::General::ObjectPool::Instance()->ReturnToPool(EntityRef());
    Place();
}

/// Makes the picture smaller when it is very close to the camera, as over a pet in the player's paws.
float EmojiMarker::SizeFromNear() const {
    constexpr float NEAR = 1.6f;  // metres
    const Ref<CameraView> camera = CameraView::Main();
    return target && camera
               ? Clamp01(glm::distance(camera->GetEntity().Position(), target->Position() + UP * (above + HEAD)) / NEAR)
               : 1;
}

void EmojiMarker::Place() {
    constexpr float popping = 0.3f, fading = 0.4f;  // seconds
    const float size = SizeFromNear();
    if (target) {
        const float overHead = height - HEAD + rise * Eased(Ease::OutQuad, age / seconds);
        GetEntity().SetPosition(target->Position() + UP * (above + HEAD + size * overHead));
    }
    GetEntity().SetLocalScale(Vec3(size * growth * std::max(Eased(Ease::OutBack, Clamp01(age / popping)), 0.01f)));
    const float opacity = Clamp01((seconds - age) / fading);
    for (const Ref<WorldSprite>& one : {image, text})
        if (one) one->opacity = opacity;
}
