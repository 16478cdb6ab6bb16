/*
 * Reads a named clip from an asset bundle when it is first asked for, and logs one that isn't
 * there.
 */
#include "environment/sound/BundledClip.h"

#include "common/bundles/AssetBundleManager.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

namespace {

Engine::Ref<Engine::AudioClip> ReadClip(AssetBundleType bundle, const std::string& path) {
    auto clip = AssetBundleManager::Instance().GetAssetFromBundle<Engine::AudioClip>(bundle, path);
    if (clip) {
        // AudioSourceData takes its Id from this name, so the sound goes by its path.
        clip->name = path;
    } else {
        DebugVantor::LogError("There is no sound " + path);
    }
    return clip;
}

}  // namespace

BundledClip::BundledClip(AssetBundleType bundle, std::string path)
    : _path(std::move(path)), _clip(std::make_shared<Deferred>(ReadClip, bundle, _path)) {}

}  // namespace Vantor::Cubora
