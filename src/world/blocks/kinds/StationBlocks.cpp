/*
 * Defines the blocks that players work at, from chests and furnaces to beacons and monster
 * spawners, and what a tap on them does. Use typically checks whether the player may open the
 * block, fetches the tile entity for the cell, and shows a panel bound to it. The BlockStation
 * template carries this path for furnaces, anvils, enchantment tables and brewing stands, with
 * Show split off so that a subclass can apply its own check. Cauldron and spawner act on the held
 * item instead. Construct and Build overrides fix the cell data before the entity is registered.
 */
#include "common/Vector3Extension.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "items/Item.h"
#include "player/building/IBuildManager.h"
#include "tileentities/Anvil.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Chest.h"
#include "tileentities/CraftingTable.h"
#include "tileentities/EnchantmentTable.h"
#include "tileentities/Furnace.h"
#include "tileentities/MobSpawner.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Stations.h"
#include "world/blocks/kinds/TileEntityBlock.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;
using namespace Stations;

using enum ItemId;

class BlockChest : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    // The panel is shown for the container's local player, not for the controller that was passed
    // in; that one only takes part in the check.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return MayOpen(playerController, container) && TryOpenChest(blockWorldPos, container.LocalPlayer(), container);
    }

    // Keeps the orientation from the look direction but forces decor 0, whatever the placed item
    // carries.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, placing.ItemId, 0, newBlock);
    }

    // Clears the decor once more for data that didn't come from Construct. The argument is const,
    // so the change is made on a copy, and only the copy goes to the base.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        BlockBuilding single = building;
        single.BlockToBuild.SetDecorId(0);
        return TileEntityBlock::Build(single, sendChanges);
    }

    // A chest whose lid is kept shut takes the tap all the same.
    static bool TryOpenChest(Vector3i blockWorldPos, IClientPlayerController* player, IServiceLocator& container) {
        // The qualified name is needed because using enum ItemId brings in an enumerator called
        // Chest, which hides the class here.
        std::shared_ptr<Cubora::Chest> chest = container.TileEntityManager()->GetChest(blockWorldPos);
        if (!chest) return false;
        // Runs before the lid is read and the panel is given the chest. A caller that comes here
        // directly has to check beforehand whether the player may open it, since this method
        // doesn't.
        chest->CheckNeighbour();
        return chest->GetClosed() || ShowPanel(PanelType::ChestPanel, &ChestPanelOptions::Chest, chest, player);
    }
};

// Shows the inventory panel in its crafting mode rather than a panel of its own, so it can't use
// the BlockStation template.
class BlockCraftingTable : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        if (!MayOpen(playerController, container)) return false;
        std::shared_ptr<CraftingTable> table = container.TileEntityManager()->GetCraftingTable(blockWorldPos);
        if (!table) return false;
        // The lock has to be taken before the pointer is moved into the options, which leaves
        // table empty.
        table->Lock(container.LocalPlayer());
        auto options = std::make_shared<InventoryPanelOptions>();
        options->Player = AsClient(playerController);
        options->OpenForCraftTableForce = true;
        options->CraftingTable = std::move(table);
        IPanels::Current().Show(PanelType::InventoryPanel, std::move(options));
        return true;
    }
};

// A station that one player has at a time. The kinds differ in their panel and in who keeps their content.
template <PanelType Panel, auto Field, auto Find>
class BlockStation : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return MayOpen(playerController, container) && Show(playerController, blockWorldPos, container);
    }

protected:
    static bool Show(IPlayerController* playerController, Vector3i blockWorldPos, IServiceLocator& container) {
        // Field and Find are pointers to members fixed at compile time: one names the slot in the
        // panel options, the other the manager's lookup. For a furnace this calls GetFurnace with
        // the cell's position. The parentheses are required, because a call binds tighter than
        // ->*.
        return Occupy(Panel, Field, (container.TileEntityManager()->*Find)(blockWorldPos), AsClient(playerController));
    }
};

using FurnaceStation =
    BlockStation<PanelType::FurnacePanel, &FurnacePanelOptions::Furnace, &ITileEntityManager::GetFurnace>;

// Differs from the shared station only in placing: it is oriented by the look direction and gets
// decor 0.
class BlockFurnace : public FurnaceStation {
public:
    using FurnaceStation::FurnaceStation;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, placing.ItemId, 0, newBlock);
    }
};

// Open to spectators too.
class BlockBurningFurnace : public FurnaceStation {
public:
    using FurnaceStation::FurnaceStation;

    // Calls Show directly instead of going through MayOpen, and repeats only the test for placing
    // against the block.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return !BlockActions::IsPlacingAgainst(playerController) && Show(playerController, blockWorldPos, container);
    }
};

class BlockEnchantmentTable
    : public BlockStation<PanelType::EnchantmentTablePanel, &EnchantmentTableOptions::EnchantmentTable,
                          &ITileEntityManager::GetEnchantmentTable> {
public:
    using BlockStation::BlockStation;

    // A spectator's tap is taken, but opens nothing.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        // The order matters: placing against the table gives false for spectators too, and only
        // after that does watching count as a used tap. Show isn't reached for a spectator, so the
        // table isn't occupied.
        return !BlockActions::IsPlacingAgainst(playerController) &&
               (IsWatching(container) || Show(playerController, blockWorldPos, container));
    }
};

class BlockAnvil : public BlockStation<PanelType::AnvilPanel, &AnvilOptions::Anvil, &ITileEntityManager::GetAnvil> {
public:
    using BlockStation::BlockStation;

    // The box is thinner along the axis that the anvil faces. Facing north, the size is 1.01 by
    // 1.01 by 0.7, halved to 0.505, 0.505 and 0.35; a face other than these four keeps the full
    // size.
    Engine::Box GetBoundBox(const BlockData& data) const override {
        Direction face = data.FaceDirection();
        Engine::Vector3 size(1.01f, 1.01f, 1.01f);
        if (face == Direction::South || face == Direction::North) size.z = 0.7f;
        if (face == Direction::East || face == Direction::West) size.x = 0.7f;
        return {{}, size * 0.5f};
    }

    // The fall is checked only after the base has built the anvil, and the flag is cleared last so
    // that the base can't set it again. A check-only build skips the fall test, so asking whether
    // an anvil fits can't make one drop. The result is true whether or not it falls.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        if (!TileEntityBlock::Build(building, sendChanges)) return false;
        // A falling anvil announces its own changes.
        if (!building.CheckOnly &&
            building.Container.GeneralBuildManager()->CheckFallingBlock(building.Position, false))
            sendChanges = false;
        return true;
    }
};

class BlockBrewingStand : public BlockStation<PanelType::BrewingStandPanel, &BrewingStandOptions::BrewingStand,
                                              &ITileEntityManager::GetBrewingStand> {
public:
    using BlockStation::BlockStation;

protected:
    // The StationKinds row sets no build sound, so it is played here, with Bed as the item whose
    // sound is used. The base call is still needed, as it does the registering.
    void Register(const BlockBuilding& building) const override {
        building.Container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(building.Position.WorldPos), Bed, 0);
        TileEntityBlock::Register(building);
    }
};

class BlockCauldron : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        // An empty hand or a missing player leaves the tap unused, so the player can be
        // dereferenced below. What the item does, and whether the tap counts as used, is decided
        // by the cauldron itself.
        std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
        if (!item || IsWatching(container)) return false;
        std::shared_ptr<Cubora::Cauldron> cauldron = container.TileEntityManager()->GetCauldron(blockWorldPos);
        return cauldron && cauldron->Use(*playerController, *item);
    }
};

// Has no tile entity. The panel gets the beacon manager and the cell's position instead, and
// without a manager the tap is left unused.
class BlockBeacon : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        IClientPlayerController* player = AsClient(playerController);
        if (!MayOpen(playerController, container) || !player || !container.BeaconManager()) return false;
        auto options = std::make_shared<BeaconPanelOptions>();
        options->Player = player;
        options->BeaconManager = container.BeaconManager();
        options->BeaconWorldPos = blockWorldPos;
        IPanels::Current().Show(PanelType::BeaconPanel, std::move(options));
        return true;
    }
};

// Its cell holds the creature that it begins with.
class BlockMonsterSpawner : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        if (BlockActions::IsHolding(playerController, Spawn_Egg)) {
            IBaseTileEntityManager* spawners = container.TileEntityManager()->GetTileEntityManager(Monster_Spawner);
            // The cast gives null if the cell has no entity or one of another type; the tap then
            // goes on to Block::Use, as it does without an egg in hand. The egg's decor selects
            // the new creature.
            if (auto spawner = std::dynamic_pointer_cast<MobSpawner>(spawners->GetEntity(blockWorldPos))) {
                spawner->ReplaceMob(SpawnEgg::GetEntityId(playerController->ItemInHand()->DecorId), true);
                return true;
            }
        }
        return Block::Use(playerController, blockWorldPos, normal, container);
    }

    // Writes the Monster_Spawner id itself and ignores the id and decor of the placed item.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing.LookDirection, Monster_Spawner, 0, newBlock);
        std::vector<EntityId> creatures = SpawnManagerBase::GetAllowedMobsForMobSpawner();
        std::erase(creatures, EntityId::Creeper);
        // The random number is used directly as an index, so at least one creature must remain
        // after the creeper is removed. With five left, valid indices are 0 to 4.
        EntityId creature = creatures[static_cast<size_t>(RandomManager::Next(static_cast<int>(creatures.size())))];
        // Only one byte is stored, so the creature's id must not exceed 255; 300 would be kept as
        // 44.
        newBlock.SetAdditionalData(static_cast<uint8_t>(creature));
        return true;
    }

protected:
    // An entity that comes with the building is registered as it is, so its state survives.
    // Otherwise a new spawner is made from the cell data, which carries the creature chosen in
    // Construct. TileEntityBlock::Register isn't called, as the new entity has to be a MobSpawner.
    void Register(const BlockBuilding& building) const override {
        Vector3i place = building.Position.WorldPos;
        std::shared_ptr<ITileEntity> spawner = building.TileEntity;
        if (!spawner) spawner = std::make_shared<MobSpawner>(building.Container, place, building.BlockToBuild);
        TileEntitiesOf(building).RegisterEntity(spawner, place, building.EntityName);
    }
};

// clang-format off
constexpr BlockKind StationKinds[] = {
    {ItemId::Monster_Spawner, SeeThrough({.BlockType = Shape::BackFace, .Hardness = 5, .HarvestTools = {Tool::Pickaxe}, .DiggingAccelerators = AllFive, .BlastResistance = 25, .Dug = DigSound::Stone, .Destroyed = BreakSound::Solid, .Built = BuildSound::Spawner}), Kind<BlockMonsterSpawner>},
    {ItemId::Chest, Chopped({.Hardness = 2.5f, .BlastResistance = 12.5f, .CanGetFireFromLava = true}), Kind<BlockChest>},
    {ItemId::Crafting_Table, Chopped({.Hardness = 2.5f, .BlastResistance = 12.5f, .CanGetFireFromLava = true}), Kind<BlockCraftingTable>},
    {ItemId::Furnace, Mined({.Hardness = 3.5f, .BlastResistance = 17.5f}), Kind<BlockFurnace>},
    {ItemId::Burning_Furnace, Mined({.LightLevel = 13, .Hardness = 3.5f}), Kind<BlockBurningFurnace>},
    {ItemId::Enchantment_Table, Mined({.LightLevel = 12, .Hardness = 5, .BlastResistance = 6000}), Kind<BlockEnchantmentTable>},
    {ItemId::Brewing_stand, {.IsCube = false, .IsTransparentForLight = true, .LightLevel = 1, .Hardness = 0.5f, .HarvestTools = {Tool::Pickaxe, Tool::None}, .HarvestMaterials = AllFive, .DiggingAccelerators = AllFive, .BlastResistance = 2.5f}, Kind<BlockBrewingStand>},
    {ItemId::Cauldron, SeeThrough(Mined({.BlockType = Shape::Cauldron, .BlastResistance = 10}, DigSound::None)), Kind<BlockCauldron>},
    {ItemId::Beacon, {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .Hardness = 3, .BlastResistance = 3, .Dug = DigSound::Stone}, Kind<BlockBeacon>},
    {ItemId::Anvil, Mined({.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Anvil, .CanLevitate = false, .MaxDecorId = 2, .Hardness = 5, .BlastResistance = 6000, .Destroyed = BreakSound::Solid, .Built = BuildSound::Anvil}), Kind<BlockAnvil>},
};
// clang-format on

}  // namespace

// Furnace and Burning_Furnace are separate ids with separate rows, yet both look up their content
// through GetFurnace; the burning one adds light level 13.
std::span<const BlockKind> StationBlocks() {
    return StationKinds;
}

}  // namespace Vantor::Cubora
