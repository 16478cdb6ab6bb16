/*
 * Finds assets in one bundle by loose, case-insensitive names and keeps track of what was loaded.
 * FindPath turns a name into the path that the other methods expect. LoadSubAssets files an
 * atlas's sprites under paths of their own, after which FindPath and SubAsset can find them.
 */
#include "common/bundles/BundleAssets.h"

#include "engine/text/LowerCase.h"

namespace Vantor::Cubora {

namespace {

std::string_view WithoutExtension(std::string_view path) {
    // Searching for the slash as well keeps a dot in a folder name from counting: "ui/icons.atlas"
    // gives "ui/icons", but "v1.2/icons" stays whole.
    const size_t last = path.find_last_of("./");
    return last != std::string_view::npos && path[last] == '.' ? path.substr(0, last) : path;
}

bool EndsWithBareName(std::string_view name, std::string_view path) {
    const std::string_view bare = WithoutExtension(path.substr(path.rfind('/') + 1));
    // The whole name need only end with the file's bare name, so "entities/pig/skarnpig" finds
    // "models/skarnpig.json". An empty bare name would match everything.
    return !bare.empty() && name.ends_with(bare);
}

}  // namespace

BundleAssets::~BundleAssets() {
    if (_bundle) _bundle->Release();
}

// Where the name has no extension the path gets none: the kind that is asked for decides between files of one name.
std::string BundleAssets::FindPath(const std::string& assetName) const {
    const std::string name = Engine::LowerCase(assetName);
    // Exact matches come first, since the looser search below takes the first file that fits.
    if (_subAssets.contains(name) || !ListedName(name).empty()) return name;
    for (const std::string& path : _bundle->AssetNames())
        if (EndsWithBareName(name, path)) return std::string(WithoutExtension(path));
    for (const auto& [path, sprite] : _subAssets)
        if (EndsWithBareName(name, path)) return path;
    return {};
}

// Empty for what the bundle doesn't list.
std::string_view BundleAssets::ListedName(std::string_view path) const {
    for (const std::string& listed : _bundle->AssetNames())
        if (listed == path || WithoutExtension(listed) == path) return WithoutExtension(listed);
    return {};
}

bool BundleAssets::IsLoaded(const std::string& path) const {
    const std::string_view name = ListedName(path);
    // A path that the bundle doesn't list can be a sprite from _subAssets, which is in memory
    // already.
    return name.empty() || _loaded.contains(name);
}

Engine::Ref<Engine::Sprite> BundleAssets::SubAsset(const std::string& path) const {
    const auto found = _subAssets.find(path);
    return found == _subAssets.end() ? nullptr : found->second;
}

Engine::Ref<Engine::Atlas> BundleAssets::AtlasOf(const std::string& path) const {
    for (const char* extension : {".atlas", ".json"}) {
        const std::string file = std::string(WithoutExtension(path)) + extension;
        // Templates are JSON files, too.
        const auto text = _bundle->Load<Engine::FileAsset>(file);
        if (text && text->Text().find("\"sprites\"") != std::string::npos) return _bundle->Load<Engine::Atlas>(file);
    }
    return nullptr;
}

std::vector<Engine::Ref<Engine::Sprite>> BundleAssets::LoadSubAssets(const std::string& path) {
    const auto atlas = AtlasOf(path);
    if (!atlas) return {};
    // Marks the atlas itself, so that IsLoaded holds for its path from now on.
    _loaded.insert(ListedName(path));
    // A sprite "Heart" of "ui/icons.atlas" is filed as "ui/icons/heart"; loading the atlas again
    // overwrites the same entries.
    for (const auto& sprite : atlas->Sprites())
        _subAssets[std::string(WithoutExtension(path)) + "/" + Engine::LowerCase(sprite->name)] = sprite;
    return atlas->Sprites();
}

}  // namespace Vantor::Cubora
