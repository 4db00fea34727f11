#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

/// The arguments of the command line.
struct Arguments {
    enum class Task { Play, Validate, ShowVersion, ShowHelp };
    Task task = Task::Play;
    bool headless = false;      // no window, no sound, as fast as the machine can
    std::optional<int> frames;  // the run ends after so many
    std::string scene;          // only this scene is loaded, not the whole game
    std::string script;
    std::string saveFolder;  // empty: the user's data folder
    std::optional<uint64_t> seed;
    std::optional<engine::DateTime> date;  // the game's calendar starts with this date, in UTC
    std::string link, notification;        // the link or the reminder's data with which the game is opened
    std::string screenshot;                // of the last frame
    int width = 1280, height = 720;

    /// Nothing when an argument is wrong; `error` then says which and why.
    static std::optional<Arguments> Read(const std::vector<std::string>& words, std::string& error);
    static const char* Help();
};
