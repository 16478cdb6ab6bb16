/*
 * Opens bundles from a folder, a packed file or a web address, and keeps downloaded ones on disk.
 * In each form the files end up behind a FileSource that the bundle's Library owns, and loading
 * goes through that Library. A request runs as Send, then Done until it is true, then Result,
 * which checks the download, builds the bundle and hands its bytes to the cache.
 */
#include "engine/resources/Bundle.h"

#include <zlib.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Log.h"
#include "engine/resources/Library.h"

namespace Engine {

namespace {

namespace fs = std::filesystem;

// "IRONPACK", a count, then per file the lengths of path and content (little-endian, 32 bits); then all paths, then all
// contents.
constexpr char Magic[] = "IRONPACK";
constexpr size_t MagicSize = sizeof Magic - 1;

class PackSource : public FileSource {
public:
    // Throws on damaged packs.
    explicit PackSource(Bytes bytes) : _bytes(std::move(bytes)) {
        if (_bytes.size() < MagicSize + 4 || std::memcmp(_bytes.data(), Magic, MagicSize)) Damaged();
        size_t count = Number(MagicSize), table = MagicSize + 4;
        // Dividing the room that is left bounds the count before the table is read: a pack of 112
        // bytes has 100 after its header, so it can list at most 12 files.
        if (count > (_bytes.size() - table) / 8) Damaged();
        // A file takes 8 bytes in the table, and the contents begin where the last path ends. With
        // two paths of 5 and 7 bytes, the paths start at 28 and the contents at 40.
        size_t path = table + count * 8, content = path;
        for (size_t i = 0; i < count; i++) content += Number(table + i * 8);
        for (size_t i = 0; i < count; i++) {
            size_t pathSize = Number(table + i * 8), size = Number(table + i * 8 + 4);
            // The first test keeps the subtraction from wrapping below zero. For the first file it
            // also proves that the paths lie inside the pack, as they end where the contents
            // begin.
            if (content > _bytes.size() || size > _bytes.size() - content) Damaged();
            std::string name(reinterpret_cast<const char*>(_bytes.data()) + path, pathSize);
            _paths.push_back(name);
            _files.emplace(name, std::pair(content, size));
            path += pathSize;
            content += size;
        }
    }
    std::optional<Bytes> Read(const std::string& path) const override {
        auto file = _files.find(path);
        if (file == _files.end()) return std::nullopt;
        auto start = _bytes.begin() + static_cast<ptrdiff_t>(file->second.first);
        return Bytes(start, start + static_cast<ptrdiff_t>(file->second.second));
    }
    std::vector<std::string> Paths() const override { return _paths; }

private:
    [[noreturn]] static void Damaged() { throw std::runtime_error("The bundle is damaged"); }
    size_t Number(size_t at) const {
        // The bytes 44, 1, 0, 0 give 44 + 256 = 300. The cast keeps a high last byte out of an
        // int's sign bit. Callers make sure that four bytes are there.
        return _bytes[at] | _bytes[at + 1] << 8 | _bytes[at + 2] << 16 | static_cast<size_t>(_bytes[at + 3]) << 24;
    }
    Bytes _bytes;
    std::vector<std::string> _paths;
    std::unordered_map<std::string, std::pair<size_t, size_t>> _files;
};

std::string LocalPath(const std::string& address) {
    constexpr std::string_view Scheme = "file://";
    return address.starts_with(Scheme) ? address.substr(Scheme.size()) : "";
}

// Both names become one folder level below the cache, so none may be empty, step up or hold a
// slash.
bool SafeName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find('/') == std::string::npos;
}

// Keeps a downloaded bundle under its hash; other versions of it go, and the oldest bundles beyond the maximum.
void Keep(const std::string& name, const std::string& hash, const Bytes& bytes) {
    const BundleCache& cache = BundleCache::Current();
    if (cache.folder.empty() || !SafeName(name) || !SafeName(hash)) return;
    std::error_code error;
    fs::path target = fs::path(cache.folder) / name / hash;
    fs::remove_all(target.parent_path(), error);
    fs::create_directories(target, error);
    // Written under another name and renamed once complete, so "__data" doesn't appear half
    // written.
    std::ofstream file(target / "new", std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) return Log::Error("The bundle " + name + " can't be kept");
    fs::rename(target / "new", target / "__data", error);

    std::vector<std::pair<fs::file_time_type, fs::path>> files;
    int64_t total = 0;
    for (fs::recursive_directory_iterator entry(cache.folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (!entry->is_regular_file(error)) continue;
        total += static_cast<int64_t>(entry->file_size(error));
        files.emplace_back(entry->last_write_time(error), entry->path());
    }
    // Pairs sort by time first, so the loop starts with the oldest file. It ends as soon as the
    // total fits, or at the bundle just written, which stays even when it alone exceeds the
    // maximum.
    std::sort(files.begin(), files.end());
    for (const auto& [time, path] : files) {
        if (total <= cache.maximum || path == target / "__data") break;
        total -= static_cast<int64_t>(fs::file_size(path, error));
        fs::remove_all(path.parent_path(), error);
    }
}

}  // namespace

Bundle::Bundle(std::unique_ptr<FileSource> source) {
    for (std::string path : source->Paths()) {
        for (char& c : path) {
            if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
        }
        _names.push_back(path);
    }
    _library = std::make_unique<Library>(std::move(source));
}

// Stands here because the header only declares Library, and unique_ptr needs the whole type to
// delete it.
Bundle::~Bundle() = default;

Ref<Bundle> Bundle::Open(const std::string& path) {
    std::error_code error;
    if (fs::is_directory(path, error)) return Ref<Bundle>(new Bundle(std::make_unique<FolderSource>(path)));
    std::ifstream file(path, std::ios::binary);
    if (!file) return nullptr;
    return FromBytes(Bytes(std::istreambuf_iterator<char>(file), {}));
}

Ref<Bundle> Bundle::FromBytes(Bytes bytes) {
    try {
        return Ref<Bundle>(new Bundle(std::make_unique<PackSource>(std::move(bytes))));
    } catch (const std::runtime_error& error) {
        Log::Error(error.what());
        return nullptr;
    }
}

Ref<Asset> Bundle::LoadOf(const std::type_info& type, const std::string& name) {
    return _library->Load(type, name);
}
Ref<SceneObject> Bundle::LoadTemplate(const std::string& name) {
    return _library->LoadTemplate(name);
}
void Bundle::OnRelease() {
    _library->ReleaseAll();
}

BundleCache& BundleCache::Current() {
    static BundleCache cache;
    return cache;
}

BundleRequest::BundleRequest(const std::string& address, const std::string& hash, uint32_t crc)
    : _address(address), _hash(hash), _crc(crc) {}

// A local folder is opened at once and marked as taken, so Done is true without a request. Local
// files go through WebRequest as downloads do.
void BundleRequest::Send() {
    std::error_code error;
    if (fs::is_directory(LocalPath(_address), error)) {
        _taken = true;
        _bundle = Bundle::Open(LocalPath(_address));
        return;
    }
    _request = WebRequest::Get(_address);
    _request->Send();
}

void BundleRequest::Abort() {
    if (_request) _request->Abort();
}

bool BundleRequest::Done() const {
    return _taken || (_request && _request->Done());
}
// Before the request is done this gives null. The first call after that does the work; later ones
// return the same bundle, or null again after a failure.
Ref<Bundle> BundleRequest::Result() {
    if (_taken || !Done()) return _bundle;
    _taken = true;
    const WebResult& result = _request->Result();
    if (result.networkError || result.httpError) return nullptr;
    if (_crc && crc32(0, result.body.data(), static_cast<uInt>(result.body.size())) != _crc) {
        Log::Error("The bundle " + _address + " arrived damaged");
        return nullptr;
    }
    _bundle = Bundle::FromBytes(result.body);
    if (_bundle && !_hash.empty() && LocalPath(_address).empty()) {
        Keep(_address.substr(_address.rfind('/') + 1), _hash, result.body);
    }
    return _bundle;
}

}  // namespace Engine
