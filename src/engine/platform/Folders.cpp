/*
 * Decides where the game keeps its files and makes sure that one process at a time uses the
 * persistent folder. Claim comes before the start and therefore works out the folder from the
 * options itself; Fix later stores the paths that the getters return. The lock file carries two
 * signals: its lock says that the folder is in use, and its content, written by BeginToLeave, says
 * that the owner is just saving.
 */
#include "engine/platform/Folders.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/core/Engine.h"

namespace Engine::Folders {

namespace {

std::string persistent, cache, readOnly;
// Stays open: the system lets go of the lock however the process ends. It is empty while the game is played.
int lockFile = -1;

// Judges the file by its size alone, so a waiting process needs no lock to see the mark.
bool IsBeingLeft() {
    struct stat file {};
    return fstat(lockFile, &file) == 0 && file.st_size > 0;
}

std::string Home(const char* variable, const char* below) {
    // A relative path in the variable is ignored, as the XDG rules demand. Without it,
    // HOME=/home/me gives "/home/me/.local/share" for data.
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

bool Claim(const Options& options, const std::function<void()>& onLongWait) {
    using std::chrono::steady_clock;
    constexpr std::chrono::seconds LongWait{2}, Patience{5}, PatienceWithSaving{60};
    const std::string folder = PersistentOf(options);
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    // O_CLOEXEC matters: a program started by the game, such as a browser, would otherwise inherit
    // the handle and keep the lock after the game has ended.
    lockFile = open((folder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    const auto start = steady_clock::now();
    bool isTold = false;
    while (lockFile >= 0 && flock(lockFile, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        // The limit is chosen anew in each round. After 6 seconds a game that is being played
        // means giving up, while one that is saving gets up to 60.
        const auto waited = steady_clock::now() - start;
        const bool saves = IsBeingLeft();
        if (waited > (saves ? PatienceWithSaving : Patience)) {
            close(std::exchange(lockFile, -1));
            return false;
        }
        // Told once at most, and not while the other game is still being played.
        if (saves && waited > LongWait && !std::exchange(isTold, true)) onLongWait();
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    }
    // Removes the mark of the process before; otherwise the next one to wait would take this game
    // for one that is saving.
    [[maybe_unused]] const int emptied = ftruncate(lockFile, 0);
    return true;
}

std::string OfPlayer(int number, const Options& options) {
    return PersistentOf(options) + "-" + std::to_string(number);
}

void BeginToLeave() {
    constexpr char Mark[] = "saving\n";
    [[maybe_unused]] const ssize_t written = pwrite(lockFile, Mark, sizeof Mark - 1, 0);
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
    // Shifting by 20 turns bytes into megabytes. An error looks like a full disk.
    return error ? 0 : static_cast<int64_t>(space.available >> 20);
}

std::vector<std::string> List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // The variants with an error code don't throw; an error on the way ends the list with the
    // names found so far.
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        names.push_back(entry->path().filename().string());
    }
    std::sort(names.begin(), names.end());
    return names;
}

}  // namespace Engine::Folders
