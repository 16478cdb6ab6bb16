/*
 * Sends a requested column at once if it is whole and saved, together with its recorded changes;
 * otherwise it leaves the request with the world until the chunk is rendered.
 */
#include "world/generation/CreateAndSendChunkTask.h"

#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "world/generation/IGenerator.h"
#include "world/persistence/IChunkSerializer.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/ChunkGroup.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void CreateAndSendChunkTask::Execute() {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.World()) return;
    const DiffController& changes = *locator.GameData()->Diffs;
    const Chunk* chunk = locator.World()->GetChunk(ChunkPos);
    // Saved before the test below, so that a column held in memory counts as saved with its
    // present contents.
    if (chunk) locator.World()->SaveAllChunks({.Only = &ChunkPos});
    // Neither older versions' files nor recorded contents are sent: such a column is loaded, and then kept in today's
    // form.
    const bool isWhole = IsFilled(chunk) || !(HasToBeLoaded || changes.ChunkHasTiles(ChunkPos));
    // A column that is whole but has no save yet also has to wait.
    if (isWhole && locator.SaveManager()->ChunkSerializer().IsSaved(ChunkPos))
        return ChunkEventController->SendChunk(ConnectionId, ChunkPos, true, changes.GetDiffs(ChunkPos));
    locator.World()->WaitForChunksRendered({ChunkEventController, ConnectionId, ChunkPos});
}

}  // namespace Vantor::Cubora
