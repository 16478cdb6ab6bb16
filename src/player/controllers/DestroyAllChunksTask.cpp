/*
 * Moves the player to another place in the world in two steps: Execute has the world drop its
 * chunks first, then has the player rebuild in the dimension of the respawn chunk. Complete
 * afterwards calls the given callback, if any.
 */
#include "player/controllers/DestroyAllChunksTask.h"

#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

DestroyAllChunksTask::DestroyAllChunksTask(IServiceLocator& container, ClientPlayerController& player,
                                           Chunk2i respawnPos, std::function<void()> onComplete)
    : ThreadTask(Priority::MainThreadLow),
      _container(container),
      _player(&player),
      _respawnPos(respawnPos),
      _onComplete(std::move(onComplete)) {}

void DestroyAllChunksTask::Execute() {
    _container.World()->DestroyAllChunk(_respawnPos);
    _player->Rebuild(static_cast<DimensionType>(_respawnPos.Dimension));
}

void DestroyAllChunksTask::Complete() {
    if (_onComplete) _onComplete();
}

}  // namespace Vantor::Cubora
