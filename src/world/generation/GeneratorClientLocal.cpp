/*
 * Asks the save on a worker whether it has a column and passes the answer to the base class, which
 * loads or generates the column on a later tick.
 */
#include "world/generation/GeneratorClientLocal.h"

#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

void GeneratorClientLocal::CreateChunkRequest(int x, int z, int16_t dimType) {
    Chunk2i address(x, z, dimType);
    if (!BeginRequest(address)) return;
    ThreadProcessor::Instance().AddTask([this, address] { LookUp(address); }, [this, address] { EndRequest(address); },
                                        Priority::High);
}

void GeneratorClientLocal::LookUp(Chunk2i chunkPos) {
    // The wait in the queue may outlast the need, through AbortBuild or a player who moved on.
    if (!IsRequested(chunkPos) || IsUnneeded(chunkPos)) return;
    CreateChunkData(chunkPos, {.Saved = _container->SaveManager()->IsChunkSaved(chunkPos)});
}

}  // namespace Vantor::Cubora
