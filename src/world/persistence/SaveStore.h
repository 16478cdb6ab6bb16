#pragma once
#include <array>
#include <map>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace Vantor::Cubora {

enum class SaveTrouble { DiskFull, WriteFailed, DamagedFile };

// The files of all worlds. What the disk doesn't take stays in memory, where readers find it, until it does.
// Any thread.
class SaveStore {
public:
    using Bytes = std::vector<uint8_t>;

    SaveStore() = default;
    // A last try.
    ~SaveStore();

    // Throws when the content had to stay in memory; the old file is as it was.
    void Write(const std::string& path, Bytes content);
    // The newest content. Throws when there is none.
    Bytes Read(const std::string& path) const;
    bool IsUnwritten(const std::string& path) const;
    // An empty file doesn't count, and is logged. One that the system doesn't let us look at does.
    bool HasChunkFile(const std::string& path) const;
    size_t UnwrittenCount() const;
    // Tries again to write what is in memory.
    void Flush();
    // Drops what is in memory of a folder that is being deleted.
    void Forget(const std::string& folder);

    // For a file that can't be read, and for one that can be read in part.
    void MoveAside(const std::string& path);
    void CopyAside(const std::string& path, std::span<const uint8_t> content);

    // On the thread that met it.
    Engine::Event<SaveTrouble> Trouble;

private:
    std::mutex& WriterOf(const std::string& path);
    std::optional<Bytes> Unwritten(const std::string& path) const;
    void WriteOrKeep(const std::string& path, Bytes content);

    std::array<std::mutex, 16> _writers;  // one writer a path
    mutable std::mutex _lock;
    std::map<std::string, Bytes> _unwritten;
};

}  // namespace Vantor::Cubora
