#pragma once
// What the kitten's story remembers, and how it is told to the makers.

#include <memory>

#include "game/Common/StringConstants.h"
#include "game/States/Blackboard.h"
#include "services/master/analytics/Analytics.h"

/// Names in the story's memory. All are forgotten when the next kitten is expected.
struct BirthKeys {
    static constexpr const char* KITTEN_INDEX = "kitten_index";          // int from 1; in the preferences it only grows
    static constexpr const char* SCORES_FOR_START = "scores_for_start";  // int: hearts since the last kitten left
    static constexpr const char* PREGNANT_CAT = "pregnant_cat";          // id of the mother
    static constexpr const char* CLEAR_BLACKBOARD = "clear_blackboard";  // bool: the next kitten is another one
    static constexpr const char* KITTEN = "kitten";                      // id of the kitten once it is born
    static constexpr const char* KITTEN_LOOK = "kitten_materials_index";  // int: which of the coats
    static std::string Used(const std::string& objectiveId) { return "used_" + objectiveId; }

    static int KittenIndex(const Blackboard& memory) { return std::max(memory.GetInt(KITTEN_INDEX, 1), 1); }

    /// One line about this kitten: {"kitten_2": {what: value}}.
    static void Report(const Blackboard& memory, const std::string& what, const std::string& value) {
        using namespace Corvale::Master;
        Node details = Node::Map();
        details.Set(what, value);
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, StringConstants::KittenBirthAnalyticsRootEvent,
                             {{"kitten_" + std::to_string(KittenIndex(memory)), std::move(details)}});
    }
};
