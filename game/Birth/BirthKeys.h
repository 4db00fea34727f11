#pragma once
// The keys under which the kitten's story saves what it knows, and a helper that reports it to analytics.

#include <memory>

#include "game/Common/StringConstants.h"
#include "game/States/Blackboard.h"
#include "services/master/analytics/Analytics.h"

/// Keys in the blackboard of the story. All are removed when the next kitten is expected.
struct BirthKeys {
    // Int: which kitten this is, from 1; also kept in the preferences, where it is never reset.
    static constexpr const char* KITTEN_INDEX = "kitten_index";
    static constexpr const char* SCORES_FOR_START = "scores_for_start";  // int: hearts since the last kitten left
    static constexpr const char* PREGNANT_CAT = "pregnant_cat";          // id of the mother
    // Bool: the blackboard must be cleared before the next kitten.
    static constexpr const char* CLEAR_BLACKBOARD = "clear_blackboard";
    static constexpr const char* KITTEN = "kitten";                       // id of the kitten once it is born
    static constexpr const char* KITTEN_LOOK = "kitten_materials_index";  // int: which of the coats
    static std::string Used(const std::string& objectiveId) { return "used_" + objectiveId; }

    static int KittenIndex(const Blackboard& memory) { return std::max(memory.GetInt(KITTEN_INDEX, 1), 1); }

    /// Sends one line about this kitten to analytics: {"kitten_2": {what: value}}.
    static void Report(const Blackboard& memory, const std::string& what, const std::string& value) {
        using namespace Corvale::Master;
        Node details = Node::Map();
        details.Set(what, value);
        Analytics::SendEvent(AnalyticsProviderType::AppMetrica, StringConstants::KittenBirthAnalyticsRootEvent,
                             {{"kitten_" + std::to_string(KittenIndex(memory)), std::move(details)}});
    }
};
