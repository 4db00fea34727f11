#pragma once
// Who the running program is, and where it keeps its files.

#include <string>

namespace engine {

struct AppInfo {
    static const std::string& ProductName();  // shown to people, and the prefix of some saved keys
    static const std::string& Identifier();   // "org.example.game"
    static const std::string& Version();      // four groups of digits

    /// For tests; the program takes its version from CMakeLists.txt.
    static void Identify(std::string productName, std::string identifier, std::string version);

    /// Where saves, logs and records live; empty while nothing is kept (tests).
    static const std::string& SaveFolder();
    /// Creates the folder; empty: keep nothing. Where that fails the log says so, and the game plays without saving.
    static void UseSaveFolder(const std::string& folder);
    /// By the desktop's convention.
    static std::string DefaultSaveFolder();
    /// A file of the save folder; empty while nothing is kept.
    static std::string SavePath(const std::string& fileName);
    /// Whoever is killed meanwhile leaves the old file or the new one, never half of it.
    /// Answers what went wrong; empty: nothing.
    static std::string ReplaceFile(const std::string& path, const std::string& text);
};

}  // namespace engine
