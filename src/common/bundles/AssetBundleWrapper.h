#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "common/bundles/AssetBundleType.h"
#include "common/bundles/BundleAssets.h"
#include "engine/core/Routine.h"

namespace Vantor::Cubora {

// Where a request that takes frames leaves what it found.
template <class T>
using AssetList = std::shared_ptr<std::vector<Engine::Ref<T>>>;

// The loaded bundles of one type: a single one, or one per variant. Asking a single one for a variant finds nothing;
// asking for a variant that isn't held throws. Held by a shared_ptr. Main thread.
class AssetBundleWrapper : public std::enable_shared_from_this<AssetBundleWrapper> {
public:
    static constexpr const char* MainKey = "root";

    AssetBundleWrapper(Engine::Ref<Engine::Bundle> bundle, AssetBundleType bundleType);
    explicit AssetBundleWrapper(AssetBundleType bundleType);  // for variants

    const AssetBundleType BundleType;
    const bool VariantsAllowed;

    void AddVariant(Engine::Ref<Engine::Bundle> bundle, const std::string& variant);
    bool IsLoaded() const { return !_bundles.empty(); }
    bool IsVariantLoaded(const std::string& variant) const { return !VariantsAllowed || _bundles.contains(variant); }
    bool AssetLoaded(const std::string& variant, const std::string& assetPath) const {  // spare
        return _bundles.at(variant).IsLoaded(assetPath);
    }
    // Whoever still refers to one of the assets finds it gone.
    void UnloadAllAssets(const std::string& variant) { _bundles.erase(variant); }  // spare
    void Dispose() { _bundles.clear(); }

    // Without `loadAssetIfRequired` only what was loaded before is found.
    template <class T>
    Engine::Ref<T> GetAsset(const std::string& assetName, bool loadAssetIfRequired) {
        return Get<T>(MainKey, assetName, loadAssetIfRequired);
    }
    template <class T>
    Engine::Ref<T> GetAsset(const std::string& variant, const std::string& assetName, bool loadAssetIfRequired) {
        return AllowsVariant() ? Get<T>(variant, assetName, loadAssetIfRequired) : nullptr;
    }

    // Whether the asset is there; its sub-assets can be asked for by their names afterwards.
    bool GetAssetWithSubAssets(const std::string& assetName, bool loadAssetIfRequired);
    bool GetAssetWithSubAssets(const std::string& variant, const std::string& assetName,
                               bool loadAssetIfRequired);  // spare

    // Routines that append the asset to the list, and nothing on failure. Who asks an atlas for sprites
    // `withSubAssets` gets all of them.
    template <class T>
    Engine::Routine GetAssetAsync(std::string assetName, AssetList<T> outAsset, bool loadAssetIfRequired,
                                  bool withSubAssets) {
        return GetAsync<T>(shared_from_this(), MainKey, assetName, outAsset, loadAssetIfRequired, withSubAssets);
    }
    template <class T>
    Engine::Routine GetAssetAsync(std::string variant, std::string assetName, AssetList<T> outAsset,
                                  bool loadAssetIfRequired, bool withSubAssets) {
        if (!AllowsVariant()) return Nothing();
        return GetAsync<T>(shared_from_this(), variant, assetName, outAsset, loadAssetIfRequired, withSubAssets);
    }

private:
    bool AllowsVariant() const;
    bool GetWithSubAssets(const std::string& variant, const std::string& assetName, bool load);
    static Engine::Routine Nothing() { co_return; }  // spare

    template <class T>
    Engine::Ref<T> Get(const std::string& variant, const std::string& assetName, bool load) {
        BundleAssets& assets = _bundles.at(variant);
        return assets.Get<T>(assets.FindPath(assetName), load);
    }

    template <class T>
    static Engine::Routine GetAsync(std::shared_ptr<AssetBundleWrapper> self, std::string variant,
                                    std::string assetName, AssetList<T> outAsset, bool load, bool withSubAssets) {
        if (!self->IsLoaded()) co_return;
        const std::string path = self->_bundles.at(variant).FindPath(assetName);
        if (path.empty()) co_return;
        if (!self->AssetLoaded(variant, path)) {
            if (!load) co_return;
            co_yield Engine::NextFrame;
            if (!self->_bundles.contains(variant)) co_return;  // unloaded meanwhile
        }
        Append(self->_bundles.at(variant), path, *outAsset, withSubAssets);
    }

    template <class T>
    static void Append(BundleAssets& assets, const std::string& path, std::vector<Engine::Ref<T>>& list,
                       bool withSubAssets) {
        if (withSubAssets) {
            const auto sprites = assets.LoadSubAssets(path);
            if constexpr (std::is_same_v<T, Engine::Sprite>) {
                list.insert(list.end(), sprites.begin(), sprites.end());
                if (!sprites.empty()) return;
            }
        }
        if (auto asset = assets.Get<T>(path, true)) list.push_back(std::move(asset));
    }

    std::map<std::string, BundleAssets> _bundles;
};

}  // namespace Vantor::Cubora
