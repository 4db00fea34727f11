#pragma once
#include "engine/ui/Button.h"
#include "game/Views/UiSoundWindowComponent.h"
#include "game/Views/View.h"

/// A view that the player closes by going back.
class Menu : public View {
public:
    void GoBack();
    METHODS(GoBack)

    UiSoundWindowComponent uiSoundWindowComponent;
    Event<> onGoBackPressed;

protected:
    /// Lets the named button of the window call `method` of this menu.
    template <class T> void OnClick(std::string_view button, void (T::*method)()) {
        if (const Ref<Button> found = Part<Button>(button)) found->onClick.Add(static_cast<T*>(this), method);
    }
};

/// A menu that plays a sound when it opens and when it closes.
class SoundingMenu : public Menu {
public:
    void Show(Turn turn) override {
        uiSoundWindowComponent.WindowOpenSoundPlay();
        Menu::Show(turn);
    }
    void Hide(Turn turn) override {
        uiSoundWindowComponent.WindowCloseSoundPlay();
        Menu::Hide(turn);
    }
};
