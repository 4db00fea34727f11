#pragma once
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"

/// Lists what its pet has wished. A developer can add it to a pet to look for the cause of a fault; no scene has one.
class WishHistory final : public Component {
public:
    void OnStart() override {
        Events<WishEvents>::AddListener(WishEvents::OnWishActivated, this, &WishHistory::Remember);
    }
    void OnDestroyed() override {
        Events<WishEvents>::RemoveListener(WishEvents::OnWishActivated, this, &WishHistory::Remember);
    }

    std::vector<std::string> wishes;  // ids, the latest last
    FIELDS(wishes)

private:
    void Remember(Ref<Wish> wish) {
        if (wish && wish->Behaviour && &wish->Behaviour->GetEntity() == &GetEntity())
            wishes.push_back(wish->Behaviour->wishId);
    }
};
