#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

/// What the program was told when it was started.
struct Arguments {
    enum class Task { Play, Validate, ShowVersion, ShowHelp };
    Task task = Task::Play;
    bool headless = false;      // no window, no sound, as fast as the machine can
    std::optional<int> frames;  // the run ends after so many
    std::string scene;          // alone, in place of the whole game
    std::string script;
    std::string saveFolder;  // empty: the user's data folder
    std::optional<uint64_t> seed;
    std::optional<engine::DateTime> date;  // UTC, at the start
    std::string link, notification;        // what opened the game
    std::string screenshot;                // of the last frame
    int width = 1280, height = 720;

    /// None when they are wrong; `error` then says how.
    static std::optional<Arguments> Read(const std::vector<std::string>& words, std::string& error);
    static const char* Help();
};
