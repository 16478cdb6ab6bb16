#pragma once

#include "shared/types/Vector2i.h"

namespace Vantor::Cubora {

class INetworkPlayer;
class IServiceLocator;

// Has the music follow the land that the local player walks through.
class PlayerBiomeMusicController {
public:
    static constexpr float CHECK_BIOME_EVERY_SECS = 30;

    PlayerBiomeMusicController(IServiceLocator* container, const INetworkPlayer* player)
        : _container(container), _player(player) {}

    // Cheap enough for every frame.
    void CheckBiomeMusic();

private:
    IServiceLocator* _container;
    const INetworkPlayer* _player;
    float _biomeMusicCheckTimeout = 0;
    Orbweave::Vector2i _biomeMusicChunkPos;
};

}  // namespace Vantor::Cubora
