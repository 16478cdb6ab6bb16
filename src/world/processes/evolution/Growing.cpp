/*
 * Applies one growth step to a drawn cell, chosen by its block. Evolve sends wart, crops,
 * saplings, cocoa, columns and dirt each to its own rule, and a rule whose conditions fail leaves
 * the cell as it is. Most rules write a single cell, while a sapling yields a whole batch of its
 * own that is merged into the pass's batch. Crops and grass also stand still at night.
 */
#include "world/processes/evolution/Growing.h"

#include <cmath>

#include "environment/DayNightTimeManager.h"
#include "frame/RandomManager.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/generation/FeatureGeneratorManager.h"
#include "world/storage/CellAccess.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float SaplingChance = 0.3f, WartChance = 0.25f;
constexpr int RipeWart = 3, StemWithFruit = 8;
constexpr int WetFarmland = 7;
constexpr int TallestColumn = 3;
constexpr int LightToTakeRoot = 4, LightToSpread = 9;

BaseFeatureGenerator& GetTreeGenerator(uint8_t decorId, IServiceLocator& container) {
    using enum SurfaceDecorativeItems;
    static constexpr std::array Trees{StandardTree, NormalSpruceTree, BirchTree, JungleTree, SavannaTree, DarkOakTree};
    // The sapling's decor is the index, so 2 gives a birch; from 6 on it falls back to the
    // standard tree.
    return container.FeatureGenManager()->GetFeatureGenerator(decorId < Trees.size() ? Trees[decorId] : StandardTree);
}

// Whatever the time of day.
int BrighterLight(const BlockDataPosition& place) {
    const LightData light = Utils::GetLightData(place);
    return std::max(light.BlockLight(), light.SkyLight());
}

void WriteEvolvedBlocks(EvolvedBlocks& origin, const EvolvedBlocks& more) {
    // A failed attempt may have left cells in its batch, and none of them may reach the world.
    if (!more.Success) return;
    for (Chunk* chunk : more.Chunks) {
        const UpdatedBlocks* blocks = more.BlocksOf(*chunk);
        // A chunk without a list of blocks ends the loop at once through the null test.
        for (size_t i = 0; blocks && i < blocks->WorldPositions.size(); i++) {
            chunk->SetBlock(BlockHelper::WorldToBlockArrayPos(blocks->WorldPositions[i]), blocks->NewBlocks[i]);
            IWorld::AddUpdatedBlock(origin, chunk, blocks->WorldPositions[i], blocks->OldBlocks[i],
                                    blocks->NewBlocks[i]);
        }
    }
}

}  // namespace

void Growing::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    using enum ItemId;
    const BlockData block = place.BlockData();
    const ItemId id = block.ItemId();
    // Comes before the Nether check, since wart is the one plant here that grows there.
    if (id == Nether_Wart) return GrowingNetherWart(evolved, place, block);
    if (IsInNether(place)) return;

    if (id == Dirt)
        GrowingGrass(evolved, place, block);
    else if (id == Sapling)
        WriteEvolvedBlocks(evolved, GrowingSapling(place, Container, SaplingChance));
    else if (id == Pumpkin || Is::Crops(id))
        GrowingCrops(evolved, place, block);
    else if (id == Cocoa && block.DecorId() < RipeCocoa)
        Write(evolved, place, Ripened(block));
    else if ((id == Cactus || (id == Sugar_Canes && IsCaneWatered(place))) && CanGrowTaller(place, id))
        Write(evolved, place.Up(), BlockData(id));
}

void Growing::GrowingNetherWart(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& wart) {
    // Stage 3 is ripe. Below it, each tick on soul sand has one chance in four.
    if (IdAt(place, Vector3i::Down) == ItemId::Soul_Sand_Block && wart.DecorId() < RipeWart && Chance(WartChance))
        Write(evolved, place, BlockData(ItemId::Nether_Wart, uint8_t(wart.DecorId() + 1)));
}

BlockData Growing::Ripened(const BlockData& cocoa) {
    // The pod is built anew, so both directions have to be carried over. The stage isn't checked
    // here: callers must stay below RipeCocoa.
    return BlockData({.ItemId = ItemId::Cocoa,
                      .DecorId = uint8_t(cocoa.DecorId() + 1),
                      .Width = 7,
                      .Face = cocoa.FaceDirection(),
                      .Overlay = cocoa.OverlayDirection()});
}

// --- Fields

void Growing::GrowingCrops(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& plant) const {
    const ItemId kind = plant.ItemId();
    if (Container.DayNightTime()->IsNight() || IdAt(place, Vector3i::Down) != ItemId::Farmland) return;
    // A lone plant on wet soil has 4 points: floor(25 / 4) + 1 = 7, so one chance in seven. The
    // best field gives 10 points and one in three, a crowded dry plant 1 point and one in 26.
    // Points never fall below 1, so the division holds.
    if (plant.DecorId() >= RipeCrop || !Chance(1 / (std::floor(25 / GrowthPoints(place, kind)) + 1))) return;

    if (kind == ItemId::Pumpkin)
        GrowingPumpkin(evolved, place, plant);
    else if (kind == ItemId::Pumpkin_Stem || kind == ItemId::Melon_Stem)
        GrowingStem(evolved, place, plant);
    else
        Write(evolved, place, BlockData(kind, uint8_t(plant.DecorId() + 1)));
}

// Wet soil and a wide field help; the same plant on a diagonal halves it all.
float Growing::GrowthPoints(const BlockDataPosition& place, ItemId kind) {
    // GrowingCrops has already made sure that farmland lies below, so only its wetness is asked.
    float points = BlockAt(place, Vector3i::Down).DecorId() == WetFarmland ? 4 : 2;
    bool isCrowded = false;
    for (Vector3i step : Vector3i::Directions8xz) {
        const BlockData soil = BlockAt(place, step + Vector3i::Down);
        if (soil.ItemId() != ItemId::Farmland) continue;
        points += soil.DecorId() == WetFarmland ? 0.75f : 0.25f;
        // Both x and z must differ from 0, so straight rows of one plant cost nothing. A diagonal
        // plant counts only if farmland lies under it, because of the skip above.
        isCrowded |= step.x && step.z && IdAt(place, step) == kind;
    }
    return isCrowded ? points / 2 : points;
}

void Growing::GrowingStem(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& stem) {
    using enum ItemId;
    const int stage = stem.DecorId();
    // The height goes from 3 at stage 0 to 15 at stage 6 and is capped there.
    BlockData next({.ItemId = stem.ItemId(), .DecorId = uint8_t(stage + 1), .Height = std::min(2 * stage + 3, 15)});
    static constexpr std::array Sides{Vector3i::Right, Vector3i::Left, Vector3i::Back, Vector3i::Forward};
    // A bed is an air cell beside the stem with soil under it; the first side in the order of
    // Sides wins.
    const auto bed = std::ranges::find_if(Sides, [&](Vector3i step) {
        return IdAt(place, step) == Air && Is::OneOf(IdAt(place, step + Vector3i::Down), Dirt, Grass_Block, Farmland);
    });
    // Fruit is set only on the step from stage 6. Without a bed the stem goes on to 7, where
    // GrowingCrops stops calling; with fruit it ends at 8. Both are past RipeCrop, so neither
    // changes again.
    if (stage == FloweringStem && bed != Sides.end()) {
        // Decor 1 marks the pumpkin as ripe, so GrowingPumpkin will leave it alone.
        Write(evolved, place.Shift(*bed), stem.ItemId() == Melon_Stem ? BlockData(Melon_block) : BlockData(Pumpkin, 1));
        const Direction toFruit = BlockHelper::GetDirectionToBlock(Vector3i::Zero, *bed, false);
        // The stem's face is one place after the fruit's direction in the enum, wrapping round at
        // the end.
        next.SetFaceDirection(Direction((int(toFruit) + 1) % BlockData::DIRECTIONS_NUMBER));
        next.SetDecorId(StemWithFruit);
    }
    Write(evolved, place, next);
}

// It turns until it faces east, and is ripe after that.
void Growing::GrowingPumpkin(EvolvedBlocks& evolved, const BlockDataPosition& place, BlockData pumpkin) {
    if (pumpkin.DecorId() == 1) return;
    // One turn for each successful roll: a pumpkin facing south needs three to face east and a
    // fourth to become ripe.
    switch (pumpkin.FaceDirection()) {
        case Direction::South: pumpkin.SetFaceDirection(Direction::West); break;
        case Direction::West: pumpkin.SetFaceDirection(Direction::North); break;
        case Direction::North: pumpkin.SetFaceDirection(Direction::East); break;
        case Direction::East: pumpkin = BlockData(ItemId::Pumpkin, uint8_t(pumpkin.DecorId() + 1)); break;
        default: return;
    }
    Write(evolved, place, pumpkin);
}

// --- What grows upwards

bool Growing::CanGrowTaller(const BlockDataPosition& place, ItemId kind) {
    int height = 1;
    // Looks two cells each way. The top of a column of two counts 2 and may grow; the top of three
    // counts 3 and stops. Lower cells fail anyway, as the cell above them isn't air.
    for (int y : {-2, -1, 1, 2}) height += IdAt(place, {0, y, 0}) == kind;
    return height < TallestColumn && IdAt(place, Vector3i::Up) == ItemId::Air;
}

bool Growing::IsCaneWatered(BlockDataPosition cane) {
    while (IdAt(cane, Vector3i::Down) == ItemId::Sugar_Canes) cane = cane.Down();
    return std::ranges::any_of(Vector3i::Directions4, [&](Vector3i step) {
        return IdAt(cane, step + Vector3i::Down) == ItemId::Flowing_Water;
    });
}

EvolvedBlocks Growing::GrowingSapling(const BlockDataPosition& place, IServiceLocator& container, float chance) {
    EvolvedBlocks tree;
    if (chance < RandomManager::NextFloat()) return tree;
    // The sapling is cleared first so that the generator finds its cell empty, and kept so that it
    // can be put back when no tree fits. The chunk is dereferenced below, so the place must have
    // one.
    const BlockData sapling = place.SetBlock(BlockDatas::AirBlock);
    tree.Success =
        GetTreeGenerator(sapling.DecorId(), container).GenerateFeature(*place.Chunk, place.InChunkPos, true, tree);
    if (!tree.Success) place.SetBlock(sapling);
    return tree;
}

// --- Grass

void Growing::GrowingGrass(EvolvedBlocks& evolved, const BlockDataPosition& place, const BlockData& dirt) const {
    const BlockDataPosition above = place.Up();
    // Light is read further down, so a chunk whose light isn't ready has to wait.
    if (dirt.DecorId() != 0 || !above.Chunk || !place.Chunk->IsLightReady()) return;
    const Block& cover = BlockOf(above.BlockData());
    // A block that stops light altogether can still have a reduction of 0, which the limit of 2
    // below would let through, so it is tested by itself.
    const bool isOpaque = !cover.IsTransparentForLight() && cover.SkyLightReduction() == 0;
    if (isOpaque || cover.SkyLightReduction() >= 2 || BrighterLight(above) < LightToTakeRoot) return;
    // Needed besides the light test, because BrighterLight takes the sky's light at its full value
    // at night too.
    if (Container.DayNightTime()->IsNight()) return;

    for (int x = -1; x <= 1; x++)
        for (int y = -1; y <= 2; y++)
            for (int z = -1; z <= 1; z++) {
                const BlockData grass = BlockAt(place, {x, y, z});
                // Light is measured in the cell above the grass that spreads, not above the dirt.
                // Grass may lie from one below to two above the dirt, and the first that fits
                // passes on its decor.
                if (grass.ItemId() == ItemId::Grass_Block && BrighterLight(place.Shift({x, y + 1, z})) >= LightToSpread)
                    return Write(evolved, place, BlockData(ItemId::Grass_Block, grass.DecorId()));
            }
}

}  // namespace Vantor::Cubora
