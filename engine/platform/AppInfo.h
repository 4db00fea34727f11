#pragma once
// The program's name and version, and where it keeps its files.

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
    /// Sets the save folder and creates it; an empty name means that nothing is kept. When it cannot be created, an
    /// error is logged and the game runs without saving.
    static void UseSaveFolder(const std::string& folder);
    /// The usual folder for saved games of this user (XDG data folder).
    static std::string DefaultSaveFolder();
    /// A file of the save folder; empty while nothing is kept.
    static std::string SavePath(const std::string& fileName);
    /// Replaces the file in one step: if the program is killed meanwhile, the old file or the new one is there, never
    /// half of it. Returns what went wrong; empty when all went well.
    static std::string ReplaceFile(const std::string& path, const std::string& text);
};

}  // namespace engine
