/*
 * Reports that a stage has started or finished when the state machine executes the action. A flag
 * in Preferences, separate for each kitten, event and stage, blocks repeated reports.
 */
#include "engine/platform/Preferences.h"
#include "game/Birth/BirthKeys.h"
#include "game/States/StateBehaviour.h"

enum class StartOrFinish { Start, Finish };
DESCRIBE_ENUM(StartOrFinish, Start, Finish)

/// Reports a chapter's begin or end, once for each kitten.
class SendStageAnalyticsStateBehaviourAction final : public StateBehaviourAction {
public:
    void Execute() override {
        const int kittenIndex = BirthKeys::KittenIndex(*blackboard);
        if (IsSent(kittenIndex)) return;
        Log::Info("Sending analytics: " + SentKey(kittenIndex));
        // The report comes before the flag, so a report that does not return leaves no flag
        // behind.
        BirthKeys::Report(*blackboard, What(), "stage_" + stageName);
        SetSent(kittenIndex);
    }
    // The key's presence counts, not its value.
    bool IsSent(int kittenIndex) const { return Preferences::Has(SentKey(kittenIndex)); }
    void SetSent(int kittenIndex) const { Preferences::SetInt(SentKey(kittenIndex), 1); }

    StartOrFinish startOrFinish = StartOrFinish::Start;
    std::string stageName;
    FIELDS(startOrFinish, stageName)

private:
    std::string What() const { return startOrFinish == StartOrFinish::Start ? "stage_start" : "stage_finish"; }
    // Kitten 2 starting stage "feeding" gives "kitten_2_stage_start_feeding". Changing this format
    // or a stageName loses sight of the flags already stored, and those stages are reported again.
    std::string SentKey(int kittenIndex) const { return Format("kitten_{0}_{1}_{2}", kittenIndex, What(), stageName); }
};
REGISTER(SendStageAnalyticsStateBehaviourAction, StateBehaviourAction)
