#pragma once
#include <map>
#include <string>
#include <vector>

#include "common/bundles/AssetBundleType.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Bundle.h"

namespace Vantor::Cubora {

// The loaded bundles of one type: a single one, or one per variant. Finds assets by short names: "SkarnPig" means
// "entities/pig/skarnpig.json". Main thread.
class AssetBundleWrapper {
public:
    static constexpr const char* MainKey = "root";

    AssetBundleWrapper(AssetBundleType bundleType, Engine::Ref<Engine::Bundle> bundle);
    explicit AssetBundleWrapper(AssetBundleType bundleType);  // for variants
    ~AssetBundleWrapper();
    AssetBundleWrapper(const AssetBundleWrapper&) = delete;
    AssetBundleWrapper& operator=(const AssetBundleWrapper&) = delete;

    AssetBundleType BundleType() const { return _type; }
    bool VariantsAllowed() const { return _variantsAllowed; }
    void AddVariant(Engine::Ref<Engine::Bundle> bundle, const std::string& variant);
    bool IsLoaded() const { return !_bundles.empty(); }
    bool IsVariantLoaded(const std::string& variant) const { return !_variantsAllowed || _bundles.contains(variant); }

    template <class T>
    Engine::Ref<T> GetAsset(const std::string& assetName, const std::string& variant = MainKey) const {
        std::string path = FindPath(variant, assetName);
        return path.empty() ? nullptr : _bundles.at(variant)->Load<T>(path);
    }
    // Appends the asset, and those beside it that belong to it.
    template <class T>
    void GetAssets(const std::string& assetName, std::vector<Engine::Ref<T>>& assets, bool withSubAssets,
                   const std::string& variant = MainKey) const {
        std::string path = FindPath(variant, assetName);
        if (path.empty()) return;
        if constexpr (std::is_same_v<T, Engine::Sprite>) {
            if (auto atlas = withSubAssets ? _bundles.at(variant)->template Load<Engine::Atlas>(path) : nullptr) {
                assets.insert(assets.end(), atlas->Sprites().begin(), atlas->Sprites().end());
                return;
            }
        }
        if (auto asset = _bundles.at(variant)->template Load<T>(path)) assets.push_back(std::move(asset));
    }
    // An exact name, with or without its extension, else the first listed asset whose bare name the request equals or
    // ends with; empty without one.
    std::string FindPath(const std::string& variant, std::string assetName) const;

private:
    AssetBundleType _type;
    bool _variantsAllowed;
    std::map<std::string, Engine::Ref<Engine::Bundle>> _bundles;
};

}  // namespace Vantor::Cubora
