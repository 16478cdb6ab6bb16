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

// The files of all worlds. What is written waits in memory, where readers find it, until a commit brings it to the
// disk: after a kill a folder holds all that was written before one commit, and nothing that came later. What the disk
// doesn't take stays in memory until it does. Any thread.
class SaveStore {
public:
    using Bytes = std::vector<uint8_t>;

    SaveStore() = default;
    // A last try.
    ~SaveStore();

    void Write(const std::string& path, Bytes content);
    // `make` is called once, by whoever needs the content first.
    void Write(const std::string& path, std::function<Bytes()> make);
    // Throws when the folder's files had to stay in memory: on the disk all of them are as they were.
    void Commit(const std::string& folder);
    // Tries failed commits again, and counts their files.
    void Flush();
    size_t UnwrittenCount() const;
    // Ends a commit that was killed. Before the files of an earlier run are read.
    void Finish(const std::string& folder);

    // The newest content. Throws when there is none.
    Bytes Read(const std::string& path) const;
    bool IsUnwritten(const std::string& path) const;
    // An empty file doesn't count, and is logged. One that the system doesn't let us look at does.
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

    // Not valid for a file that isn't in memory.
    Content Unwritten(const std::filesystem::path& path) const;
    void WriteCommitted(const std::string& folder);

    std::mutex _writer;  // held by whoever works on the disk
    mutable std::mutex _lock;
    Folders _waiting, _committed;
};

}  // namespace Vantor::Cubora
