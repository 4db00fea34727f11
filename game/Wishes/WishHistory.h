#pragma once
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Wishes/Wish.h"
#include "game/Wishes/WishBehaviour.h"

/// Keeps in mind what its pet has wished, for whoever looks for the reason of something odd and adds it to a pet.
/// No scene has one.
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
