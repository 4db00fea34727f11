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

/// The panel at the edge of the screen that shows the present chapter of the kitten's story. The steps of the story
/// write its texts.
class BirthOfPetView final : public Component, public IBirthOfPetView {
public:
    // ---- coming and going ----
    void Show();
    void Hide();
    void Idle();
    /// Shakes the panel until `Idle` is called.
    void Alarm();

    // ---- what stands on it ----
    void SetHeader(EHeaderType type);
    void SetHeaderIcon(EHeaderIconType icon);
    void SetHeaderText(const std::string& key);
    void SetBarState(int current, int most);
    void SetDescription(EDescriptionType kind) override;
    void InitDescription(EDescriptionType kind, const std::string& key, const std::string& icon = "", int hearts = 0);
    /// Sets all that a chapter shows at its beginning.
    void Tell(EHeaderIconType icon, EHeaderType type, const std::string& headerKey, const std::string& descriptionKey);
    /// Shows a last message for a few seconds. Then the panel goes, unless the next chapter has begun on it.
    void TellLast(const std::string& header, const std::string& descriptionKey);
    /// Shows the steps of this task until it is done.
    void SetObjective(Ref<Objective> newObjective);
    void UpdateWishDescription(const std::string& subtask, bool isAdvancing) override;
    void ProcessTimer(TimeSpan remaining);

    // ---- somebody knocks ----
    /// Hides the panel and shows the notice that a guest is at the door.
    void PlayGuestComing();
    void HideGuestComing();
    void DisableGuestComing();

    /// Null in scenes without the story.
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
