#include "engine/platform/Folders.h"

#include <fcntl.h>
#include <sys/file.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/Engine.h"

namespace Engine::Folders {

namespace {

std::string persistent, cache, readOnly;

std::string Home(const char* variable, const char* below) {
    if (const char* value = std::getenv(variable); value && value[0] == '/') return value;
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + below;
}

std::string PersistentOf(const Options& options) {
    return !options.data.empty() ? options.data : Home("XDG_DATA_HOME", "/.local/share") + "/ironholm";
}

void Fix(const Options& options) {
    bool own = !options.data.empty();
    persistent = PersistentOf(options);
    cache = own ? options.data + "/cache" : Home("XDG_CACHE_HOME", "/.cache") + "/ironholm";
    readOnly = options.assets + "/StreamingAssets";
    std::error_code ignored;
    std::filesystem::create_directories(persistent, ignored);
    std::filesystem::create_directories(cache, ignored);
}
[[maybe_unused]] const bool FoldersRegistered = RegisterSystem({Phase::Events, -200, Fix});

}  // namespace

bool Claim(const Options& options) {
    const std::string folder = PersistentOf(options);
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // Stays open: the system lets go of the lock however the process ends.
    int file = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    // A game whose window was just closed still saves.
    constexpr std::chrono::milliseconds Patience{5000}, Pause{100};
    const auto end = std::chrono::steady_clock::now() + Patience;
    while (file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(Pause);
    }
    return true;
}

const std::string& Persistent() {
    return persistent;
}
const std::string& Cache() {
    return cache;
}
const std::string& ReadOnly() {
    return readOnly;
}

int64_t FreeDiskMegabytes(const std::string& folder) {
    std::error_code error;
    auto space = std::filesystem::space(folder, error);
    return error ? 0 : static_cast<int64_t>(space.available >> 20);
}

std::vector<std::string> List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        names.push_back(entry->path().filename().string());
    }
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace Engine::Folders
