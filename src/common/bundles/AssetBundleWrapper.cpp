#include "common/bundles/AssetBundleWrapper.h"

#include "engine/text/LowerCase.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

AssetBundleWrapper::AssetBundleWrapper(AssetBundleType bundleType, Engine::Ref<Engine::Bundle> bundle)
    : _type(bundleType), _variantsAllowed(false), _bundles{{MainKey, std::move(bundle)}} {}

AssetBundleWrapper::AssetBundleWrapper(AssetBundleType bundleType) : _type(bundleType), _variantsAllowed(true) {}

AssetBundleWrapper::~AssetBundleWrapper() {
    // Whoever still refers to one of the assets finds it gone.
    for (auto& [variant, bundle] : _bundles) {
        if (bundle) bundle->Release();
    }
}

void AssetBundleWrapper::AddVariant(Engine::Ref<Engine::Bundle> bundle, const std::string& variant) {
    if (!_variantsAllowed) return DebugVantor::Log("No variant allowed");
    if (!_bundles.emplace(variant, std::move(bundle)).second)
        throw std::logic_error("The variant is loaded already: " + variant);
}

std::string AssetBundleWrapper::FindPath(const std::string& variant, std::string assetName) const {
    const auto& paths = _bundles.at(variant)->AssetNames();
    assetName = Engine::LowerCase(std::move(assetName));
    if (std::find(paths.begin(), paths.end(), assetName) != paths.end()) return assetName;
    // A whole path without its extension: the kind of asset decides between files of one name.
    if (std::any_of(paths.begin(), paths.end(),
                    [&](const std::string& path) { return path.substr(0, path.rfind('.')) == assetName; }))
        return assetName;
    for (const std::string& path : paths) {
        std::string name = path.substr(path.rfind('/') + 1);
        name = name.substr(0, name.rfind('.'));
        if (!name.empty() && assetName.ends_with(name)) return path;
    }
    return {};
}

}  // namespace Vantor::Cubora
