#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Whole files, written so that a crash, a full disk or a kill leaves either the old content or the new. Any thread, but
// one writer a file.
class SafeFile {
public:
    // Beside the file first, then moved into its place. Throws, and leaves the old file, on any failure.
    static void Write(const std::string& path, std::span<const uint8_t> bytes);
    // Files of one folder, by their names: whatever happens, all of them are new or all are old. After an interruption
    // that is so once FinishTogether was called. Throws on any failure, then it goes on with the next call of either.
    static void WriteTogether(const std::string& folder, const std::map<std::string, std::vector<uint8_t>>& files);
    // Before such files are read.
    static void FinishTogether(const std::string& folder);
    // Throws when the file is missing or longer than `limit`.
    static std::vector<uint8_t> Read(const std::string& path, size_t limit = 256u << 20);
    static std::string ReadText(const std::string& path);
    // Whether a failure says nothing of the file's content: no descriptors, no memory, no access. Such a file stays,
    // nothing takes its place, and it is tried again.
    static bool IsErrorOfSystem(const std::exception& error);
    // Where a file that can't be read is kept: under the next free number when an older one is kept already.
    static std::string AsidePath(const std::string& path);
    // Whether a file's name says that it is such a one, or was never finished.
    static bool IsLeftover(const std::string& name);
    // Whether one of the files that are kept there has this content.
    static bool IsKeptAside(const std::string& path, std::span<const uint8_t> bytes);

    // Called before each step of a write ("open", "write", "flush", "close", "rename"; of several files also "folder",
    // "commit", "move" and "remove"); tests throw in it.
    static inline std::function<void(const char* step)> BeforeStep;
};

}  // namespace Vantor::Cubora
