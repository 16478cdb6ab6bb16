#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(AssetBundleType, int32_t, Root = 0, BiomeMusic = 1, Skins = 2, Entities = 3, Sounds = 4, BlockTextures = 5,
           BackgroundMusic = 6)
NAMED_ENUM(AssetBundleSource, int32_t, None = 0, Server = 1, Cache = 2, Local = 3)

class AssetBundleVariantType;
using BundleKey = std::shared_ptr<const AssetBundleVariantType>;

// One request for a bundle. Whoever listens for its end recognises it by the object, not by its value.
class AssetBundleVariantType {
public:
    // That of the bundle with the list of all others.
    static const BundleKey Root;

    // Throws for a type that doesn't exist.
    explicit AssetBundleVariantType(Cubora::AssetBundleType bundleType, std::string variant = "");

    const Cubora::AssetBundleType AssetBundleType;
    const std::string Variant;
    const std::string& ToString() const { return _fullName; }  // "blocktextures.winter"

private:
    std::string _fullName;
};

}  // namespace Vantor::Cubora
