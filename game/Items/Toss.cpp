#include "game/Items/Toss.h"

Tween Toss(const Ref<Entity>& thing, Vec3 place, Quat turn, float arc) {
    constexpr float SECONDS = 0.35f;
    return Tween::Share(thing.Get(), SECONDS,
                        [thing, place, turn, arc, from = thing->Position(), before = thing->Rotation()](float share) {
                            thing->SetPlace(AlongArc(from, place, arc, share), glm::slerp(before, turn, share));
                        })
        .With(Ease::Linear);
}
