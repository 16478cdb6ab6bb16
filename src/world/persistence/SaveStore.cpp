#include "world/persistence/SaveStore.h"

#include <filesystem>

#include "frame/DebugVantor.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

static SaveTrouble TroubleOf(const std::exception& error) {
    auto* failure = dynamic_cast<const std::system_error*>(&error);
    bool isFull = failure && (failure->code().value() == ENOSPC || failure->code().value() == EDQUOT);
    return isFull ? SaveTrouble::DiskFull : SaveTrouble::WriteFailed;
}

SaveStore::~SaveStore() {
    Trouble.Clear();
    Flush();
    if (!_unwritten.empty()) DebugVantor::LogError(std::to_string(_unwritten.size()) + " files couldn't be saved.");
}

std::mutex& SaveStore::WriterOf(const std::string& path) {
    return _writers[std::hash<std::string>()(path) % _writers.size()];
}

// By the path's writer.
void SaveStore::WriteOrKeep(const std::string& path, Bytes content) {
    try {
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        SafeFile::Write(path, content);
    } catch (const std::exception& error) {
        {
            std::lock_guard lock(_lock);
            _unwritten[path] = std::move(content);
        }
        Trouble.Raise(TroubleOf(error));
        throw;
    }
    std::lock_guard lock(_lock);
    _unwritten.erase(path);
}

void SaveStore::Write(const std::string& path, Bytes content) {
    std::lock_guard writer(WriterOf(path));
    WriteOrKeep(path, std::move(content));
}

void SaveStore::Flush() {
    std::vector<std::string> paths;
    {
        std::lock_guard lock(_lock);
        for (const auto& [path, content] : _unwritten) paths.push_back(path);
    }
    for (const std::string& path : paths) {
        std::lock_guard writer(WriterOf(path));
        try {
            if (auto content = Unwritten(path)) WriteOrKeep(path, std::move(*content));
        } catch (const std::exception&) {
            // It was logged when it failed first, and a smaller file may still fit.
        }
    }
}

std::optional<SaveStore::Bytes> SaveStore::Unwritten(const std::string& path) const {
    std::lock_guard lock(_lock);
    auto found = _unwritten.find(path);
    return found == _unwritten.end() ? std::nullopt : std::optional(found->second);
}

SaveStore::Bytes SaveStore::Read(const std::string& path) const {
    auto content = Unwritten(path);
    return content ? std::move(*content) : SafeFile::Read(path);
}

bool SaveStore::IsUnwritten(const std::string& path) const {
    std::lock_guard lock(_lock);
    return _unwritten.contains(path);
}

bool SaveStore::HasChunkFile(const std::string& path) const {
    if (IsUnwritten(path)) return true;
    std::error_code error;
    uintmax_t size = std::filesystem::file_size(path, error);
    if (error) return error != std::errc::no_such_file_or_directory;
    if (size == 0) DebugVantor::LogError("Chunk file size == 0 !!!" + path);
    return size > 0;
}

size_t SaveStore::UnwrittenCount() const {
    std::lock_guard lock(_lock);
    return _unwritten.size();
}

void SaveStore::Forget(const std::string& folder) {
    // A write that is under way would bring its file back.
    std::vector<std::unique_lock<std::mutex>> writers(_writers.begin(), _writers.end());
    std::lock_guard lock(_lock);
    std::erase_if(_unwritten, [inside = folder + "/"](const auto& file) { return file.first.starts_with(inside); });
}

void SaveStore::MoveAside(const std::string& path) {
    std::lock_guard writer(WriterOf(path));
    if (std::filesystem::exists(path)) {
        std::filesystem::rename(path, SafeFile::AsidePath(path));
        Trouble.Raise(SaveTrouble::DamagedFile);
    }
    std::lock_guard lock(_lock);
    _unwritten.erase(path);
}

void SaveStore::CopyAside(const std::string& path, std::span<const uint8_t> content) {
    Trouble.Raise(SaveTrouble::DamagedFile);
    Write(SafeFile::AsidePath(path), {content.begin(), content.end()});
}

}  // namespace Vantor::Cubora
