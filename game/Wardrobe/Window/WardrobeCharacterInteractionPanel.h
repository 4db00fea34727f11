#pragma once
// The characters on the wardrobe's stage, and the row in which pets come forward.

#include "engine/ui/Button.h"
#include "engine/ui/TurnByDrag.h"
#include "game/Wardrobe/Window/CharacterUiVisual.h"
#include "game/Wardrobe/Window/WardrobePetInformationPanel.h"
#include "general/SerializableDictionary.h"

/// The doubles of one class of characters and the places between which they move.
/// A class with one character has one of each.
class CharacterInteractionVisualData final : public Component {
public:
    Ref<Entity> uiCharactersPanel;  // all of it
    Ref<CharacterUiVisual> current, last, next, hidden;
    Ref<Entity> petCurrentPoint, petLastPoint, petNextPoint, petLastHiddenPoint, petNextHiddenPoint;
    bool isSingleCharacter = false;
    FIELDS(uiCharactersPanel, current, last, next, hidden, petCurrentPoint, petLastPoint, petNextPoint,
           petLastHiddenPoint, petNextHiddenPoint, isSingleCharacter)
    void Check(ContentCheck& check) const override;
};

class WardrobeCharacterInteractionPanel final : public Component {
public:
    /// Once, by its window.
    void Initialize();
    void SetActiveCharactersClass(const std::string& characterClass);
    void SetVisible(bool isVisible);
    /// What was only tried on is gone.
    void ReturnUiPetsItemsToDefault();
    /// When it is shown next. Else with whoever stood in front last.
    void BeginWithFirst() { inFront = nullptr; }

    const std::string& CurrentCharacterClass() const { return currentCharacterClass; }
    /// Who is dressed; both empty when there is nobody.
    std::string CurrentCharacterId() const;
    /// Null for the park's player.
    Ref<Pet> CurrentPet() const;
    Ref<CharacterUiVisual> CurrentCharacterUiVisual() const;
    /// Somebody can be dressed.
    bool HasCharacters() const;

    void OnScrollForwardButton() { Scroll(1); }
    void OnScrollBackwardButton() { Scroll(-1); }
    /// Ends the movement at once.
    void OnCompleteScroll();

    Event<> OnChangePet;

    void OnDestroyed() override;

    // Set in the scene.
    Ref<WardrobePetInformationPanel> informationPanel;
    std::vector<std::string> informationPanelAccessClasses{"Cat"};  // those whose characters have a name and a heart
    Ref<TurnByDrag> rotationController;
    Ref<Button> backwardButton, forwardButton;
    float duration = 0.5f;            // seconds until the next one stands in front
    float smallScaleMultiply = 0.7f;  // of those at the sides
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
    Ref<Pet> inFront;  // none: the first one
};
