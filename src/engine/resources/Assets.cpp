/*
 * Finds resources by name, loads them and keeps them for the next call. Each Library indexes the
 * paths of one FileSource in lower case and caches assets by type and path, and templates by path.
 * The functions in Assets go through FirstOf, which asks the libraries on the `inside` stack
 * before the program's own, so that what a bundle's file refers to is sought in that bundle first.
 * Open must have made `folder` before the functions that use it directly, such as NamesIn and
 * UnloadUnused.
 */
#include "engine/resources/Assets.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/core/Loop.h"
#include "engine/resources/Json.h"
#include "engine/resources/Library.h"
#include "engine/resources/TemplateReader.h"
#include "engine/text/LowerCase.h"

namespace Engine {

namespace {

using Json = nlohmann::json;

std::unique_ptr<Library> folder;  // the program's own resources

// A static inside a function, because other .cpp files register their loaders while statics are
// being set up, perhaps before this file's own statics exist.
std::unordered_map<std::type_index, AssetLoader>& Loaders() {
    static std::unordered_map<std::type_index, AssetLoader> loaders;
    return loaders;
}

// What is loaded from a bundle finds the bundle's other assets first.
std::vector<Library*> inside;
// Popping in the destructor keeps the stack right on early returns and exceptions in Load,
// LoadTemplate and CheckAll.
struct Inside {
    explicit Inside(Library* library) { inside.push_back(library); }
    ~Inside() { inside.pop_back(); }
};

void Open(const Options& options) {
    folder = std::make_unique<Library>(std::make_unique<FolderSource>(options.assets));
}
void Close() {
    folder.reset();
}
[[maybe_unused]] const bool AssetsRegistered = RegisterSystem({Phase::Events, -100, Open, nullptr, Close});

std::string Extension(const std::string& path) {
    size_t dot = path.rfind('.');
    return dot == std::string::npos ? "" : LowerCase(path.substr(dot));
}

bool Among(const std::string& path, const std::vector<std::string>& extensions) {
    return extensions.empty() || std::find(extensions.begin(), extensions.end(), Extension(path)) != extensions.end();
}

std::optional<Json> ReadJson(const FileSource& source, const std::string& path) {
    auto bytes = source.Read(path);
    if (!bytes) return std::nullopt;
    Json json = ParseJson({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
    if (json.is_discarded()) {
        Log::Error("The file " + path + " is damaged");
        return std::nullopt;
    }
    return json;
}

// Puts the file's path before each problem and resolves references to templates: "@Enemies/Boss"
// loads the template "Enemies/Boss", and text without "@" gives null.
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

// Asks the libraries from the innermost out, the program's own last.
template <class Function>
auto FirstOf(Function ask) -> decltype(ask(*folder)) {
    AssertMainThread();
    for (auto library = inside.rbegin(); library != inside.rend(); ++library) {
        if (auto found = ask(**library)) return found;
    }
    if (folder) return ask(*folder);
    return {};
}

}  // namespace

// Outlasts the program's last library.
static std::vector<const Library*>& AllLibraries() {
    // On the heap and not deleted, because the library in `folder` may be destroyed during exit,
    // when a plain static vector could already be gone and the destructor still has to erase
    // itself from it.
    static auto& all = *new std::vector<const Library*>;
    return all;
}

Library::Library(std::unique_ptr<FileSource> source) : _source(std::move(source)) {
    AllLibraries().push_back(this);
    for (const std::string& path : _source->Paths()) {
        std::string name = LowerCase(path);
        _exact.emplace(name, path);
        size_t dot = name.rfind('.'), slash = name.rfind('/');
        // The path without its extension is a second key: "UI/Icon.png" is also found as
        // "ui/icon". The dot must lie past the first character of the file name. In "ui/.hidden"
        // the slash is at 2 and the dot at 3, so 3 > 3 fails and no such key is made.
        if (dot != std::string::npos && dot > (slash == std::string::npos ? 0 : slash + 1)) {
            _bare.emplace(name.substr(0, dot), path);
        }
    }
}

Library::~Library() {
    std::erase(AllLibraries(), this);
    ReleaseAll();
}

std::vector<Asset*> Library::LoadedAssets() {
    std::vector<Asset*> assets;
    for (const Library* library : AllLibraries())
        for (const auto& [key, asset] : library->_loaded)
            if (asset) assets.push_back(asset.Get());
    return assets;
}

std::vector<SceneObject*> Library::LoadedTemplates() {
    std::vector<SceneObject*> roots;
    for (const Library* library : AllLibraries())
        for (const auto& [name, root] : library->_templates)
            if (root) roots.push_back(root);
    return roots;
}

// Empties each map before touching its contents, so code that runs during a deletion meets no
// half-deleted entries. Templates go before the assets that they may use.
void Library::ReleaseAll() {
    for (auto& [name, root] : std::exchange(_templates, {})) {
        if (root) TemplateReader::Delete(root);
    }
    for (auto& [key, asset] : std::exchange(_loaded, {})) {
        if (asset) asset->Release();
    }
}

// The file that a name means; with several, the one whose extension comes first in the list.
std::string Library::FindPath(const std::string& name, const std::vector<std::string>& extensions) const {
    if (name.empty()) return {};
    std::string key = LowerCase(name), best;
    // Starts worse than any place in the list. With {".png", ".jpg"} it is 3; "icon.jpg" lowers it
    // to 1, then "icon.png" to 0 and wins. Equal ranks go to the path that sorts first, so the
    // order of the index doesn't matter.
    size_t rank = extensions.size() + 1;
    auto consider = [&](const std::string& path) {
        size_t at = std::find(extensions.begin(), extensions.end(), Extension(path)) - extensions.begin();
        if ((at < extensions.size() || extensions.empty()) && (at < rank || (at == rank && path < best))) {
            rank = at;
            best = path;
        }
    };
    // A name with its extension is tried first. If that extension isn't wanted, the name may still
    // be a bare one: "icon.json" with {".png"} finds "icon.json.png".
    if (auto found = _exact.find(key); found != _exact.end()) consider(found->second);
    if (!best.empty()) return best;
    auto [first, last] = _bare.equal_range(key);
    for (; first != last; ++first) consider(first->second);
    return best;
}

std::vector<std::string> Library::PathsIn(const std::string& folder, const std::vector<std::string>& extensions) const {
    // The slash keeps "ui" from matching "uiold/a.png"; files in subfolders are included.
    std::string prefix = LowerCase(folder) + "/";
    std::vector<std::string> paths;
    for (const auto& [lower, path] : _exact) {
        if (lower.starts_with(prefix) && Among(path, extensions)) paths.push_back(path);
    }
    std::sort(paths.begin(), paths.end());
    return paths;
}

// Null without a message means that no file fits the name; null with one means that the loader
// gave nothing. A type without a loader is a programming error and throws.
Ref<Asset> Library::Load(const std::type_info& type, const std::string& name) {
    auto loader = Loaders().find(type);
    if (loader == Loaders().end()) throw std::logic_error(std::string("No loader for assets of type ") + type.name());
    std::string path = FindPath(name, loader->second.extensions);
    if (path.empty()) return nullptr;
    auto key = std::pair(std::type_index(type), path);
    if (auto known = _loaded.find(key); known != _loaded.end() && known->second) return known->second;
    Inside here(this);
    Ref<Asset> asset;
    Guarded(nullptr, [&] { asset = loader->second.load(*_source, path); });
    if (!asset) {
        Log::Error("The file " + path + " can't be loaded");
        return nullptr;
    }
    if (asset->name.empty()) asset->name = std::filesystem::path(path).stem().string();
    // Stored after success alone, so a failed file is tried again at the next call.
    _loaded[key] = asset;
    return asset;
}

Ref<SceneObject> Library::LoadTemplate(const std::string& name) {
    std::string path = FindPath(name, {".json"});
    if (path.empty()) return nullptr;
    if (auto known = _templates.find(path); known != _templates.end()) return known->second;
    constexpr size_t MostNestedTemplates = 32;
    // `_reading` holds the paths now being read, outermost first. If a.json contains b.json and
    // that asks for a.json, the path is found here and null ends the recursion.
    if (_reading.size() > MostNestedTemplates || std::find(_reading.begin(), _reading.end(), path) != _reading.end()) {
        Log::Error("The template " + name + " contains itself");
        return nullptr;
    }
    auto json = ReadJson(*_source, path);
    if (!json) return nullptr;
    std::vector<std::string> problems;
    Inside here(this);
    _reading.push_back(path);
    SceneObject* root = TemplateReader(path.substr(0, path.rfind('.')), problems).Read(*json);
    _reading.pop_back();
    Tell(problems);
    _templates[path] = root;
    return root;
}

void Library::UnloadUnused() {
    // The library and the asset itself are the last two holders.
    std::erase_if(_loaded, [](const auto& entry) {
        // A third holder keeps an asset. One that is held by another asset leaving in this same
        // pass may stay until the next call. Templates aren't touched.
        return !entry.second || entry.second->Handle()->holders.load(std::memory_order_acquire) <= 2;
    });
}

bool Assets::RegisterLoader(const std::type_info& type, AssetLoader loader) {
    return Loaders().emplace(type, std::move(loader)).second;
}

Ref<Asset> Assets::LoadOf(const std::type_info& type, const std::string& name) {
    return FirstOf([&](Library& library) { return library.Load(type, name); });
}

Ref<SceneObject> Assets::LoadTemplate(const std::string& name) {
    return FirstOf([&](Library& library) { return library.LoadTemplate(name); });
}

Ref<SceneObject> Assets::ParseTemplate(const std::string& text, const std::string& name,
                                       std::vector<std::string>* problems) {
    Json json = ParseJson(text);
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
    if (root) folder->Own(root);
    return root;
}

// Fills the caller's object on each call; nothing is cached. False leaves `data` untouched and
// lets FirstOf ask the next library, while problems in single fields are logged and the result is
// still true.
bool Assets::ReadData(DataAsset& data, const std::string& name) {
    return FirstOf([&](Library& library) {
        std::string path = library.FindPath(name, {".json"});
        if (path.empty()) return false;
        auto json = ReadJson(library.Source(), path);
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
    });
}

std::vector<std::string> Assets::NamesIn(const std::string& name, const std::type_info& type) {
    static const std::vector<std::string> text{".json"};
    auto loader = Loaders().find(type);
    // Asks the program's own folder and no bundle. Types without a loader, such as data assets and
    // templates, are taken to be .json. The paths keep their extension, so a later Load matches
    // them by full name.
    return folder->PathsIn(name, loader == Loaders().end() ? text : loader->second.extensions);
}

std::optional<std::string> Assets::LoadText(const std::string& name) {
    auto file = Load<FileAsset>(name);
    if (!file) return std::nullopt;
    return file->Text();
}

void Assets::UnloadUnused() {
    AssertMainThread();
    folder->UnloadUnused();
}

// Opens every template of a source.
static void Check(const FileSource& source, bool (*wanted)(const std::string& path), std::vector<std::string>& all) {
    for (const std::string& path : source.Paths()) {
        if (Extension(path) != ".json" || !wanted(path)) continue;
        auto json = ReadJson(source, path);
        if (!json) {
            all.push_back(path + ": damaged");
            continue;
        }
        // Other data has neither; its own kind checks it.
        bool isTemplate = json->is_object() &&
                          (json->contains("components") || json->contains("children") || json->contains("template"));
        if (!isTemplate) continue;
        std::vector<std::string> problems;
        // Reads past the library's cache and deletes the result at once, since the problems are
        // all that is wanted.
        SceneObject* root = TemplateReader(path.substr(0, path.rfind('.')), problems).Read(*json);
        if (root) TemplateReader::Delete(root);
        all.insert(all.end(), problems.begin(), problems.end());
    }
}

std::vector<std::string> Assets::CheckAll() {
    std::vector<std::string> all;
    Check(
        folder->Source(), [](const std::string& path) { return !path.starts_with("StreamingAssets/"); }, all);
    // Bundles find their own assets.
    std::error_code error;
    // With the error code a missing folder gives an empty loop instead of an exception.
    for (const auto& entry :
         std::filesystem::directory_iterator(Loop::Get().options.assets + "/StreamingAssets", error)) {
        if (!entry.is_directory()) continue;
        Library bundle(std::make_unique<FolderSource>(entry.path().string()));
        // Declared after `bundle` and so destroyed before it: the stack doesn't keep a library
        // that is gone.
        Inside here(&bundle);
        Check(
            bundle.Source(), [](const std::string&) { return true; }, all);
    }
    return all;
}

}  // namespace Engine
