#pragma once
#include "game/Items/Item.h"

/// A pet that the paws give to a tub, a swing or the like is there at once. What one sees of it glides there.
class PetGlide final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // Set in the template.
    std::vector<Ref<Entity>> looks;  // children that have the pet's own place when it does not glide
    FIELDS(looks)

private:
    void LeavePaws(Ref<Item>);
    void ShowAt(Vec3 place, Quat turn, float size);
    float share = 1;  // of the way
    // Where and how large it was in the paws.
    Vec3 start{0};
    Quat startTurn = NO_TURN;
    float startSize = 1, shownSize = 1;
};
