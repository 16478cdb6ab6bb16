#pragma once
#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

enum class SaveTrouble { DiskFull, WriteFailed, DamagedFile };

// The files of all worlds. What is written waits in memory, where readers find it. Gather ends a moment: all that was
// written until then belongs to the next commit, and nothing that comes later. So after a kill a folder holds one such
// moment, however long its commit took to begin. What the disk doesn't take stays in memory until it does. Any thread.
class SaveStore {
public:
    using Bytes = std::vector<uint8_t>;

    SaveStore() = default;
    // A last try.
    ~SaveStore();

    void Write(const std::string& path, Bytes content);
    // `make` is called once, by whoever needs the content first.
    void Write(const std::string& path, std::function<Bytes()> make);
    void Gather(const std::string& folder);
    // Brings what was gathered to the disk. Throws when it had to stay in memory: on the disk all files are as they
    // were.
    void CommitGathered(const std::string& folder);
    // Both at once.
    void Commit(const std::string& folder);
    // Tries failed commits again, and counts their files.
    void Flush();
    size_t UnwrittenCount() const;
    // Ends a commit that was killed. Before the files of an earlier run are read.
    void Finish(const std::string& folder);

    // The newest content. Throws when there is none.
    Bytes Read(const std::string& path) const;
    bool IsUnwritten(const std::string& path) const;
    // In memory or on the disk.
    bool Has(const std::string& path) const;
    // Also an empty one, which is read as what it is: damaged. Also one that the system doesn't let us look at.
    bool HasChunkFile(const std::string& path) const;
    // Drops what is in memory of a folder that is being deleted.
    void Forget(const std::string& folder);

    // For a file that can't be read, and for one that can be read in part. Not part of any commit; a copy that fails
    // throws, and waits for the next one.
    void MoveAside(const std::string& path);
    void CopyAside(const std::string& path, std::span<const uint8_t> content);

    // On the thread that met it.
    Engine::Event<SaveTrouble> Trouble;

private:
    using Content = std::shared_future<Bytes>;
    using Folders = std::map<std::string, std::map<std::string, Content>>;

    static void Move(const std::string& folder, Folders& from, Folders& to);

    // Not valid for a file that isn't in memory.
    Content Unwritten(const std::filesystem::path& path) const;
    void WriteCommitted(const std::string& folder);

    std::mutex _writer;  // held by whoever works on the disk
    mutable std::mutex _lock;
    Folders _waiting, _gathered;
    Folders _committed;  // until they are on the disk
};

}  // namespace Vantor::Cubora
