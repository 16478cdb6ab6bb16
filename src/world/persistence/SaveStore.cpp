/*
 * Holds files in memory until those of a folder can go to the disk together. Write puts them into
 * _waiting, Gather moves a folder on to _gathered, and a commit moves it to _committed and writes
 * it. It leaves there once SafeFile has taken it, so after a failure the next commit or Flush
 * tries again. Reads look through the three stages before the disk. _writer is held for a whole
 * commit and _lock just for the maps; where both are needed, _writer comes first.
 */
#include "world/persistence/SaveStore.h"

#include <filesystem>

#include "frame/DebugVantor.h"
#include "frame/tasks/TaskErrors.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

static SaveTrouble TroubleOf(const std::exception& error) {
    auto* failure = dynamic_cast<const std::system_error*>(&error);
    bool isFull = failure && (failure->code().value() == ENOSPC || failure->code().value() == EDQUOT);
    return isFull ? SaveTrouble::DiskFull : SaveTrouble::WriteFailed;
}

// The names are copied because the callers' loops take folders out of the map they came from.
static std::vector<std::string> FoldersOf(const auto& folders) {
    std::vector<std::string> names;
    for (const auto& [name, files] : folders) names.push_back(name);
    return names;
}

SaveStore::~SaveStore() {
    // Listeners go first, so that none is called from the last attempts below.
    Trouble.Clear();
    for (const std::string& folder : FoldersOf(_waiting)) Gather(folder);
    for (const std::string& folder : FoldersOf(_gathered)) LogErrorsOf([&] { CommitGathered(folder); });
    Flush();
    if (size_t count = UnwrittenCount()) DebugVantor::LogError(std::to_string(count) + " files couldn't be saved.");
}

// --- To the disk

void SaveStore::Write(const std::string& path, Bytes content) {
    Write(path, [content = std::move(content)] { return content; });
}

void SaveStore::Write(const std::string& path, std::function<Bytes()> make) {
    const fs::path place = path;
    // Deferred: make runs at the first get, in the thread that reads or commits, and its result is
    // kept for later ones. What it captured must live that long.
    Content content = std::async(std::launch::deferred, std::move(make));
    std::lock_guard lock(_lock);
    _waiting[place.parent_path()][place.filename()] = std::move(content);
}

// Under the lock.
void SaveStore::Move(const std::string& folder, Folders& from, Folders& to) {
    // With a2 and b2 in from, and a1 and c1 in to, the folder ends as a2, b2 and c1: the newer
    // file wins, and an older one without a successor stays.
    auto newer = from.extract(folder);
    if (!newer) return;
    newer.mapped().merge(to[folder]);  // which adds only what isn't newer
    to[folder] = std::move(newer.mapped());
}

void SaveStore::Gather(const std::string& folder) {
    std::lock_guard lock(_lock);
    Move(folder, _waiting, _gathered);
}

void SaveStore::Commit(const std::string& folder) {
    Gather(folder);
    CommitGathered(folder);
}

void SaveStore::CommitGathered(const std::string& folder) {
    std::lock_guard writer(_writer);
    {
        std::lock_guard lock(_lock);
        Move(folder, _gathered, _committed);
        if (!_committed.contains(folder)) return;
    }
    WriteCommitted(folder);
}

void SaveStore::Flush() {
    std::lock_guard writer(_writer);
    for (const std::string& folder : FoldersOf(_committed)) {
        try {
            WriteCommitted(folder);
        } catch (const std::exception&) {
            // It was logged when it failed first.
        }
    }
}

// By the writer.
void SaveStore::WriteCommitted(const std::string& folder) {
    std::map<std::string, Bytes> files;
    // One that can't be made is no reason to lose the others.
    for (const auto& [name, content] : _committed.at(folder)) LogErrorsOf([&] { files[name] = content.get(); });
    try {
        // Empty when no content could be made or MoveAside took the last file. The entry is still
        // erased below, so a file that couldn't be made isn't tried again.
        if (!files.empty()) SafeFile::WriteTogether(folder, files);
    } catch (const std::exception& error) {
        Trouble.Raise(TroubleOf(error));
        throw;
    }
    std::lock_guard lock(_lock);
    // After the writing, so that a reader finds the file in memory until it is on the disk.
    _committed.erase(folder);
}

size_t SaveStore::UnwrittenCount() const {
    std::lock_guard lock(_lock);
    size_t count = 0;
    // Counts what a commit failed to write or is still writing: three files in _waiting and two in
    // _committed give 2.
    for (const auto& [folder, files] : _committed) count += files.size();
    return count;
}

void SaveStore::Finish(const std::string& folder) {
    std::lock_guard writer(_writer);
    SafeFile::FinishTogether(folder);
}

// --- Reading

SaveStore::Content SaveStore::Unwritten(const fs::path& path) const {
    std::lock_guard lock(_lock);
    for (const Folders* folders : {&_waiting, &_gathered, &_committed}) {
        const auto folder = folders->find(path.parent_path());
        if (folder == folders->end()) continue;
        const auto file = folder->second.find(path.filename());
        if (file != folder->second.end()) return file->second;
    }
    return {};
}

SaveStore::Bytes SaveStore::Read(const std::string& path) const {
    const Content content = Unwritten(path);
    // The lock is free again here, as get may run make, which can take long or use the store
    // itself.
    return content.valid() ? content.get() : SafeFile::Read(path);
}

bool SaveStore::IsUnwritten(const std::string& path) const {
    return Unwritten(path).valid();
}

bool SaveStore::Has(const std::string& path) const {
    return IsUnwritten(path) || fs::exists(path);
}

bool SaveStore::HasChunkFile(const std::string& path) const {
    std::error_code error;
    // An error counts as yes: a chunk that can't be looked up mustn't pass for one that was never
    // saved. A file that is simply missing sets no error.
    return IsUnwritten(path) || fs::exists(path, error) || error;
}

// --- Exceptions

void SaveStore::Forget(const std::string& folder) {
    // A commit that is under way would bring its files back.
    std::lock_guard writer(_writer);
    std::lock_guard lock(_lock);
    for (Folders* folders : {&_waiting, &_gathered, &_committed}) folders->erase(folder);
}

void SaveStore::MoveAside(const std::string& path) {
    const fs::path place = path;
    std::lock_guard writer(_writer);
    if (fs::exists(place)) {
        fs::rename(place, SafeFile::AsidePath(path));
        Trouble.Raise(SaveTrouble::DamagedFile);
    }
    // After the rename: if that throws, the unwritten versions stay.
    std::lock_guard lock(_lock);
    for (Folders* folders : {&_waiting, &_gathered, &_committed})
        if (const auto folder = folders->find(place.parent_path()); folder != folders->end())
            folder->second.erase(place.filename());
}

void SaveStore::CopyAside(const std::string& path, std::span<const uint8_t> content) {
    Trouble.Raise(SaveTrouble::DamagedFile);
    // A world that isn't saved brings the same file with each visit.
    if (SafeFile::IsKeptAside(path, content)) return;
    const std::string aside = SafeFile::AsidePath(path);
    try {
        SafeFile::Write(aside, content);
    } catch (const std::exception&) {
        // Tried again with the folder's next commit, while the caller still learns of the failure.
        Write(aside, Bytes(content.begin(), content.end()));
        throw;
    }
}

}  // namespace Vantor::Cubora
