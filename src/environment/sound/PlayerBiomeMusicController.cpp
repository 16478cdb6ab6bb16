/*
 * Every 30 seconds at most, looks up the biome of the chunk that the player is in and asks for its
 * music, provided the player has changed chunk since the last lookup.
 */
#include "environment/sound/PlayerBiomeMusicController.h"

#include "environment/ISoundManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "player/INetworkPlayer.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/Biome.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void PlayerBiomeMusicController::CheckBiomeMusic() {
    const float now = _container->EngineEvents()->EngineTime();
    if (now < _biomeMusicCheckTimeout) return;
    _biomeMusicCheckTimeout = now + CHECK_BIOME_EVERY_SECS;

    ISoundManager& sounds = *_container->SoundsManager();
    sounds.LoadBiomeMusic({});
    // Leaves before the chunk is stored, so waiting for the list doesn't use up the player's move.
    if (!sounds.BiomeMusicIsLoaded()) return;

    const Vector2i chunkPos = BlockHelper::WorldToChunkPosition(_player->CurrentPosWorld());
    if (std::exchange(_biomeMusicChunkPos, chunkPos) == chunkPos) return;
    const Chunk* chunk = _container->World()->GetChunk(chunkPos);
    if (chunk) sounds.PlayBiomeMusic(chunk->Biome().BiomeId());
}

}  // namespace Vantor::Cubora
