/*
 * Answers requests for one bundle type from a map, where a single bundle sits under MainKey and
 * variants under their own names. Calls that name a variant pass AllowsVariant first, and both
 * forms share GetWithSubAssets.
 */
#include "common/bundles/AssetBundleWrapper.h"

#include "frame/DebugVantor.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

AssetBundleWrapper::AssetBundleWrapper(Engine::Ref<Engine::Bundle> bundle, AssetBundleType bundleType)
    : BundleType(bundleType), VariantsAllowed(false) {
    _bundles.try_emplace(MainKey, std::move(bundle));
}

AssetBundleWrapper::AssetBundleWrapper(AssetBundleType bundleType) : BundleType(bundleType), VariantsAllowed(true) {}

bool AssetBundleWrapper::AllowsVariant() const {
    if (!VariantsAllowed) DebugVantor::Log("No variant allowed for " + Orbweave::ToString(BundleType));
    return VariantsAllowed;
}

void AssetBundleWrapper::AddVariant(Engine::Ref<Engine::Bundle> bundle, const std::string& variant) {
    // On a wrapper for a single bundle the variant is dropped with a log line; a name that is held
    // already throws and leaves the earlier bundle in place.
    if (AllowsVariant() && !_bundles.try_emplace(variant, std::move(bundle)).second)
        throw Orbweave::ArgumentError("The variant is loaded already: " + variant);
}

bool AssetBundleWrapper::GetAssetWithSubAssets(const std::string& assetName, bool loadAssetIfRequired) {
    return GetWithSubAssets(MainKey, assetName, loadAssetIfRequired);
}

bool AssetBundleWrapper::GetAssetWithSubAssets(const std::string& variant, const std::string& assetName,
                                               bool loadAssetIfRequired) {
    return AllowsVariant() && GetWithSubAssets(variant, assetName, loadAssetIfRequired);
}

bool AssetBundleWrapper::GetWithSubAssets(const std::string& variant, const std::string& assetName, bool load) {
    // Throws std::out_of_range when the bundle or variant isn't held.
    BundleAssets& assets = _bundles.at(variant);
    const std::string path = assets.FindPath(assetName);
    if (path.empty()) return false;
    // Without loading, a known path is enough. Otherwise an atlas is tried first, then what is in
    // memory, and last a plain file.
    return !load || !assets.LoadSubAssets(path).empty() || assets.IsLoaded(path) ||
           assets.Get<Engine::FileAsset>(path, true);
}

}  // namespace Vantor::Cubora
