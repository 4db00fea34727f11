#pragma once
#include <vector>

#include "game/Markers/Billboard.h"
#include "game/Wishes/Wish.h"

/// Keeps a sign over every pet whose wish the player should see: not while it is carried.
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
