/*
 * Changes the ground over time: farmland gains or loses moisture, covered grass turns to dirt, and
 * mushrooms and mycelium spread. Each process first checks the block of the visited cell and
 * leaves others alone. Farmland and grass change in place, while the fungi pick a random cell
 * nearby and may skip a turn. Most results go straight into the batch; a mushroom is built by its
 * own block type first and is then recorded.
 */
#include "world/processes/evolution/Soil.h"

#include "environment/WeatherController.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/Is.h"
#include "world/generation/Mushroom.h"
#include "world/processes/CollectionsExtension.h"
#include "world/storage/CellAccess.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MostMoisture = 7, WaterReach = 4;
constexpr Vector3i MushroomReach{2, 1, 2}, MyceliumReach{1, 3, 1};
constexpr int CrowdOfMushrooms = 6;
constexpr float ChanceOnItsLevel = 0.25f, ChanceOnOtherLevels = 0.1f;
constexpr int LightOverMycelium = 9, LightOverNewMycelium = 4;

}  // namespace

// Moves the moisture by one step a visit. Soil at 7 that has lost its water needs seven visits to
// reach 0, and the next one makes it dirt.
void FarmlandUpdating::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    const BlockData soil = place.BlockData();
    if (soil.ItemId() != ItemId::Farmland) return;
    const int moisture = soil.DecorId();
    if (CheckFarmHydration(place)) {
        // Fully wet soil is left as it is, which spares a write that changes nothing.
        if (moisture < MostMoisture) Write(evolved, place, BlockData(ItemId::Farmland, uint8_t(moisture + 1)));
    } else if (!Utils::StandsAllAround(place, WaterReach)) {
        return;  // its water may be away
    } else if (moisture > 0) {
        Write(evolved, place, BlockData(ItemId::Farmland, uint8_t(moisture - 1)));
    } else {
        Write(evolved, place, BlockDatas::DirtBlock);
        // Crops can't stay on dirt, so they break along with the farmland.
        if (Is::Crops(IdAt(place, Vector3i::Up))) Break(evolved, place.Up(), true);
    }
}

// True is certain, but false only means that no water was found in the cells that could be read.
// The caller therefore checks that the surroundings are there before it dries the soil.
bool FarmlandUpdating::CheckFarmHydration(const BlockDataPosition& place) const {
    if (Container.WeatherController()->IsBlockUnderRain(place.WorldPos)) return true;
    // The box is 9 by 9 cells and 3 high, 243 reads at worst, so the rain is asked about first.
    for (int x = -WaterReach; x <= WaterReach; x++)
        for (int z = -WaterReach; z <= WaterReach; z++)
            for (int y = -1; y <= 1; y++)
                if (IdAt(place, {x, y, z}) == ItemId::Flowing_Water) return true;
    return false;
}

void TurnToDirt::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    // Grass waits until the light of its chunk is ready.
    if (place.BlockData().ItemId() != ItemId::Grass_Block || IsInNether(place) || !place.Chunk->IsLightReady()) return;
    const Block& cover = BlockOf(place.Up().BlockData());
    // A cover that merely dims the light has a reduction above 0, and grass survives under it.
    if (!cover.IsTransparentForLight() && cover.SkyLightReduction() == 0 && cover.BlockLightReduction() == 0)
        Write(evolved, place, BlockDatas::DirtBlock);
}

void MushroomFarm::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    const ItemId id = place.BlockData().ItemId();
    if (Is::Mushroom(id)) MushroomFarming(evolved, place, id);
    if (id == ItemId::Mycelium) SpreadMycelium(evolved, place);
}

// Draws one cell and tests it, without a second draw, so a poor pick costs the turn. Six mushrooms
// within reach stop the spread altogether, which keeps a patch from filling up.
BlockDataPosition MushroomFarm::GetPositionToSpreadMushroom(const BlockDataPosition& place) const {
    const auto around = Container.World()->GetNeighborsBlocksAroundCurrent(place.WorldPos, MushroomReach);
    auto isMushroom = [](const BlockDataPosition& cell) { return Is::Mushroom(cell.BlockData().ItemId()); };
    if (around.empty() || std::ranges::count_if(around, isMushroom) >= CrowdOfMushrooms) return {};
    const BlockDataPosition& candidate = GetRandom(around);
    if (!Chunk::IsInRange(candidate.InChunkPos) || !Utils::Mushroom::CanSetMushroom(candidate, Container)) return {};
    const bool isOnItsLevel = candidate.WorldPos.y == place.WorldPos.y;
    // A cell at the same height is accepted in 25% of the cases, one higher or lower in 10%.
    return Chance(isOnItsLevel ? ChanceOnItsLevel : ChanceOnOtherLevels) ? candidate : BlockDataPosition();
}

void MushroomFarm::MushroomFarming(EvolvedBlocks& evolved, const BlockDataPosition& place, ItemId id) const {
    const BlockDataPosition target = GetPositionToSpreadMushroom(place);
    if (!target.Chunk) return;
    const Block& kind = BlockSet::GetBlock(id, 0);
    // Read before Build, which may change the cell; the record needs what stood there earlier.
    const BlockData old = target.BlockData();
    BlockData mushroom;
    bool sendChanges = true;
    if (!kind.Construct({.Position = target, .ItemId = id, .Container = Container}, mushroom) ||
        !kind.Build({.BlockToBuild = mushroom, .Position = target, .Container = Container}, sendChanges))
        return;
    DebugVantor::LogWarning("Set mushroom from the farm " + target.WorldPos.ToString() +
                            " under Block id: " + Orbweave::ToString(IdAt(target, Vector3i::Down)));
    // Build can clear the flag, and then nothing is added to the batch here.
    if (sendChanges) IWorld::AddUpdatedBlock(evolved, target.Chunk, target.WorldPos, old, mushroom);
}

void MushroomFarm::SpreadMycelium(EvolvedBlocks& evolved, const BlockDataPosition& place) const {
    auto isLit = [&](const BlockDataPosition& ground, int light) {
        return ground.Up().Chunk && Utils::Mushroom::IsValidLightForMycelium(ground.Up(), light, Container);
    };
    // The spreading mycelium is held to a light value of 9, a new bed to 4, each measured in the
    // cell above.
    if (!isLit(place, LightOverMycelium)) return;
    auto beds = Container.World()->GetNeighborsBlocksAroundCurrent(place.WorldPos, MyceliumReach);
    std::erase_if(beds, [&](const BlockDataPosition& bed) {
        // Beds more than one cell higher are dropped, so the vertical reach of 3 counts in full
        // only downwards.
        return bed.WorldPos.y > place.WorldPos.y + 1 || !Utils::Mushroom::IsValidBlockForMycelium(bed) ||
               !isLit(bed, LightOverNewMycelium);
    });
    if (beds.empty()) return;

    // The reference points into beds, which must stay unchanged from here on.
    const BlockDataPosition& target = GetRandom(beds);
    Write(evolved, target, BlockData(ItemId::Mycelium));
    const ItemId above = IdAt(target, Vector3i::Up);
    // Gas, liquid and fire may stay over mycelium; anything else there breaks.
    if (!Is::GasOrLiquid(above) && above != ItemId::Fire) Break(evolved, target.Up(), true);
}

}  // namespace Vantor::Cubora
