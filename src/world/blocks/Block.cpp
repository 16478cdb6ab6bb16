/*
 * Gives the behaviour that kinds of block share unless they override it: how long a dig takes and
 * whether it drops something, what a tap does, and how a cell is made and written. Digging
 * compares the tool with the kind's harvest lists and then applies the player's effects. Taps and
 * placing work on the world through the service container, and the changes made by fire, TNT and
 * tilling are announced after the cell is written. Nothing about a single cell is kept here, so
 * each call gets its position or data from the caller.
 */
#include "world/blocks/Block.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/IEffectManager.h"
#include "environment/ISoundManager.h"
#include "environment/WeatherController.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/panels/IPanels.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/ILocalizationController.h"
#include "furniture/FurnitureManager.h"
#include "player/IPlayerController.h"
#include "player/ItemHandling.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/processes/ExplosionManager.h"
#include "world/storage/BoundBoxDefaults.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

using namespace BlockActions;

namespace {

// The largest piece of furniture has one block less.
constexpr int FurnitureBlocksLimit = 301;

// Seconds of digging for each unit of hardness: with a tool that makes the block drop, and with any other.
constexpr float HarvestingFactor = 1.5f, BreakingFactor = 5;
// Multiplies the whole time: a dig of 2 seconds takes 10 under water.
constexpr float UnderWaterFactor = 5;
// What is softer is dug in the shortest time, in seconds.
constexpr float NoHardness = 0.001f, ShortestDig = 0.05f;

// How much faster than a bare hand a tool of the material digs.
float MaterialSpeed(ItemMaterial material) {
    switch (material) {
        case ItemMaterial::Wooden: return 2;
        case ItemMaterial::Stone: return 4;
        case ItemMaterial::Iron: return 6;
        case ItemMaterial::Dimond: return 8;
        case ItemMaterial::Golden: return 12;
        default: return 1;
    }
}

// A list of exclusions: an id that isn't named here counts as furniture material, so a new kind
// that shouldn't be built into furniture has to be added.
bool IsFurnitureBlock(const BlockData& cell) {
    using enum ItemId;
    return !Is::OneOf(cell.ItemId(), Void, Air, Grass_Block, Dirt, Sapling, Bedrock, Flowing_Water, Flowing_Lava, Sand,
                      Gravel, Leaves, Dispenser, Bed, Powered_Rail, Detector_Rail, Sticky_Piston, Cobweb, Shrub,
                      Dead_Bush, Piston, Dandelion, Flower, Brown_Mushroom, Red_Mushroom, TNT, Bookshelf, Torch, Fire,
                      Monster_Spawner, Chest, Redstone, Crafting_Table, Crops, Farmland, Furnace, Burning_Furnace,
                      Wooden_door, Ladder, Rail, Lever, Iron_Door, Redstone_Torch_inactive, Redstone_Torch_active, Snow,
                      Sugar_Canes, Oak_Fence, Soul_Sand_Block, Cake_Block, Redstone_Repeater_inactive,
                      Redstone_Repeater_active, Vines, Mycelium, Lily_Pad, Nether_Brick_Fence, Nether_Wart,
                      Enchantment_Table, Brewing_stand, Cauldron, Dropper, Activator_Rail, Tripwire_Hook, Tripwire,
                      Campfire, Cobblestone_Wall, Carrot_Block, Potato_Block, Anvil, Redstone_Comparator,
                      Nether_Quartz_Ore, Hopper, Lantern, Hay_Bale, Sunflower, Grass_Path, Item_Frame,
                      Nether_Wart_Block, Furniture, GiftBox, Concrete_Powder, Beetroot_Block, Observer, Painting);
}

void StartFurniture(IPlayerController& playerController, Vector3i blockWorldPos, IServiceLocator& container) {
    auto piece = container.FurnitureManager()->IsFurnitureCanBeBuilt(
        BlockHelper::GetBlocksArea(blockWorldPos, *container.World(), IsFurnitureBlock, FurnitureBlocksLimit));
    // No piece means that the area can't become furniture, and the player gets an alert in place
    // of the panel.
    if (piece)
        IPanels::Current().Show(PanelType::FurniturePanel,
                                std::make_shared<FurniturePanelOptions>(&playerController, std::move(piece)));
    else
        IPanels::Current().ShowAlert(container.LocalizationController()->GetDescription(UIElement::FurnitureTooLarge));
}

bool IsHeadUnderWater(const PlayerMob& body) {
    return body.WaterState() == InLiquidState::High || body.WaterState() == InLiquidState::Full;
}

}  // namespace

// --- Digging

bool Block::IsCanDropByType(ToolType toolType, WeaponType weaponType) const {
    if (toolType != ToolType::None) return HarvestTools().Contains(toolType);
    if (weaponType != WeaponType::None) return HarvestWeapons().Contains(weaponType);
    return HarvestTools().Contains(ToolType::None) && HarvestWeapons().Contains(WeaponType::None);
}

// Here None in the list does stand for every material.
bool Block::IsCanDropByMaterial(ItemMaterial itemMaterial) const {
    return HarvestMaterials().Contains(ItemMaterial::None) || HarvestMaterials().Contains(itemMaterial);
}

bool Block::CanDrop(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const {
    // None among the harvest tools lets anything make the block drop, so neither weapon nor
    // material is looked at.
    if (HarvestTools().Contains(ToolType::None)) return true;
    bool fits =
        HarvestTools().Contains(toolType) || (weaponType != WeaponType::None && HarvestWeapons().Contains(weaponType));
    return fits && HarvestMaterials().Contains(itemMaterial);
}

bool Block::CanDrop(const IPlayerController& playerController) const {
    return CanDrop(Helper::GetToolType(&playerController), Helper::GetWeaponType(&playerController),
                   Helper::GetMaterialType(&playerController));
}

float Block::DiggingTime(IPlayerController* playerController, ToolType toolType, WeaponType weaponType,
                         ItemMaterial itemMaterial) const {
    const IEffectManager* effects = EffectsOf(playerController);
    // The effects are tested first, so a missing player is never dereferenced.
    bool isSlowedByWater = effects && IsHeadUnderWater(playerController->PlayerMob()) && !effects->AquaAffinity();
    float waterFactor = isSlowedByWater ? UnderWaterFactor : 1;
    // Returns before the haste factor, which therefore doesn't shorten this minimum. Water still
    // makes it 0.25 seconds.
    if (std::abs(Hardness()) < NoHardness) return ShortestDig * waterFactor;

    float time;
    if (!IsCanDropByType(toolType, weaponType)) {
        // The tool's speed doesn't count when its type doesn't fit. The shorter factor still
        // applies to a block that drops for anything, such as one dug with an unlisted tool while
        // None is listed.
        time = Hardness() * (CanDrop(toolType, weaponType, itemMaterial) ? HarvestingFactor : BreakingFactor);
    } else {
        float speed = DiggingSpeed(toolType, weaponType, itemMaterial);
        float bonus = effects ? static_cast<float>(effects->DigMultiplayer()) : 0;
        // The bonus from effects is added only for a fitting material. With a wrong one the tool
        // keeps its own speed but pays the longer factor.
        time = IsCanDropByMaterial(itemMaterial) ? Hardness() * HarvestingFactor / (speed + bonus)
                                                 : Hardness() * BreakingFactor / speed;
    }
    // A haste factor below 1 shortens the dig, one above 1 prolongs it.
    return waterFactor * time * (effects ? effects->HasteFactor() : 1);
}

float Block::DiggingSpeed(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const {
    if (toolType == ToolType::None) return 1;
    // Shears have one speed whatever they are made of, so this comes before the material is asked.
    if (toolType == ToolType::Shears) return 15;
    if (weaponType == WeaponType::Sword) return 1.5f;
    return MaterialSpeed(itemMaterial);
}

bool Block::IsBreakingInstantly(IPlayerController* playerController, ToolType toolType, WeaponType weaponType,
                                ItemMaterial itemMaterial) const {
    return DiggingTime(playerController, toolType, weaponType, itemMaterial) > 30 * Hardness();
}

// --- Taps

bool Block::Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
                IServiceLocator& container) const {
    BlockData cell = container.World()->GetBlockData(blockWorldPos);
    if (IsDesigning(playerController, container)) {
        // While designing, a block that can't be furniture ends the tap here, and no fire is
        // tried.
        if (!IsFurnitureBlock(cell)) return false;
        StartFurniture(*playerController, blockWorldPos, container);
        return true;
    }
    return Ignite(playerController, cell, blockWorldPos, normal, container);
}

bool Block::Ignite(IPlayerController* playerController, const BlockData& blockData, Vector3i blockWorldPos,
                   Engine::Vector3 normal, IServiceLocator& container) const {
    // Without a player this check and the use of the item below are both skipped, so fire can be
    // started by the world itself.
    if (playerController && !IsHolding(playerController, ItemId::Flint_and_Steel)) return false;
    container.SoundsManager()->PlayFlintAndSteel(Utils::ToV3(blockWorldPos));

    Vector3i face = Utils::ToV3i(normal);
    // The fire goes into the neighbour on the tapped side, not into the tapped cell: a tap on the
    // top of (4, 10, 7) aims at (4, 11, 7). That neighbour has to be air.
    BlockDataPosition target = container.World()->GetBlockDataPosition(blockWorldPos + face, false);
    BlockData oldData = target.BlockData();
    if (!target.Chunk || blockData.IsBlueprint() || oldData.IsBlueprint() || oldData.ItemId() != ItemId::Air)
        return false;
    // What doesn't burn itself carries a fire only on its top.
    bool isOnTop = face == Vector3i::Up;
    if (isOnTop ? blockData.ItemId() == ItemId::Air : BlockOf(blockData).Flammability() <= 0) return false;
    // Water right above the new fire prevents it too.
    if (target.Up().BlockData().ItemId() == ItemId::Flowing_Water || !CanBeIgnitedWithFlintAndSteel()) return false;

    // The item is used only after every check has passed, so a refused attempt doesn't wear it.
    if (playerController) playerController->UseItemInHand(false, ItemAction::Using, BlockDatas::AirBlock);
    target.SetBlock(BlockDatas::FireBlock, {.Render = true});
    // The cell already holds the fire when it is handed over for processing.
    container.WeatherController()->AddFireToProcess(target);
    Announce(target, oldData, BlockDatas::FireBlock, container);
    return true;
}

// The caller has to make sure that the cell holds TNT: it is announced as such without being read.
// In a chunk that isn't stable nothing happens and the block stays.
void Block::IgniteTNT(Vector3i blockWorldPos, IServiceLocator& container, IPlayerController* playerController) {
    BlockDataPosition position = container.World()->GetBlockDataPosition(blockWorldPos, false);
    if (!IsStable(position.Chunk)) return;

    position.SetBlock(BlockDatas::AirBlock, {.Render = true});
    Announce(position, BlockDatas::TNTBlock, BlockDatas::AirBlock, container);
    const EntityData primed{.Id = EntityId::PrimedTNT,
                            .Pos = blockWorldPos,
                            .AdditionalData = {ExplosionManager::TNTFuse},
                            .StrData = playerController ? playerController->PlayerId() : "",
                            .Guid = Guid::NewGuid()};
    ExplosionManager::PrimeTNT(position, primed, container);
    // Comes after the cell was emptied, since whatever stood on the TNT has now lost its support.
    container.GeneralBuildManager()->CheckFallingBlock(blockWorldPos + Vector3i::Up, true);
}

// Doesn't look at what the soil is, so only kinds that can be tilled should call it. It does need
// a hoe in hand and air above the cell.
bool Block::Farm(IPlayerController& playerController, Vector3i blockWorldPos, IServiceLocator& container) {
    if (Helper::GetToolType(&playerController) != ToolType::Hoe) return false;
    BlockDataPosition soil = container.World()->GetBlockDataPosition(blockWorldPos, false);
    Vector3i above = blockWorldPos + Vector3i::Up;
    if (!soil.Chunk || container.World()->GetBlock(above).ItemId() != ItemId::Air) return false;

    container.SoundsManager()->PlayFarmSound(Utils::ToV3(above));
    constexpr BlockData Farmland(ItemId::Farmland);
    // The cell as it was before is kept, because both the use of the hoe and the announcement need
    // it.
    BlockData oldData = soil.SetBlock(Farmland, {.Render = true});
    playerController.UseItemInHand(false, ItemAction::Tilling, oldData);
    Announce(soil, oldData, Farmland, container);
    return true;
}

// --- Placing

bool Block::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    // A virtual call, so a kind that overrides only the other form changes this one as well.
    return Construct(placing.LookDirection, placing.ItemId, placing.DecorId, newBlock);
}

bool Block::Construct(Engine::Vector3 lookDirection, ItemId itemId, uint8_t decorId, BlockData& newBlock) const {
    // The face is opposite to the look, so the block's front is turned towards the player.
    newBlock = BlockData({.ItemId = itemId, .DecorId = decorId, .Face = Anti(ToDirection4(lookDirection))});
    return true;
}

bool Block::Build(const BlockBuilding& building, bool& sendChanges) const {
    sendChanges = true;
    // Leaves before the world is touched. This version never refuses a place, so a kind with rules
    // of its own has to override it.
    if (building.CheckOnly) return true;
    building.Position.SetBlock(building.BlockToBuild, {.Render = building.IsPlayer});
    // A falling block announces its own changes.
    if (building.Container.GeneralBuildManager()->CheckFallingBlock(building.Position, false)) sendChanges = false;
    return true;
}

Engine::Box Block::GetBoundBox(const BlockData& data) const {
    // Tested before the height, so a shape that isn't a cube and is both narrow and low gets its
    // bounds here and not as a slab.
    if (data.Width() < 1 && !IsCube())
        return BoundBoxDefaults::NonCubeBounds(data.Width(), data.Height(), data.OverlayDirection());
    if (data.Height() < 1) {
        ItemId id = data.ItemId();
        Orbweave::SlabType half = SlabType();
        // These three keep their half in the cell: 0 is the lower one, any other value the upper.
        // Other low blocks take the half from their kind.
        if (id == ItemId::Stone_Slab || id == ItemId::Wood_Slab || id == ItemId::Red_Sandstone_Slab)
            half = data.AdditionalData() == 0 ? Orbweave::SlabType::Down : Orbweave::SlabType::Up;
        return BoundBoxDefaults::SlabLikeBounds(half, data.Height(), data.AdditionalData());
    }
    return {Engine::Vector3::Zero, Engine::Vector3::One * 0.5f};
}

// Without a locator or settings the answer is no, so kinds that are transparent only on good
// devices count as opaque until both exist.
bool Block::IsGoodDevice() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    const IGameSettings* settings = locator ? locator->GameSettings() : nullptr;
    return settings && settings->GetPerformance() >= DevicePerformance::Medium;
}

}  // namespace Vantor::Cubora
