#include "engine/resources/Assets.h"

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <typeindex>

#include "engine/core/Loop.h"
#include "engine/resources/TemplateReader.h"

namespace Engine {

namespace {

using Json = nlohmann::json;
constexpr size_t LargestFile = 256u << 20;

std::string Lower(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    }
    return text;
}

class FolderSource : public FileSource {
public:
    explicit FolderSource(const std::string& folder) : _folder(folder) {
        std::error_code error;
        for (std::filesystem::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
             entry.increment(error)) {
            if (entry->is_regular_file(error)) {
                _paths.push_back(std::filesystem::relative(entry->path(), folder, error).generic_string());
            }
        }
        std::sort(_paths.begin(), _paths.end());
    }
    std::optional<Bytes> Read(const std::string& path) const override {
        std::ifstream file(_folder + "/" + path, std::ios::binary | std::ios::ate);
        if (!file) return std::nullopt;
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
    std::vector<std::string> Paths() const override { return _paths; }

private:
    std::string _folder;
    std::vector<std::string> _paths;
};

// The asset folder and what was loaded from it.
struct Library {
    std::unique_ptr<FolderSource> source;
    // By lower-case path with the extension, and without the last one.
    std::unordered_map<std::string, std::string> exact;
    std::unordered_multimap<std::string, std::string> bare;
    std::map<std::pair<std::type_index, std::string>, Ref<Asset>> loaded;
    std::unordered_map<std::string, SceneObject*> templates;
    std::vector<std::string> reading;  // templates that are being read: none may contain itself
};

std::unique_ptr<Library> library;

std::unordered_map<std::type_index, AssetLoader>& Loaders() {
    static std::unordered_map<std::type_index, AssetLoader> loaders;
    return loaders;
}

void Open(const Options& options) {
    library = std::make_unique<Library>();
    library->source = std::make_unique<FolderSource>(options.assets);
    for (const std::string& path : library->source->Paths()) {
        std::string name = Lower(path);
        library->exact.emplace(name, path);
        size_t dot = name.rfind('.');
        if (dot != std::string::npos && dot > name.rfind('/') + 1) library->bare.emplace(name.substr(0, dot), path);
    }
}

void Close() {
    for (auto& [name, root] : library->templates) {
        if (root) TemplateReader::Delete(root);
    }
    library->loaded.clear();
    library.reset();
}

[[maybe_unused]] const bool registered = RegisterSystem({Phase::Events, -100, Open, nullptr, Close});

std::string Extension(const std::string& path) {
    size_t dot = path.rfind('.');
    return dot == std::string::npos ? "" : Lower(path.substr(dot));
}

// The file that a name means; with several, the one whose extension comes first in the list.
std::string FindPath(const std::string& name, const std::vector<std::string>& extensions) {
    if (!library || name.empty()) return {};
    std::string key = Lower(name), best;
    size_t rank = extensions.size() + 1;
    auto consider = [&](const std::string& path) {
        size_t at = std::find(extensions.begin(), extensions.end(), Extension(path)) - extensions.begin();
        if ((at < extensions.size() || extensions.empty()) && (at < rank || (at == rank && path < best))) {
            rank = at;
            best = path;
        }
    };
    if (auto found = library->exact.find(key); found != library->exact.end()) consider(found->second);
    if (!best.empty()) return best;
    auto [first, last] = library->bare.equal_range(key);
    for (; first != last; ++first) consider(first->second);
    return best;
}

std::optional<Json> ReadJson(const std::string& path) {
    auto bytes = library->source->Read(path);
    if (!bytes) return std::nullopt;
    Json json = Json::parse(bytes->begin(), bytes->end(), nullptr, false, true);
    if (json.is_discarded()) {
        Log::Error("The file " + path + " is damaged");
        return std::nullopt;
    }
    return json;
}

struct DataReader : FieldReader {
    std::string name;
    std::vector<std::string>& problems;
    DataReader(std::string name, std::vector<std::string>& problems) : name(std::move(name)), problems(problems) {}
    void Problem(const std::string& what) override { problems.push_back(name + ": " + what); }
    SceneObject* FindObject(const std::string& path) override {
        return path.starts_with('@') ? Assets::LoadTemplate(path.substr(1)).Get() : nullptr;
    }
};

void Tell(const std::vector<std::string>& problems) {
    for (const auto& problem : problems) Log::Error(problem);
}

Ref<Asset> LoadFile(const FileSource& source, const std::string& path) {
    auto bytes = source.Read(path);
    if (!bytes) return nullptr;
    auto file = Make<FileAsset>();
    file->bytes = std::move(*bytes);
    return file;
}
[[maybe_unused]] const bool fileLoader = Assets::RegisterLoader(typeid(FileAsset), {{}, LoadFile});

}  // namespace

bool Assets::RegisterLoader(const std::type_info& type, AssetLoader loader) {
    return Loaders().emplace(type, std::move(loader)).second;
}

Ref<Asset> Assets::LoadOf(const std::type_info& type, const std::string& name) {
    AssertMainThread();
    auto loader = Loaders().find(type);
    if (loader == Loaders().end()) throw std::logic_error(std::string("No loader for assets of type ") + type.name());
    std::string path = FindPath(name, loader->second.extensions);
    if (path.empty()) return nullptr;
    auto key = std::pair(std::type_index(type), path);
    if (auto known = library->loaded.find(key); known != library->loaded.end() && known->second) return known->second;
    Ref<Asset> asset;
    Guarded(nullptr, [&] { asset = loader->second.load(*library->source, path); });
    if (!asset) {
        Log::Error("The file " + path + " can't be loaded");
        return nullptr;
    }
    if (asset->name.empty()) asset->name = std::filesystem::path(path).stem().string();
    library->loaded[key] = asset;
    return asset;
}

Ref<SceneObject> Assets::LoadTemplate(const std::string& name) {
    AssertMainThread();
    std::string path = FindPath(name, {".json"});
    if (path.empty()) return nullptr;
    if (auto known = library->templates.find(path); known != library->templates.end()) return known->second;
    if (std::find(library->reading.begin(), library->reading.end(), path) != library->reading.end()) {
        Log::Error("The template " + name + " contains itself");
        return nullptr;
    }
    auto json = ReadJson(path);
    if (!json) return nullptr;
    std::vector<std::string> problems;
    library->reading.push_back(path);
    SceneObject* root = TemplateReader(path.substr(0, path.rfind('.')), problems).Read(*json);
    library->reading.pop_back();
    Tell(problems);
    library->templates[path] = root;
    return root;
}

Ref<SceneObject> Assets::ParseTemplate(const std::string& text, const std::string& name, std::vector<std::string>* problems) {
    Json json = Json::parse(text, nullptr, false, true);
    std::vector<std::string> found;
    SceneObject* root = nullptr;
    if (json.is_discarded()) {
        found.push_back(name + ": not a template");
    } else {
        root = TemplateReader(name, found).Read(json);
    }
    if (problems) {
        *problems = found;
    } else {
        Tell(found);
    }
    if (root) library->templates["\n" + std::to_string(library->templates.size())] = root;
    return root;
}

bool Assets::ReadData(DataAsset& data, const std::string& name) {
    std::string path = FindPath(name, {".json"});
    if (path.empty()) return false;
    auto json = ReadJson(path);
    if (!json) return false;
    std::vector<std::string> problems;
    DataReader reader(path, problems);
    FieldList fields(&data);
    data.Fields(fields);
    fields.Read(*json, &data, reader);
    fields.CheckRequired(&data, reader);
    data.name = std::filesystem::path(path).stem().string();
    Tell(problems);
    return true;
}

std::vector<std::string> Assets::NamesIn(const std::string& folder, const std::type_info& type) {
    static const std::vector<std::string> text{".json"};
    auto loader = Loaders().find(type);
    const auto& extensions = loader == Loaders().end() ? text : loader->second.extensions;
    std::string prefix = Lower(folder) + "/";
    std::vector<std::string> names;
    for (const auto& [lower, path] : library->exact) {
        if (!lower.starts_with(prefix)) continue;
        if (extensions.empty() || std::find(extensions.begin(), extensions.end(), Extension(path)) != extensions.end()) {
            names.push_back(path);
        }
    }
    std::sort(names.begin(), names.end());
    return names;
}

std::optional<std::string> Assets::LoadText(const std::string& name) {
    auto file = Load<FileAsset>(name);
    if (!file) return std::nullopt;
    return file->Text();
}

void Assets::UnloadUnused() {
    AssertMainThread();
    // The library and the asset itself are the last two holders.
    std::erase_if(library->loaded, [](const auto& entry) {
        return !entry.second || entry.second->Handle()->holders.load(std::memory_order_acquire) <= 2;
    });
}

std::vector<std::string> Assets::CheckAll() {
    std::vector<std::string> all;
    for (const std::string& path : library->source->Paths()) {
        if (Extension(path) != ".json") continue;
        auto json = ReadJson(path);
        if (!json) {
            all.push_back(path + ": damaged");
            continue;
        }
        // Other data has neither; its own kind checks it.
        if (!json->is_object() || (!json->contains("components") && !json->contains("children") && !json->contains("template"))) continue;
        std::vector<std::string> problems;
        SceneObject* root = TemplateReader(path.substr(0, path.rfind('.')), problems).Read(*json);
        if (root) TemplateReader::Delete(root);
        all.insert(all.end(), problems.begin(), problems.end());
    }
    return all;
}

}  // namespace Engine
