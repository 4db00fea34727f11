/*
 * Turns a list of words into one call on a simulated service. A single table holds all commands,
 * and one walk through it both looks for the match and gathers the names for the error text, so a
 * new row appears in the messages without further work. The first word picks the service, the
 * second the command, and a third is handed on as its argument.
 */
#include "engine/platform/ServiceCommands.h"

#include <functional>

#include "engine/core/Text.h"
#include "engine/platform/AdService.h"
#include "engine/platform/AnalyticsService.h"
#include "engine/platform/Outside.h"
#include "engine/platform/StoreService.h"
#include "engine/platform/Web.h"

namespace engine {

namespace {

// One row of the table. `service` and `word` together are the key; `run` gets the third word, or
// an empty text when `argument` is null.
struct ServiceCommand {
    const char* service;
    const char* word;
    const char* argument;  // the argument's name for messages; null when the command takes none
    std::function<void(const std::string&)> run;
};

// The table is built at the first call and then kept. Its functions outlive this call, so they
// must capture the helpers and moods by value; a captured reference to a local would dangle.
const std::vector<ServiceCommand>& ServiceCommandList() {
    const auto ads = [](AdService::Mood mood) { return [mood](const std::string&) { AdService::SetMood(mood); }; };
    const auto store = [](StoreService::Mood mood) {
        return [mood](const std::string&) { StoreService::SetMood(mood); };
    };
    const auto number = [](const std::string& text) { return float(ParseNumber(text)); };
    static const std::vector<ServiceCommand> list = {
        {"ads", "works", nullptr, ads(AdService::Mood::Works)},
        {"ads", "offline", nullptr, ads(AdService::Mood::Offline)},
        {"ads", "nofill", nullptr, ads(AdService::Mood::NoFill)},
        {"ads", "fails", nullptr, ads(AdService::Mood::Fails)},
        {"ads", "delay", "SECONDS", [=](const std::string& seconds) { AdService::SetDelay(number(seconds)); }},
        {"ads", "close", nullptr, [](const std::string&) { AdService::Close(); }},
        {"ads", "auto", nullptr, [](const std::string&) { AdService::CloseByThemselves(true); }},
        {"ads", "manual", nullptr, [](const std::string&) { AdService::CloseByThemselves(false); }},
        {"store", "works", nullptr, store(StoreService::Mood::Works)},
        {"store", "offline", nullptr, store(StoreService::Mood::Offline)},
        {"store", "defers", nullptr, store(StoreService::Mood::Defers)},
        {"store", "fails", nullptr, store(StoreService::Mood::Fails)},
        {"store", "delay", "SECONDS", [=](const std::string& seconds) { StoreService::SetDelay(number(seconds)); }},
        {"store", "pay", nullptr, [](const std::string&) { StoreService::PayDeferred(); }},
        {"store", "refund", "PRODUCT", [](const std::string& product) { StoreService::Refund(product); }},
        {"store", "buy", nullptr, [](const std::string&) { StoreService::AnswerDialog(true); }},
        {"store", "cancel", nullptr, [](const std::string&) { StoreService::AnswerDialog(false); }},
        {"store", "auto", nullptr, [](const std::string&) { StoreService::AnswerByItself(true); }},
        {"store", "manual", nullptr, [](const std::string&) { StoreService::AnswerByItself(std::nullopt); }},
        {"analytics", "delay", "SECONDS",
         [=](const std::string& seconds) { AnalyticsService::SetDelay(number(seconds)); }},
        {"network", "on", nullptr, [](const std::string&) { Web::PretendReachable(true); }},
        {"network", "off", nullptr, [](const std::string&) { Web::PretendReachable(false); }},
        {"link", "open", "ADDRESS", [](const std::string& address) { DeepLinks::Receive(address); }},
    };
    return list;
}

}  // namespace

std::string RunServiceCommand(const std::vector<std::string>& words) {
    // Missing words become empty texts, which match no row. An empty list therefore ends with the
    // message that lists the services.
    const std::string service = words.empty() ? "" : words[0], word = words.size() > 1 ? words[1] : "";
    std::string known, knownWords;
    for (const ServiceCommand& command : ServiceCommandList()) {
        // Names a service once, though it has many rows. This looks for the name anywhere in the
        // text so far, which works as long as no service's name is part of another's.
        if (known.find(command.service) == std::string::npos)
            known += std::string(known.empty() ? "" : ", ") + command.service;
        if (service != command.service) continue;
        knownWords += std::string(knownWords.empty() ? "" : ", ") + command.word +
                      (command.argument ? std::string(" ") + command.argument : "");
        if (word != command.word) continue;
        // The count must be exact, so `words[2]` exists whenever it is read below. "ads delay"
        // gives "'ads delay' takes SECONDS", and "ads offline now" gives "'ads offline' takes
        // nothing more".
        if (words.size() != (command.argument ? 3u : 2u))
            return "'" + service + " " + word + "' takes " + (command.argument ? command.argument : "nothing more");
        command.run(command.argument ? words[2] : "");
        return "";
    }
    // Every row of a service adds to `knownWords`, so an empty text means that the service itself
    // is unknown.
    if (knownWords.empty()) return "no service '" + service + "'; known: " + known;
    return "the " + service + " service cannot '" + word + "'; it can: " + knownWords;
}

}  // namespace engine
