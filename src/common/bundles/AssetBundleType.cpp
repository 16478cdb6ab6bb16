/*
 * Builds the keys that name a bundle, including the shared one for the root.
 */
#include "common/bundles/AssetBundleType.h"

#include "engine/text/LowerCase.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

const BundleKey AssetBundleVariantType::Root = std::make_shared<AssetBundleVariantType>(AssetBundleType::Root);

AssetBundleVariantType::AssetBundleVariantType(Cubora::AssetBundleType bundleType, std::string variant)
    : AssetBundleType(bundleType), Variant(std::move(variant)) {
    const std::string name(Orbweave::NameOf(bundleType));
    if (name.empty()) throw std::out_of_range("bundleType");
    // BlockTextures with "Winter" becomes "blocktextures.winter", while Variant keeps its case.
    // The member is read because the parameter has been moved from.
    _fullName = Engine::LowerCase(Variant.empty() ? name : name + "." + Variant);
}

}  // namespace Vantor::Cubora
