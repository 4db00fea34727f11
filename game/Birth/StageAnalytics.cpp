#include "engine/platform/Preferences.h"
#include "game/Birth/BirthKeys.h"
#include "game/States/StateBehaviour.h"

enum class StartOrFinish { Start, Finish };
DESCRIBE_ENUM(StartOrFinish, Start, Finish)

/// Reports a chapter's begin or end, once for each kitten.
class SendStageAnalyticsStateBehaviourAction final : public StateBehaviourAction {
public:
    void Execute() override {
        const std::string what = startOrFinish == StartOrFinish::Start ? "stage_start" : "stage_finish";
        const std::string sentKey = Format("kitten_{0}_{1}_{2}", BirthKeys::KittenIndex(*blackboard), what, stageName);
        if (Preferences::Has(sentKey)) return;
        Log::Info("Sending analytics: " + sentKey);
        BirthKeys::Report(*blackboard, what, "stage_" + stageName);
        Preferences::SetInt(sentKey, 1);
    }

    StartOrFinish startOrFinish = StartOrFinish::Start;
    std::string stageName;
    FIELDS(startOrFinish, stageName)
};
REGISTER(SendStageAnalyticsStateBehaviourAction, StateBehaviourAction)
