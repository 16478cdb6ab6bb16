#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/resources/Bundle.h"

namespace Vantor::Cubora {

// One loaded bundle and what was taken from it. Its assets end with it. Main thread.
//
// A name means the asset of that path, with or without its extension; else the first whose bare name it equals or ends
// with: "SkarnPig" finds "entities/pig/skarnpig.json". The sub-assets of an atlas are its sprites; once they are loaded
// they have the path "<atlas>/<sprite>".
class BundleAssets {
public:
    explicit BundleAssets(Engine::Ref<Engine::Bundle> bundle) : _bundle(std::move(bundle)) {}
    ~BundleAssets();
    BundleAssets(const BundleAssets&) = delete;
    BundleAssets& operator=(const BundleAssets&) = delete;

    // Empty without such an asset.
    std::string FindPath(const std::string& assetName) const;
    // False only for an asset of the bundle that nobody has asked for yet.
    bool IsLoaded(const std::string& path) const;

    // Null without one of that kind.
    template <class T>
    Engine::Ref<T> Get(const std::string& path, bool loadIfRequired) {
        if (path.empty() || (!loadIfRequired && !IsLoaded(path))) return nullptr;
        if constexpr (std::is_same_v<T, Engine::Sprite>) {
            if (auto sprite = SubAsset(path)) return sprite;
        }
        Engine::Ref<T> asset = _bundle->Load<T>(path);
        if (asset) _loaded.insert(ListedName(path));
        return asset;
    }
    // None for anything but an atlas.
    std::vector<Engine::Ref<Engine::Sprite>> LoadSubAssets(const std::string& path);

private:
    Engine::Ref<Engine::Sprite> SubAsset(const std::string& path) const;
    Engine::Ref<Engine::Atlas> AtlasOf(const std::string& path) const;
    std::string_view ListedName(std::string_view path) const;

    Engine::Ref<Engine::Bundle> _bundle;
    std::set<std::string_view> _loaded;  // the bundle's own paths, without their extension
    std::map<std::string, Engine::Ref<Engine::Sprite>> _subAssets;
};

}  // namespace Vantor::Cubora
