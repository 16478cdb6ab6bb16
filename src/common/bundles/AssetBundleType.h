#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace Vantor::Cubora {

enum class AssetBundleType : int32_t {
    Root = 0,
    BiomeMusic = 1,
    Skins = 2,
    Entities = 3,
    Sounds = 4,
    BlockTextures = 5,
    BackgroundMusic = 6
};

enum class AssetBundleSource : int32_t { None = 0, Server = 1, Cache = 2, Local = 3 };

// One request for a bundle. Whoever listens for its end recognises it by the object, not by its value.
class AssetBundleVariantType {
public:
    explicit AssetBundleVariantType(AssetBundleType type, std::string variant = "");
    const AssetBundleType Type;
    const std::string Variant;
    const std::string& ToString() const { return _fullName; }  // "blocktextures.winter"

private:
    std::string _fullName;
};
using BundleKey = std::shared_ptr<const AssetBundleVariantType>;

}  // namespace Vantor::Cubora
