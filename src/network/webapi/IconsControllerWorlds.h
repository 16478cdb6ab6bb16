#pragma once
#include <functional>
#include <memory>

#include "network/webapi/IconsCache.h"

namespace Vantor::Cubora {

class EnumeratorTask;
struct GameData;

// The pictures of worlds: of the player's own the one stored with them, of shared ones the server's. Main thread.
class IconsControllerWorlds {
public:
    // The texture is null for a world without a picture.
    using IconLoaded = std::function<void(const std::shared_ptr<GameData>&, Engine::Ref<Engine::Texture>)>;

    // Calls back at once unless a download is needed; then that is returned, and may be cancelled.
    std::shared_ptr<EnumeratorTask> GetIconTexture(std::shared_ptr<GameData> data, IconLoaded onIconLoaded);
    void ClearIconCache() { _textureCache.Clear(); }

private:
    static constexpr size_t IconCacheCapacity = 50;

    Engine::Ref<Engine::Texture> GetOwnIcon(const GameData& data);
    std::shared_ptr<EnumeratorTask> GetSharedIcon(std::shared_ptr<GameData> data, IconLoaded onIconLoaded);

    IconsCache _textureCache{IconCacheCapacity};
};

}  // namespace Vantor::Cubora
