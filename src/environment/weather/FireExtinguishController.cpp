/*
 * Puts out listed fires while it rains. Positions are added and removed under a lock; every tenth
 * tick OnTick copies the list, GoesOut rolls for each fire, and PutOut replaces the doused ones
 * with air, chunk by chunk, then announces the change. Fires in the Nether are not doused.
 */
#include "environment/weather/FireExtinguishController.h"

#include "environment/WeatherController.h"
#include "frame/RandomManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/DimensionType.h"
#include "world/blocks/BlockMeaning.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int ExtinguishPeriod = 10;  // ticks
// Percent in each pass; old fires go out sooner.
constexpr int ExtinguishChance = 20, ExtinguishChancePerAge = 3;

bool IsInUpperWorld(const Chunk* chunk) {
    return chunk && chunk->WorldPos().Dimension != static_cast<int16_t>(DimensionType::Nether);
}

bool FeedsFireForever(const BlockData& ground) {
    uint8_t decor = ground.DecorId();
    // The id is converted first, so a slope of these blocks counts like the full block.
    const ItemId id = Helper::ConvertSlopeIdToDefaultId(ground.ItemId(), decor);
    return id == ItemId::Netherrack || id == ItemId::Magma_Block;
}

// The three lists run in parallel: one index is one cell.
struct DousedCells {
    Chunk* Owner;
    std::vector<Vector3i> Positions{};
    std::vector<BlockData> Old{}, New{};
};

}  // namespace

void FireExtinguishController::Init() {
    _container->EngineEvents()->OnTick().Subscribe(this, &FireExtinguishController::OnTick);
}

void FireExtinguishController::AddFireToProcess(const BlockDataPosition& position) {
    if (IsInUpperWorld(position.Chunk)) DeserializeFireToProcess(position.WorldPos);
}

// Takes a position without a chunk, so the dimension is checked later, in OnTick. Duplicates are
// dropped, as a fire listed twice would get two rolls in a pass.
void FireExtinguishController::DeserializeFireToProcess(Vector3i position) {
    std::lock_guard lock(_lock);
    if (std::ranges::find(_fires, position) == _fires.end()) _fires.push_back(position);
}

void FireExtinguishController::RemoveFireFromProcess(Vector3i position) {
    std::lock_guard lock(_lock);
    std::erase(_fires, position);
}

void FireExtinguishController::OnTick(int64_t tick) {
    if (tick % ExtinguishPeriod != 0) return;
    const WeatherType weather = _container->WeatherController()->WeatherType();
    if (weather != WeatherType::Rain && weather != WeatherType::Automatic) return;

    std::unique_lock lock(_lock);
    // Copied so that the lock is free during the loop: GoesOut may call RemoveFireFromProcess,
    // which locks again and changes _fires.
    const std::vector<Vector3i> fires = _fires;
    lock.unlock();

    std::vector<BlockDataPosition> doused;
    for (Vector3i position : fires) {
        const BlockDataPosition fire = _container->World()->GetBlockDataPosition(position, false);
        // A fire whose chunk is missing stays listed for a later pass.
        if (IsInUpperWorld(fire.Chunk) && GoesOut(fire)) doused.push_back(fire);
    }
    if (!doused.empty()) PutOut(doused);
}

bool FireExtinguishController::GoesOut(const BlockDataPosition& fire) {
    const BlockData cell = fire.BlockData();
    // Something else has taken the cell, so the entry is dropped.
    if (cell.ItemId() != ItemId::Fire) {
        RemoveFireFromProcess(fire.WorldPos);
        return false;
    }
    if (!_container->WeatherController()->IsBlockUnderRain(fire.WorldPos)) return false;
    if (FeedsFireForever(fire.Down().BlockData())) return false;
    // Data 0 gives 20 percent, 5 gives 35 and 15 gives 65.
    const int percent = ExtinguishChance + ExtinguishChancePerAge * cell.AdditionalData();
    return RandomManager::NextFloat() < static_cast<float>(percent) / 100;
}

void FireExtinguishController::PutOut(const std::vector<BlockDataPosition>& fires) {
    std::vector<DousedCells> batches;
    for (const BlockDataPosition& fire : fires) {
        RemoveFireFromProcess(fire.WorldPos);
        auto batch = std::ranges::find(batches, fire.Chunk, &DousedCells::Owner);
        // insert may move the elements, so the iterator it returns is used from here on.
        if (batch == batches.end()) batch = batches.insert(batch, {fire.Chunk});
        batch->Positions.push_back(fire.WorldPos);
        // The old block has to be read now, since after the flush the cell holds air.
        batch->Old.push_back(fire.BlockData());
        batch->New.push_back(BlockDatas::AirBlock);
    }

    Chunk::UpdateBuffer buffer(*_container);
    for (const DousedCells& batch : batches) buffer.SetBlock(*batch.Owner, batch.Positions, batch.New, true);
    buffer.Flush();
    // A second loop, so that listeners are told only after the blocks of all batches have been
    // flushed.
    for (const DousedCells& batch : batches)
        _container->World()->RiseOnLiquidBlockChanged(batch.Owner, batch.Positions, batch.Old, batch.New);
}

}  // namespace Vantor::Cubora
