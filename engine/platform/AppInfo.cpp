/*
 * Keeps one process-wide record of name, identifier, version and save folder behind static
 * accessors, and finds and writes the files kept in that folder. UseSaveFolder has to run before
 * SavePath gives a usable path; until then the folder is empty, and so is each path.
 * DefaultSaveFolder only proposes a folder and changes nothing.
 */
#include "engine/platform/AppInfo.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"

namespace engine {

struct AppIdentity {
    std::string productName = "Housecat";
    std::string identifier = "org.example.pethouse";
    std::string version = HOUSECAT_VERSION ".0";
    std::string saveFolder;

    static AppIdentity& Get() {
        static AppIdentity identity;
        return identity;
    }
};

const std::string& AppInfo::ProductName() { return AppIdentity::Get().productName; }
const std::string& AppInfo::Identifier() { return AppIdentity::Get().identifier; }
const std::string& AppInfo::Version() { return AppIdentity::Get().version; }
const std::string& AppInfo::SaveFolder() { return AppIdentity::Get().saveFolder; }

void AppInfo::Identify(std::string productName, std::string identifier, std::string version) {
    AppIdentity& identity = AppIdentity::Get();
    identity.productName = std::move(productName);
    identity.identifier = std::move(identifier);
    identity.version = std::move(version);
}

void AppInfo::UseSaveFolder(const std::string& folder) {
    // Cleared first, so that a failure below leaves no folder set rather than the former one.
    AppIdentity::Get().saveFolder.clear();
    if (folder.empty()) return;
    std::error_code fault;
    std::filesystem::create_directories(folder, fault);
    // A folder that cannot be written is still used for reading.
    if (std::filesystem::is_directory(folder, fault))
        AppIdentity::Get().saveFolder = folder;
    else
        Log::Error("[Platform] cannot make the save folder " + folder + ": playing on, nothing will be saved");
}

std::string AppInfo::DefaultSaveFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    // The XDG standard says that relative paths must be ignored.
    if (data && data[0] == '/') return std::string(data) + "/housecat";
    const char* home = std::getenv("HOME");
    // When HOME is unset or relative, the home folder comes from the user's account entry.
    if (!home || home[0] != '/')
        if (const passwd* player = getpwuid(getuid())) home = player->pw_dir;
    return std::string(home ? home : ".") + "/.local/share/housecat";
}

std::string AppInfo::SavePath(const std::string& fileName) {
    return SaveFolder().empty() ? "" : SaveFolder() + "/" + fileName;
}

std::string AppInfo::ReplaceFile(const std::string& path, const std::string& text) {
    // The new text is written beside the target, so the rename stays within one file system and
    // swaps the file in one step.
    const std::string next = path + ".new";
    std::ofstream file(next);
    file << text;
    // Closing flushes the buffer, so an error such as a full disk shows in the check below, before
    // the old file is replaced.
    file.close();
    if (!file) return next + " cannot be written";
    std::error_code fault;
    std::filesystem::rename(next, path, fault);
    return fault ? fault.message() : "";
}

}  // namespace engine
