/*
 * Offers constant cells for common blocks, so that a whole cell can be copied or compared at once.
 * Those made from an id, with or without a decor, are full and unturned; the later ones name a
 * size, an overlay or other parts. Blueprint state and signal power are 0 in all of them. For a
 * turned or otherwise altered block, change a copy.
 */
#pragma once

#include "shared/types/BlockData.h"

namespace Vantor::Orbweave {

// Ready-made cells. VoidBlock is what reads outside loaded chunks give.
struct BlockDatas {
    // A cell stores the low 8 bits of its id, so an id used here must be below 256 to read back
    // unchanged.
    static constexpr BlockData VoidBlock{ItemId::Void};
    static constexpr BlockData BedrockBlock{ItemId::Bedrock};
    // Its height and width byte is 255, where that of BlockData() is 0. The two are still equal
    // under ==, which looks no further than the id when both are air.
    static constexpr BlockData AirBlock{ItemId::Air};
    static constexpr BlockData DirtBlock{ItemId::Dirt};
    // The second value is the decor. Podzol and dirt share one id, so a test by ItemId() takes
    // both, while EqualBlockWithDecor tells them apart.
    static constexpr BlockData PodzolBlock{ItemId::Dirt, 2};
    static constexpr BlockData SandBlock{ItemId::Sand};
    static constexpr BlockData ClayBlock{ItemId::Clay_Block};
    // Height 15 makes both liquids sources: Depth() gives 4 - 16 / 4 = 0 for lava and 8 - 16 / 2 =
    // 0 for water. Water that has sunk two steps has height 11 and no longer equals WaterBlock, so
    // == finds full, unchanged sources only.
    static constexpr BlockData LavaBlock{ItemId::Flowing_Lava};
    static constexpr BlockData WaterBlock{ItemId::Flowing_Water};
    static constexpr BlockData WaterBlockSwamp{ItemId::Flowing_Water, 1};
    static constexpr BlockData IceBlock{ItemId::Ice};
    static constexpr BlockData SnowBlock{ItemId::Snow_Block};
    static constexpr BlockData GrassBlock{ItemId::Grass_Block};
    static constexpr BlockData GrassBlockSnow{ItemId::Grass_Block, 1};
    static constexpr BlockData GrassBlockWarm{ItemId::Grass_Block, 2};
    static constexpr BlockData CobblestoneBlock{ItemId::Cobblestone};
    static constexpr BlockData GravelBlock{ItemId::Gravel};
    static constexpr BlockData FernBlock{ItemId::Shrub, 2};
    // Shares its id with the sunflower, not with the single fern, which is a Shrub.
    static constexpr BlockData DoubleFernBlock{ItemId::Sunflower, 3};
    static constexpr BlockData SunflowerBlock{ItemId::Sunflower};
    static constexpr BlockData MossStoneBlock{ItemId::Moss_Stone};
    static constexpr BlockData DandelionBlock{ItemId::Dandelion};
    static constexpr BlockData PoppyBlock{ItemId::Flower};
    static constexpr BlockData BlueOrchidBlock{ItemId::Flower, 1};
    static constexpr BlockData AlliumBlock{ItemId::Flower, 2};
    static constexpr BlockData AzureBluetBlock{ItemId::Flower, 3};
    static constexpr BlockData RedTulipBlock{ItemId::Flower, 4};
    static constexpr BlockData OrangeTulipBlock{ItemId::Flower, 5};
    static constexpr BlockData WhiteTulipBlock{ItemId::Flower, 6};
    static constexpr BlockData PinkTulipBlock{ItemId::Flower, 7};
    static constexpr BlockData OxeyeDaisyBlock{ItemId::Flower, 8};
    static constexpr BlockData DeadBushBlock{ItemId::Dead_Bush};
    static constexpr BlockData OakSaplingBlock{ItemId::Sapling};
    static constexpr BlockData SpruceSaplingBlock{ItemId::Sapling, 1};
    static constexpr BlockData BirchSaplingBlock{ItemId::Sapling, 2};
    static constexpr BlockData JungleSaplingBlock{ItemId::Sapling, 3};
    static constexpr BlockData AcaciaSaplingBlock{ItemId::Sapling, 4};
    static constexpr BlockData DarkOakSaplingBlock{ItemId::Sapling, 5};
    static constexpr BlockData CactusBlock{ItemId::Cactus};
    static constexpr BlockData SugarCanesBlock{ItemId::Sugar_Canes};
    static constexpr BlockData TNTBlock{ItemId::TNT};
    static constexpr BlockData FireBlock{ItemId::Fire};
    static constexpr BlockData SpawnerBlock{ItemId::Monster_Spawner};
    static constexpr BlockData Netherrack{ItemId::Netherrack};
    static constexpr BlockData SoulSand{ItemId::Soul_Sand_Block};
    static constexpr BlockData Glowstone{ItemId::Glowstone};
    static constexpr BlockData NetherQuartzOre{ItemId::Nether_Quartz_Ore};
    static constexpr BlockData MagmaBlock{ItemId::Magma_Block};
    static constexpr BlockData RedMushroomBlock{ItemId::Red_Mushroom};
    static constexpr BlockData BrownMushroomBlock{ItemId::Brown_Mushroom};
    static constexpr BlockData ObsidianBlock{ItemId::Obsidian};
    static constexpr BlockData PortalBlock{ItemId::Portal};
    // On and off are two ids. The active bit of the extra data is clear in both, so
    // RedstoneActive() doesn't tell them apart.
    static constexpr BlockData LampActive{ItemId::Active_Redstone_Lamp};
    static constexpr BlockData LampInactive{ItemId::Inactive_Redstone_Lamp};
    static constexpr BlockData PistonBlock{ItemId::Piston};
    static constexpr BlockData BlockOfRedsone{ItemId::Block_of_Redstone};
    static constexpr BlockData BeaconBlock{ItemId::Beacon};

    // The inner braces fill Parts, whose fields must be named in the order of their declaration.
    // Sizes are sixteenths less one: Height 0 is 1/16 of a block, and the unnamed Width stays 15,
    // a full block.
    static constexpr BlockData IceBlockThin{{.ItemId = ItemId::Ice, .Height = 0}};
    // Height 2 is 3/16 of a block, 0.1875.
    static constexpr BlockData SnowBlockThin{{.ItemId = ItemId::Snow, .Height = 2}};
    // Height 8 is 9/16 of a block. FernBlock has the same id with decor 2, but full height.
    static constexpr BlockData TallGrassBlock{{.ItemId = ItemId::Shrub, .DecorId = 1, .Height = 8}};
    static constexpr BlockData TallGrassWarmBlock{{.ItemId = ItemId::Shrub, .DecorId = 4, .Height = 8}};
    // Width 2 is 3/16 of a block. Vines and ladders keep Face at South in all four forms; Overlay
    // alone tells the forms apart.
    static constexpr BlockData VinesNorth{{.ItemId = ItemId::Vines, .Width = 2, .Overlay = Direction::North}};
    static constexpr BlockData VinesWest{{.ItemId = ItemId::Vines, .Width = 2, .Overlay = Direction::West}};
    static constexpr BlockData VinesSouth{{.ItemId = ItemId::Vines, .Width = 2, .Overlay = Direction::South}};
    static constexpr BlockData VinesEast{{.ItemId = ItemId::Vines, .Width = 2, .Overlay = Direction::East}};
    static constexpr BlockData LadderNorth{{.ItemId = ItemId::Ladder, .Width = 2, .Overlay = Direction::North}};
    static constexpr BlockData LadderWest{{.ItemId = ItemId::Ladder, .Width = 2, .Overlay = Direction::West}};
    static constexpr BlockData LadderSouth{{.ItemId = ItemId::Ladder, .Width = 2, .Overlay = Direction::South}};
    static constexpr BlockData LadderEast{{.ItemId = ItemId::Ladder, .Width = 2, .Overlay = Direction::East}};
    // 8/16 high and 15/16 wide. With Face at Default, GetDirection answers None for every
    // described direction except Default itself.
    static constexpr BlockData CakeBlock{{.ItemId = ItemId::Cake_Block,
                                          .Height = 7,
                                          .Width = 14,
                                          .Face = Direction::Default,
                                          .Overlay = Direction::Default}};
    // 1/16 high. The additional data counts in ==, so a lily pad with another value there doesn't
    // equal this one.
    static constexpr BlockData BlockLilyPad{{.ItemId = ItemId::Lily_Pad, .Height = 0, .AdditionalData = 15}};
};

}  // namespace Vantor::Orbweave
