/*
 * Turns one record of the skin pack into a skin. The plain values are copied at once, while each
 * picture is kept as a loader and a path, so nothing is fetched from the bundle until a getter
 * asks for it.
 */
#include "player/avatar/SkinMapValue.h"

#include "common/bundles/AssetBundleManager.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/SkinPackMap.h"

namespace Vantor::Cubora {

namespace {

constexpr const char* ExportAtlas = "Cubora_skin_atlas";

template <class T>
Engine::Ref<T> LoadSkinAsset(std::string path) {
    return AssetBundleManager::Instance().GetAssetFromBundle<T>(AssetBundleType::Skins, path);
}

Engine::Ref<Engine::Sprite> LoadExportSprite(std::string path) {
    if (auto sprite = LoadSkinAsset<Engine::Sprite>(path)) return sprite;
    // The sprite may be part of the atlas, so the atlas is loaded with its sub-assets before the
    // same path is tried again.
    if (!AssetBundleManager::Instance().GetAssetWithSubAssetsFromBundle(AssetBundleType::Skins, ExportAtlas))
        return nullptr;
    return LoadSkinAsset<Engine::Sprite>(path);
}

}  // namespace

SkinId::SkinId(const SkinMapValue& skin) : SkinId(skin.Id(), skin.Gender()) {}

SkinMapValue::SkinMapValue(const SkinPackMapData& record)
    : _id(record.Id),
      _gender(record.Gender),
      _version(record.Version),
      _hairColor(record.HairColor),
      _texture(LoadSkinAsset<Engine::Texture>, record.TexturePath),
      _preview(LoadSkinAsset<Engine::Sprite>, record.SpritePath),
      _export(LoadExportSprite, record.ExportSpritePath) {}

}  // namespace Vantor::Cubora
