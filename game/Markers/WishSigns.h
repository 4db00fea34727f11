#pragma once
#include <vector>

#include "game/Markers/Billboard.h"
#include "game/Wishes/Wish.h"

/// Shows a sign over every pet with a wish that the player should see. A pet that is being carried has none.
class WishSigns final : public Component {
public:
    void OnFrame() override;

private:
    struct Shown {
        Ref<Wish> wish;
        Ref<Billboard> sign;
    };
    std::vector<Shown> shown;
};
