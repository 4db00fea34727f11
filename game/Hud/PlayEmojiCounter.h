#pragma once
#include "engine/ui/Label.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"

/// Counts on the screen how often the visitors of the park answered with an emoji. For testers: no
/// scene has one.
class PlayEmojiCounter final : public Component {
public:
    void OnStart() override {
        Events<GameEvents>::AddListener(GameEvents::NPCPlayEmoji, this, &PlayEmojiCounter::CountOne);
    }
    void OnDestroyed() override {
        Events<GameEvents>::RemoveListener(GameEvents::NPCPlayEmoji, this, &PlayEmojiCounter::CountOne);
    }

    Ref<Label> lblCounter;
    FIELDS(lblCounter)

private:
    void CountOne() { lblCounter->text = std::to_string(++counter); }
    int counter = 0;
};
