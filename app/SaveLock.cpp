#include "app/SaveLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

SaveLock::SaveLock(const std::string& folder) {
    if (folder.empty()) return;
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    file = open((folder + "/housecat.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    isTaken = file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

SaveLock::~SaveLock() {
    if (file >= 0) close(file);
}
