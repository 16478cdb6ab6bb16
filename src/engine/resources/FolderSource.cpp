/*
 * Serves the files below one folder to a Library: the constructor lists them once, and Read opens
 * one by its relative path.
 */
#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/resources/Library.h"

namespace Engine {

constexpr size_t LargestFile = 256u << 20;

FolderSource::FolderSource(const std::string& folder) : _folder(folder) {
    namespace fs = std::filesystem;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        if (entry->is_regular_file(error)) _paths.push_back(entry->path().lexically_relative(folder).generic_string());
    }
    // Directory iteration has no set order; sorting gives the same list on each run.
    std::sort(_paths.begin(), _paths.end());
}

std::optional<Bytes> FolderSource::Read(const std::string& path) const {
    std::ifstream file(_folder + "/" + path, std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    // The file was opened at its end, so the position is its size. A failure gives -1, which
    // becomes a huge size_t and is refused as too large.
    auto size = static_cast<size_t>(file.tellg());
    if (size > LargestFile) {
        Log::Error("The file " + path + " is too large");
        return std::nullopt;
    }
    Bytes bytes(size);
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(size));
    if (!file) return std::nullopt;
    return bytes;
}

}  // namespace Engine
