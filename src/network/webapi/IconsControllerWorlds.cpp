/*
 * Finds the picture of a world and hands it to a callback. Shared worlds go to GetSharedIcon; for
 * the player's own the texture comes from the cache or else from the stored files, and the
 * callback runs before GetIconTexture returns.
 */
#include "network/webapi/IconsControllerWorlds.h"

#include <filesystem>

#include "common/PathHelper.h"
#include "frame/records/GameData.h"
#include "frame/tasks/TaskErrors.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

static Engine::Ref<Engine::Texture> ReadStoredIcon(const WorldData& world) {
    // The names are tried in order, and a file that cannot be decoded gives way to the next.
    for (const std::string& name : PathHelper::IconsNames) {
        std::string path = PathHelper::WorldExtraFilePath(name, world.WorldName, world.WorldId, PathType::Screenshot);
        if (!std::filesystem::exists(path)) continue;
        auto texture = Engine::Make<Engine::Texture>(2, 2, Engine::Texture::Format::Rgb);
        if (!texture->LoadImage(SafeFile::Read(path))) continue;
        texture->SetFilterMode(Engine::Texture::Filter::Bilinear);
        return texture;
    }
    return nullptr;
}

std::shared_ptr<EnumeratorTask> IconsControllerWorlds::GetIconTexture(std::shared_ptr<GameData> data,
                                                                      IconLoaded onIconLoaded) {
    if (data->WorldData.SharedInfo.IsShared()) return GetSharedIcon(std::move(data), std::move(onIconLoaded));
    onIconLoaded(data, GetOwnIcon(*data));
    return nullptr;
}

Engine::Ref<Engine::Texture> IconsControllerWorlds::GetOwnIcon(const GameData& data) {
    const std::string key = std::to_string(data.WorldData.WorldId);
    Engine::Ref<Engine::Texture> texture = _textureCache.GetTexture(key);
    if (texture) return texture;
    // An error while reading leaves the texture null, like a missing picture.
    LogErrorsOf([&] { texture = ReadStoredIcon(data.WorldData); });
    // A miss is not cached, so a picture stored later is found by the next call.
    if (texture) _textureCache.Add(key, texture);
    return texture;
}

}  // namespace Vantor::Cubora
