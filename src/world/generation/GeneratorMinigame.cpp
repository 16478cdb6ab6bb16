/*
 * Makes only columns that are saved and asks for no generated ones. LookUp asks the save on a
 * worker and puts an unsaved column into _missingChunks, after which CreateChunkRequest turns it
 * down before anything is queued. The range and the count for the start take in saved columns
 * alone, since the others never come.
 */
#include "world/generation/GeneratorMinigame.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessor.h"
#include "shared/types/DimensionType.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/OvalHelper.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using Engine::Need;

bool GeneratorMinigame::IsSaved(Chunk2i chunkPos) const {
    return _container->SaveManager()->IsChunkSaved(chunkPos);
}

void GeneratorMinigame::CreateChunkRequest(int x, int z, int16_t dimType) {
    Chunk2i address(x, z, dimType);
    {
        std::lock_guard lock(_missingLock);
        if (_missingChunks.contains(address)) return;
    }
    if (!BeginRequest(address)) return;
    ThreadProcessor::Instance().AddTask([this, address] { LookUp(address); }, [this, address] { EndRequest(address); },
                                        Priority::High);
}

void GeneratorMinigame::LookUp(Chunk2i chunkPos) {
    if (!IsRequested(chunkPos)) return;
    if (IsSaved(chunkPos)) return CreateChunkData(chunkPos, {.Saved = true});
    std::lock_guard lock(_missingLock);
    _missingChunks.insert(chunkPos);
}

bool GeneratorMinigame::IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const {
    // IsSaved stands second so that it is asked only for columns in range.
    return GeneratorBase::IsChunkInMinimalRange(centralPos, pos) && IsSaved(pos);
}

// Of the square around that column.
int GeneratorMinigame::CountSaved(Chunk2i centre, int side) const {
    int count = 0;
    // Both ends are included, so a side of 2 looks at 5 * 5 = 25 columns.
    for (int x = -side; x <= side; x++)
        for (int z = -side; z <= side; z++)
            count += IsSaved({centre.Pos + Vector2i(x, z) * Chunk::SIZE_X, centre.Dimension});
    return count;
}

int GeneratorMinigame::RequiredChunksCountForStart() const {
    return CountSaved(PlayersChunk(), OvalHelper::GetMinimalSideSize(_container->GameSettings()->RenderDistance()));
}

int GeneratorMinigame::GetPotentiallyVisibleChunksCount() const {
    const Vector3i spawn = _container->GameData()->WorldData.WorldSpawnPosition;
    const int side = OvalHelper::WorldSizeToSideSize(_container->GameSettings()->RenderDistance());
    // The square may hold more saved columns than the base class counts for the view, so that
    // count is the cap; where little is saved, the saved count is the smaller.
    return std::min(CountSaved(BlockHelper::WorldToChunk2iPosition(spawn, int16_t(DimensionType::Upper)), side),
                    GeneratorBase::GetPotentiallyVisibleChunksCount());
}

}  // namespace Vantor::Cubora
