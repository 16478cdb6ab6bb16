/*
 * Lays snow and freezes water in one process, and takes both away again in the other. The freezing
 * side judges a cell together with the one above it and does one of three things: start a snow
 * layer, thicken an existing one, or turn the surface of the water to ice. The melting side looks
 * at the light next to a single cell. Both put their block changes into the batch they are given.
 */
#include "world/processes/evolution/SnowAndIce.h"

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/CatalogueItems.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/Is.h"
#include "world/processes/SnowLayers.h"
#include "world/storage/CellAccess.h"

namespace Vantor::Cubora {

// This is the height of the ground, so a first layer lies at 126 at most.
constexpr int HighestSnowedOn = 125;
constexpr int ReachOfLamps = 3;  // as far as they keep water open

void Freezing::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    const BlockData current = place.BlockData(), above = BlockAt(place, Vector3i::Up);
    if (IsInNether(place) || current.IsBlueprint() || above.IsBlueprint()) return;
    const bool isOnTop = place.WorldPos.y == Utils::GetHeight(place);
    // A first layer needs air above and a further one needs snow there, so the two cases can't
    // both hold. The limits on height and block light bind only the first layer.
    if (IsCoveredBySnow(current, above)) {
        if (isOnTop && place.WorldPos.y <= HighestSnowedOn &&
            Utils::GetLightData(place.Up()).BlockLight() <= CoveringBySnowLightLevel)
            Write(evolved, place.Up(), SnowLayers(1));
    } else if (above.ItemId() == ItemId::Snow) {
        // The additional data of snow is its layer count: 2 asks SnowLayers for 3.
        if (isOnTop) Write(evolved, place.Up(), SnowLayers(above.AdditionalData() + 1));
    } else if (current.ItemId() == ItemId::Flowing_Water) {
        FreezingWater(evolved, place);
    }
}

bool Freezing::IsCoveredBySnow(const BlockData& current, const BlockData& above) {
    using enum ItemId;
    const Block& block = BlockOf(current);
    return above.ItemId() == Air && block.IsCollider() && block.BlockType() != BlockType::Stairs &&
           !Is::OneOf(current.ItemId(), Bed, Iron_Door, Wooden_door, Chest, Glass, Carpet, Cobblestone_Wall, Oak_Fence,
                      Stone_Slab, Wood_Slab, Red_Sandstone_Slab, Snow_Block, Ice, Lily_Pad, Flower_Pot_Block,
                      Nether_Brick_Fence, Campfire);
}

// Takes the place by value because it climbs: a visit to any depth of a water column freezes its
// surface.
void Freezing::FreezingWater(EvolvedBlocks& evolved, BlockDataPosition water) const {
    while (IdAt(water, Vector3i::Up) == ItemId::Flowing_Water) water = water.Up();
    const ItemId above = IdAt(water, Vector3i::Up);
    auto isShore = [&](Vector3i step) {
        const BlockData side = BlockAt(water, step);
        return side.ItemId() != ItemId::Void && BlockOf(side).IsCollider();
    };
    // Ice needs a collider at one side, so open water doesn't freeze from its middle. The
    // surroundings must be there as far as lamps reach, or a light in an absent part would be
    // overlooked.
    if (!Is::OneOf(above, ItemId::Air, ItemId::Lily_Pad) || std::ranges::none_of(Vector3i::Directions4, isShore) ||
        !Utils::StandsAllAround(water, ReachOfLamps) || GetMaxAdjacentLight(water) > MeltingLightLevel)
        return;

    // The pad would be left lying on ice, so it is taken off and dropped as an item.
    if (above == ItemId::Lily_Pad) {
        Write(evolved, water.Up(), BlockDatas::AirBlock);
        Container.DropManager()->DropItem(water.Up().WorldPos, Utils::GetItemClone(ItemId::Lily_Pad, 0));
    }
    Write(evolved, water, BlockDatas::IceBlock);
}

void Melting::Evolve(EvolvedBlocks& evolved, const BlockDataPosition& place) {
    const bool isIce = BlockHelper::IsIce(place.BlockData());
    if ((!isIce && place.BlockData().ItemId() != ItemId::Snow) || GetMaxAdjacentLight(place) < MeltingLightLevel)
        return;
    // Ice leaves water behind, except in the Nether, where it leaves air as snow does.
    Write(evolved, place, isIce && !IsInNether(place) ? BlockDatas::WaterBlock : BlockDatas::AirBlock);
    // The lambda runs later, so it copies the position instead of holding on to the place, and
    // looks up the build manager only then.
    ScheduleToMainThread([&container = Container, above = place.WorldPos + Vector3i::Up] {
        if (IBuildManager* builder = container.GeneralBuildManager()) builder->CheckFallingBlock(above, true);
    });
}

}  // namespace Vantor::Cubora
