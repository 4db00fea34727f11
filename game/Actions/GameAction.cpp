#include "game/Actions/GameAction.h"

#include <algorithm>

namespace Quarlo::Core {

REGISTER(Quarlo::Core::GameAction)

void GameAction::DropDestroyed() {
    std::erase_if(forbidders, [](const Forbidder& forbidder) {
        const Ref<Object>* object = std::get_if<Ref<Object>>(&forbidder);
        return object && !*object;
    });
}

static IForbidder* ConditionalOf(const GameAction::Forbidder& forbidder) {
    const Ref<Object>* object = std::get_if<Ref<Object>>(&forbidder);
    return object ? dynamic_cast<IForbidder*>(object->Get()) : nullptr;
}

bool GameAction::IsActionAllowed(Ref<Object> data) {
    DropDestroyed();
    // A short cut, because this is asked in every frame: if no forbidder has to be asked, their number decides.
    if (std::none_of(forbidders.begin(), forbidders.end(), ConditionalOf)) {
        forbidded = !forbidders.empty() || defaultForbidded;
        return !forbidded;
    }
    std::optional<bool> isForbidden;
    // A copy, because `IsAllowed` may add or remove forbidders, or ask about this action again.
    std::vector<Forbidder> asked = std::move(spare);
    asked = forbidders;
    for (const Forbidder& forbidder : asked) {
        IForbidder* const conditional = ConditionalOf(forbidder);
        if (!conditional || !conditional->IsAllowed(data))
            isForbidden = true;  // a single forbidder is enough, whatever the others answer
        else if (!isForbidden)
            isForbidden = false;
    }
    spare = std::move(asked);
    forbidded = isForbidden.value_or(defaultForbidded);
    return !forbidded;
}

void GameAction::AddForbidder(Forbidder forbidder) {
    DropDestroyed();
    const Ref<Object>* object = std::get_if<Ref<Object>>(&forbidder);
    if ((object && !*object) || Contains(forbidders, forbidder)) return;
    const bool wasForbidden = forbidded;
    forbidders.push_back(std::move(forbidder));
    forbidded = true;
    if (!wasForbidden) onForbid();
}

void GameAction::RemoveForbidder(const Forbidder& forbidder) {
    DropDestroyed();
    std::erase(forbidders, forbidder);
    if (!forbidders.empty()) return;
    const bool wasForbidden = forbidded;
    forbidded = false;
    if (wasForbidden) onAllow();
}

void GameAction::Forbid(std::initializer_list<Ref<GameAction>> actions, const Forbidder& forbidder, bool isForbidden) {
    for (const Ref<GameAction>& one : actions)
        if (one) isForbidden ? one->AddForbidder(forbidder) : one->RemoveForbidder(forbidder);
}

void GameAction::Raise() {
    if (forbidded) return;
    action();
    Reset();
}

}  // namespace Quarlo::Core
