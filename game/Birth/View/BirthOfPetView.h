#pragma once
#include "engine/tween/Tween.h"
#include "engine/ui/Arrival.h"
#include "game/Birth/View/PanelParts.h"
#include "game/Wishes/Cards/BirthSteps.h"

class Objective;

enum class EHeaderType { DEFAULT, WITH_BAR };
DESCRIBE_ENUM(EHeaderType, DEFAULT, WITH_BAR)
enum class EHeaderIconType { NONE, EYE, SAD, TIME };
DESCRIBE_ENUM(EHeaderIconType, NONE, EYE, SAD, TIME)

/// The panel at the edge of the screen that tells the present chapter of the kitten's story.
/// Whoever tells the story says what stands on it.
class BirthOfPetView final : public Component, public IBirthOfPetView {
public:
    // ---- coming and going ----
    void Show();
    void Hide();
    void Idle();
    /// Shakes until it is idle again.
    void Alarm();

    // ---- what stands on it ----
    void SetHeader(EHeaderType type);
    void SetHeaderIcon(EHeaderIconType icon);
    void SetHeaderText(const std::string& key);
    void SetBarState(int current, int most);
    void SetDescription(EDescriptionType kind) override;
    void InitDescription(EDescriptionType kind, const std::string& key, const std::string& icon = "", int hearts = 0);
    /// A chapter's first words.
    void Tell(EHeaderIconType icon, EHeaderType type, const std::string& headerKey, const std::string& descriptionKey);
    /// The same for a moment, under a text of its own; then the panel goes, unless the next chapter has begun on it.
    void TellLast(const std::string& header, const std::string& descriptionKey);
    /// Its steps from now on, until it is done.
    void SetObjective(Ref<Objective> newObjective);
    void UpdateWishDescription(const std::string& subtask, bool isAdvancing) override;
    void ProcessTimer(TimeSpan remaining);

    // ---- somebody knocks ----
    /// The panel makes room for the notice.
    void PlayGuestComing();
    void HideGuestComing();
    void DisableGuestComing();

    /// None where the story is not told.
    static Ref<BirthOfPetView> Find();

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

    // Set in the scene.
    Ref<Entity> view;
    Ref<Arrival> arrival;
    Ref<Button> button;
    Ref<BirthOfPetHeader> headerDefault, headerWithBar;
    Ref<Entity> headerEyeIcon, headerSadIcon, headerTimeIcon;
    Ref<DescriptionView> onlyDescription, wishDescription, wishCompletedDescription;
    Ref<TimerView> timer;
    Ref<Element> guestComingPanel;
    FIELDS(view, arrival, button, headerDefault, headerWithBar, headerEyeIcon, headerSadIcon, headerTimeIcon,
           onlyDescription, wishDescription, wishCompletedDescription, timer, guestComingPanel)
    void Check(ContentCheck& check) const override;

private:
    static constexpr float HIDE_SECONDS = 0.25f;
    void Localize();
    void Clicked();
    void ObjectiveDone(Ref<Objective> done);
    void ShowGuest();
    void Leave();
    void SwitchOff();
    Element& Rectangle() const { return *GetEntity().Get<Element>(); }

    Ref<Objective> objective;
    Tween clickTweener, movement, guestMovement;
    RoutineHandle leaving;  // after the last words
};
