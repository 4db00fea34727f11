#pragma once
#include "engine/Prelude.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// One step on a wish's card.
class Subline final : public Component {
public:
    enum class State { Open, Done, Failed };
    void Show(State state);
    void SetText(const std::string& step, bool isOneLine) const {
        text->text = step;
        text->isOneLine = isOneLine;
    }
    State Shown() const { return shown; }

    // Set in the scene.
    Ref<Label> text;
    Ref<Image> done;  // in the wish's colour
    Ref<Entity> fail;
    Color openText, settledText;
    FIELDS(text, done, fail, openText, settledText)

private:
    State shown = State::Open;
};
