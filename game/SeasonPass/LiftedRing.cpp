#include "game/SeasonPass/LiftedRing.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Button.h"

static constexpr float WAIT = 0.1f, FLIGHT = 0.35f;  // seconds

void LiftedRing::Lift(Ref<ProgressionUI> newRing, Ref<Entity> layer, Ref<Entity> place) {
    ring = newRing;
    if (!ring || !layer || !place) return;
    PutBack();
    Entity& entity = ring->GetEntity();
    const Ref<Element> element = entity.Get<Element>();
    const Vec3 start = entity.Position();
    Tween::FinishAllOf(element.Get());  // the ring may still be flying back from another window
    Tween::FinishAllOf(&entity);
    home = entity.Parent();
    sibling = entity.SiblingIndex();
    anchorMin = element->anchorMin, anchorMax = element->anchorMax, position = element->position, size = element->size;

    ring->ShowFullfilled();
    if (const Ref<Button> tap = entity.Get<Button>()) tap->SetEnabled(false);
    if (ring->scoreText) ring->scoreText->GetEntity().SetActive(false);
    entity.SetParent(layer);
    // The ring is now anchored to the middle of the layer, but must start from where it was. The window may not have
    // its final size yet.
    element->anchorMin = element->anchorMax = Vec2(0.5f);
    const Vec2 from = element->position = Vec2(layer->PointToLocal(start));
    element->Place();
    const auto fly = [element, layer, place, from](float share) {
        if (place && layer) element->position = from + (Vec2(layer->PointToLocal(place->Position())) - from) * share;
    };
    Tween::Share(element.Get(), FLIGHT, fly).After(WAIT).With(Ease::InOutCubic).OnRealTime();
    Tween::Scale(&entity, Vec3(1.5f), FLIGHT).After(WAIT).With(Ease::OutBack).OnRealTime();
    isLifted = true;
}

void LiftedRing::ShowLevel() const {
    if (!ring) return;
    ring->UpdateLevelText();
    if (ring->progressLevelText) Tween::PunchScale(ring->progressLevelText->EntityRef(), Vec3(0.6f), 0.5f).OnRealTime();
}

void LiftedRing::PutBack() {
    if (!isLifted) return;
    isLifted = false;
    if (!ring || !home) return;
    Entity& entity = ring->GetEntity();
    const Ref<Element> element = entity.Get<Element>();
    Tween::StopAllOf(element.Get());
    Tween::StopAllOf(&entity);
    if (ring->scoreText) ring->scoreText->GetEntity().SetActive(true);
    const Vec3 from = entity.Position();
    entity.SetParent(home);
    entity.SetSiblingIndex(sibling);
    element->anchorMin = anchorMin, element->anchorMax = anchorMax, element->size = size;
    element->position = position;
    element->Place();
    element->position = position + Vec2(home->PointToLocal(from) - home->PointToLocal(entity.Position()));
    Tween::To(element, &Element::position, position, FLIGHT).With(Ease::InOutCubic).OnRealTime();
    Tween::Scale(&entity, Vec3(1), FLIGHT).OnRealTime();
}

void LiftedRing::Release() {
    PutBack();
    if (!ring) return;
    ring->HideFullfilled();
    if (const Ref<Button> tap = ring->Get<Button>()) tap->SetEnabled(true);
}
