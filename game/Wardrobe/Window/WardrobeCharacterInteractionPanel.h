#pragma once
// Shows the characters on the wardrobe's stage. Arrows bring the next or the last pet to the front.

#include "engine/ui/Button.h"
#include "engine/ui/TurnByDrag.h"
#include "game/Wardrobe/Window/CharacterUiVisual.h"
#include "game/Wardrobe/Window/WardrobePetInformationPanel.h"
#include "general/SerializableDictionary.h"

/// The copies for one class of characters, and the places between which they move. A class with only one character
/// needs only one copy and one place.
class CharacterInteractionVisualData final : public Component {
public:
    Ref<Entity> uiCharactersPanel;  // parent of everything
    Ref<CharacterUiVisual> current, last, next, hidden;
    Ref<Entity> petCurrentPoint, petLastPoint, petNextPoint, petLastHiddenPoint, petNextHiddenPoint;
    bool isSingleCharacter = false;
    FIELDS(uiCharactersPanel, current, last, next, hidden, petCurrentPoint, petLastPoint, petNextPoint,
           petLastHiddenPoint, petNextHiddenPoint, isSingleCharacter)
    void Check(ContentCheck& check) const override;
};

class WardrobeCharacterInteractionPanel final : public Component {
public:
    /// Called once by the window.
    void Initialize();
    void SetActiveCharactersClass(const std::string& characterClass);
    void SetVisible(bool isVisible);
    /// Removes what was only tried on.
    void ReturnUiPetsItemsToDefault();
    /// The next time it is shown, the first pet is in front, not the one that was there last.
    void BeginWithFirst() { inFront = nullptr; }

    const std::string& CurrentCharacterClass() const { return currentCharacterClass; }
    /// The character in front, who is being dressed. Empty when there is none.
    std::string CurrentCharacterId() const;
    /// Null for the park's player.
    Ref<Pet> CurrentPet() const;
    Ref<CharacterUiVisual> CurrentCharacterUiVisual() const;
    /// Whether there is a character that can be dressed.
    bool HasCharacters() const;

    void OnScrollForwardButton() { Scroll(1); }
    void OnScrollBackwardButton() { Scroll(-1); }
    /// Ends the movement at once.
    void OnCompleteScroll();

    Event<> OnChangePet;

    void OnDestroyed() override;

    // Set in the scene.
    Ref<WardrobePetInformationPanel> informationPanel;
    // Classes whose characters have a name and affection to show.
    std::vector<std::string> informationPanelAccessClasses{"Cat"};
    Ref<TurnByDrag> rotationController;
    Ref<Button> backwardButton, forwardButton;
    float duration = 0.5f;            // seconds until the next pet is in front
    float smallScaleMultiply = 0.7f;  // scale of the pets at the sides
    bool canSwipeCompleteImmediately = false;
    Module::General::SerializableDictionary<std::string, Ref<CharacterInteractionVisualData>>
        CharacterInteractionVisualDatas;
    FIELDS(informationPanel, informationPanelAccessClasses, rotationController, backwardButton, forwardButton, duration,
           smallScaleMultiply, canSwipeCompleteImmediately, CharacterInteractionVisualDatas)

private:
    Ref<CharacterInteractionVisualData> ActiveVisualData() const;
    Ref<Pet> PetAt(int steps) const;
    void Scroll(int step);
    void ScrollCompleted(int step);
    void ReLocalize();
    void PetLeft(Ref<Pet> pet);

    Sequence swipeSequence;
    bool isSwipeProcess = false;
    Vec3 defaultScale{1}, smallScale{1};
    std::string currentCharacterClass = "Cat";
    Ref<Pet> inFront;  // null: the first pet
};
