/*
 * Keeps settings as JSON in memory and writes them to two files, one for ordinary keys and one for
 * protected keys that its owner alone may read. Open needs the persistent folder to be fixed
 * already. Getters and setters work on the memory under one mutex; setters mark a Store as
 * changed, and the write at the end of the frame, or Save, brings it to disk.
 */
#include "engine/platform/Preferences.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Json.h"

namespace Engine::Preferences {

namespace {

using Json = nlohmann::json;
using std::filesystem::path;

constexpr double SecondsBetweenTries = 5;

// One file of keys. Writes go beside it and are moved into place; the file before stays as ".last".
class Store {
public:
    void Open(const path& file, mode_t mode) {
        _file = file;
        _mode = mode;
        _values = Json::object();
        _changed = _hasFailed = false;
        // An existing file that can't be opened is treated differently from a damaged one: it
        // stays where it is, and Write leaves it alone until ReadLate succeeds.
        _isUnread = !CanOpen(file);
        if (_isUnread) return Log::Error("The preferences can't be read");
        if (Read(file)) return;
        std::error_code error;
        if (std::filesystem::exists(file, error)) {
            // Finds a free name, ".damaged1", then ".damaged2". With the damaged file out of the
            // way, the next Write can't move it over the good ".last".
            path aside = file;
            for (int i = 1; std::filesystem::exists(aside, error); i++)
                aside = file.string() + ".damaged" + std::to_string(i);
            std::filesystem::rename(file, aside, error);
            Log::Error("The preferences are damaged; the last good ones are used");
        }
        // Also reached when the file is missing, as after a crash between the two renames in
        // Write. If this fails too, the store stays empty.
        Read(file.string() + ".last");
    }
    // A full disk isn't asked again in every frame.
    void WriteInFrame() {
        if (!_hasFailed || Clock::Stopwatch() >= _nextTry) Write();
    }
    void Write() {
        if (_changed && _isUnread) ReadLate();
        // The mark is taken off before writing and put back on failure, so a failed change is
        // tried again.
        if (_isUnread || !std::exchange(_changed, false)) return;
        // Text that isn't valid UTF-8 gets replacement characters; by default dump would throw.
        std::string text = _values.dump(1, ' ', false, Json::error_handler_t::replace);
        std::string beside = _file.string() + ".new", last = _file.string() + ".last";
        int file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, _mode);
        bool written = file >= 0 && write(file, text.data(), text.size()) == static_cast<ssize_t>(text.size());
        // The content must be on the disk before the renames, or a power cut could leave an empty
        // file under the right name.
        written = written && fdatasync(file) == 0;
        if (file >= 0) written = close(file) == 0 && written;
        if (!written) {
            _changed = true;
            _nextTry = Clock::Stopwatch() + SecondsBetweenTries;
            // Reported once for a row of failures, until a write succeeds.
            if (!std::exchange(_hasFailed, true)) Log::Error("The preferences can't be written");
            return;
        }
        _hasFailed = false;
        rename(_file.c_str(), last.c_str());
        rename(beside.c_str(), _file.c_str());
    }
    const Json* Find(const std::string& key) const {
        auto found = _values.find(key);
        return found == _values.end() ? nullptr : &*found;
    }
    void Set(const std::string& key, Json value) {
        Json& place = _values[key];
        // JSON numbers compare equal across types, 1 == 1.0, but GetInt accepts integers only. So
        // a change of type counts as a change, while setting the same value again costs no write.
        if (place == value && place.type() == value.type()) return;
        place = std::move(value);
        _changed = true;
    }
    void Delete(const std::string& key) { _changed |= _values.erase(key) > 0; }
    void Clear() {
        _changed |= !_values.empty();
        _values = Json::object();
    }

private:
    // A missing file is no obstacle; an error of the system is, and says nothing of the file's content.
    static bool CanOpen(const path& file) { return std::ifstream(file) || errno == ENOENT; }
    // What was set meanwhile is newer.
    void ReadLate() {
        // Keys set so far are laid over the file's: {a: 1, b: 2} in the file and b set to 3 give
        // {a: 1, b: 3}. Open clears _changed, so it is set again for the merged values to be
        // written.
        if (!CanOpen(_file)) return;
        Json newer = std::move(_values);
        Open(_file, _mode);
        _values.update(newer);
        _changed = true;
    }
    bool Read(const path& file) {
        std::ifstream stream(file);
        if (!stream) return false;
        Json values = ParseJson(std::string(std::istreambuf_iterator<char>(stream), {}));
        // Valid JSON of another kind, such as a list, counts as damaged too.
        if (!values.is_object()) return false;
        _values = std::move(values);
        return true;
    }

    path _file;
    mode_t _mode = 0644;
    Json _values = Json::object();
    bool _changed = false;
    bool _hasFailed = false;  // the last try to write
    double _nextTry = 0;
    bool _isUnread = false;  // the file may be sound, so nothing is written over it
};

// Guards both stores and the set of keys. It isn't recursive, so code that holds it must not call
// the public functions.
std::mutex mutex;
Store plain, secret;
std::unordered_set<std::string> secretKeys;

// The caller holds the mutex.
Store& StoreOf(const std::string& key) {
    return secretKeys.contains(key) ? secret : plain;
}

void Write() {
    std::lock_guard lock(mutex);
    plain.Write();
    secret.Write();
}
void WriteInFrame() {
    std::lock_guard lock(mutex);
    plain.WriteInFrame();
    secret.WriteInFrame();
}

void Open(const Options&) {
    std::lock_guard lock(mutex);
    plain.Open(path(Folders::Persistent()) / "preferences.json", 0644);
    secret.Open(path(Folders::Persistent()) / "credentials.json", 0600);
}
// What was set in a frame is written once, at its end.
[[maybe_unused]] const bool PreferencesRegistered = RegisterSystem({Phase::Show, 100, Open, WriteInFrame, Write});

// A value of the wrong type gives the fallback: GetInt on 2.5 does, while GetFloat takes a stored
// 2 as 2.0. The value is copied before the lock is released.
template <class T>
T Get(const std::string& key, const T& fallback, bool (Json::*fits)() const noexcept) {
    std::lock_guard lock(mutex);
    const Json* value = StoreOf(key).Find(key);
    return value && (value->*fits)() ? value->get<T>() : fallback;
}

void Set(const std::string& key, Json value) {
    std::lock_guard lock(mutex);
    StoreOf(key).Set(key, std::move(value));
}

}  // namespace

bool Has(const std::string& key) {
    std::lock_guard lock(mutex);
    return StoreOf(key).Find(key) != nullptr;
}

int GetInt(const std::string& key, int fallback) {
    return Get(key, fallback, &Json::is_number_integer);
}
float GetFloat(const std::string& key, float fallback) {
    return Get(key, fallback, &Json::is_number);
}
std::string GetText(const std::string& key, const std::string& fallback) {
    return Get(key, fallback, &Json::is_string);
}
void SetInt(const std::string& key, int value) {
    Set(key, value);
}
void SetFloat(const std::string& key, float value) {
    Set(key, value);
}
void SetText(const std::string& key, const std::string& value) {
    Set(key, value);
}

void Delete(const std::string& key) {
    std::lock_guard lock(mutex);
    StoreOf(key).Delete(key);
}

// The set of protected keys stays, so a key set again still goes to the secret store.
void DeleteAll() {
    std::lock_guard lock(mutex);
    plain.Clear();
    secret.Clear();
}

// Writes now, without the pause that WriteInFrame keeps after a failure.
void Save() {
    Write();
}

// Moves a key to the secret store; a value that is already there wins over the plain one. The set
// isn't saved, so this has to be called in each run before the key is used.
void Protect(const std::string& key) {
    std::lock_guard lock(mutex);
    // A repeated call still goes on if the plain store holds the key, which a late read of its
    // file can bring back.
    if (!secretKeys.insert(key).second && !plain.Find(key)) return;
    if (const Json* value = plain.Find(key)) {
        if (!secret.Find(key)) secret.Set(key, *value);
        plain.Delete(key);
    }
}

}  // namespace Engine::Preferences
