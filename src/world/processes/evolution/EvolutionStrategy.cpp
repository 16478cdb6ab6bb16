/*
 * Holds what the rules of the random ticks share: reading cells around a place, rolling a chance
 * and changing blocks. Every change goes through Write, which sets the cell and notes it in the
 * batch; Break and SetFire add their side effects to it. IgniteTNT changes nothing itself and
 * leaves its work to the main thread.
 */
#include "world/processes/evolution/EvolutionStrategy.h"

#include "environment/WeatherController.h"
#include "frame/RandomManager.h"
#include "frame/events/EventManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/DimensionType.h"
#include "world/blocks/Block.h"
#include "world/storage/CellAccess.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

BlockData EvolutionStrategy::BlockAt(const BlockDataPosition& place, Vector3i offset) {
    return IWorld::GetBlockData(place.Chunk, place.InChunkPos + offset);
}

int EvolutionStrategy::GetMaxAdjacentLight(const BlockDataPosition& place) {
    int brightest = 0;
    for (const BlockDataPosition& side : place.Neighbors6())
        brightest = std::max<int>(brightest, Utils::GetLightData(side).BlockLight());
    return brightest;
}

bool EvolutionStrategy::IsInNether(const BlockDataPosition& place) {
    return place.Chunk->WorldPos().Dimension == int16_t(DimensionType::Nether);
}

bool EvolutionStrategy::Chance(float probability) {
    return RandomManager::NextFloat() < probability;
}

void EvolutionStrategy::Write(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& block) {
    // SetBlock hands back the block it replaced, which the batch needs beside the new one. A place
    // without a chunk is silently skipped.
    if (place.Chunk) IWorld::AddUpdatedBlock(evolved, place.Chunk, place.WorldPos, place.SetBlock(block), block);
}

void EvolutionStrategy::Break(EvolvedBlocks& evolved, const BlockDataPosition& place, bool drop) const {
    // Has to be read before Write, or the event would report air as the destroyed block.
    const BlockData old = place.BlockData();
    Write(evolved, place, BlockDatas::AirBlock);
    Container.EventManager()->RaiseNonSolidBlockDestroyedByWater(place.WorldPos, old, drop);
}

void EvolutionStrategy::SetFire(EvolvedBlocks& evolved, const BlockDataPosition& place) const {
    Write(evolved, place, BlockDatas::FireBlock);
    // The counterpart of RemoveFireToProcess in Burning::DestroyBlock.
    Container.WeatherController()->AddFireToProcess(place);
}

void EvolutionStrategy::IgniteTNT(const BlockDataPosition& place) const {
    // Takes the position but not the chunk, which may be gone when the task runs. For the same
    // reason the world and the TNT are checked again there. The container is held by reference and
    // must outlive the task.
    ScheduleToMainThread([&container = Container, cell = place.WorldPos] {
        if (container.World() && container.World()->GetBlock(cell).ItemId() == ItemId::TNT)
            Block::IgniteTNT(cell, container, nullptr);
    });
}

}  // namespace Vantor::Cubora
