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
#include "world/blocks/kinds/StationBlock.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

class BlockChest : public BlockStation {
public:
    using BlockStation::BlockStation;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, placing.ItemId, 0, newBlock);
    }

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        BlockBuilding plain = building;
        plain.BlockToBuild.SetDecorId(0);
        return BlockStation::Build(plain, sendChanges);
    }

protected:
    bool Open(Vector3i place, IClientPlayerController*, IServiceLocator& container) const override {
        std::shared_ptr<Cubora::Chest> chest = container.TileEntityManager()->GetChest(place);
        if (!chest) return false;
        chest->CheckNeighbour();
        return chest->GetClosed() || ShowPanel(PanelType::ChestPanel, &ChestPanelOptions::Chest, std::move(chest),
                                               BlockActions::LocalPlayer(container));
    }
};

class BlockCraftingTable : public BlockStation {
public:
    using BlockStation::BlockStation;

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        std::shared_ptr<CraftingTable> table = container.TileEntityManager()->GetCraftingTable(place);
        if (!table) return false;
        table->Lock(BlockActions::LocalPlayer(container));
        auto options = std::make_shared<InventoryPanelOptions>();
        options->Player = player;
        options->OpenForCraftTableForce = true;
        options->CraftingTable = std::move(table);
        UIManager::Instance().Show(PanelType::InventoryPanel, std::move(options));
        return true;
    }
};

class BlockFurnace : public BlockStation {
public:
    using BlockStation::BlockStation;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return Block::Construct(placing.LookDirection, placing.ItemId, 0, newBlock);
    }

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        return Occupy(PanelType::FurnacePanel, &FurnacePanelOptions::Furnace,
                      container.TileEntityManager()->GetFurnace(place), player);
    }
};

// Open to spectators too.
class BlockBurningFurnace : public BlockFurnace {
public:
    using BlockFurnace::BlockFurnace;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        return !BlockActions::IsPlacingAgainst(playerController) &&
               Open(blockWorldPos, dynamic_cast<IClientPlayerController*>(playerController), container);
    }
};

class BlockEnchantmentTable : public BlockStation {
public:
    using BlockStation::BlockStation;

    // A spectator's tap is taken, but opens nothing.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        return (!BlockActions::IsPlacingAgainst(playerController) && IsWatching(container)) ||
               BlockStation::Use(playerController, blockWorldPos, normal, container);
    }

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        return Occupy(PanelType::EnchantmentTablePanel, &EnchantmentTableOptions::EnchantmentTable,
                      container.TileEntityManager()->GetEnchantmentTable(place), player);
    }
};

class BlockAnvil : public BlockStation {
public:
    using BlockStation::BlockStation;

    Engine::Box GetBoundBox(const BlockData& data) const override {
        Direction face = data.FaceDirection();
        Engine::Vector3 size(1.01f, 1.01f, 1.01f);
        if (face == Direction::South || face == Direction::North) size.z = 0.7f;
        if (face == Direction::East || face == Direction::West) size.x = 0.7f;
        return {{}, size * 0.5f};
    }

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        if (!BlockStation::Build(building, sendChanges)) return false;
        // A falling anvil announces its own changes.
        if (!building.CheckOnly &&
            building.Container.GeneralBuildManager()->CheckFallingBlock(building.Position, false))
            sendChanges = false;
        return true;
    }

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        return Occupy(PanelType::AnvilPanel, &AnvilOptions::Anvil, container.TileEntityManager()->GetAnvil(place),
                      player);
    }
};

class BlockBrewingStand : public BlockStation {
public:
    using BlockStation::BlockStation;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        if (!building.CheckOnly)
            building.Container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(building.Position.WorldPos), Bed, 0);
        return BlockStation::Build(building, sendChanges);
    }

protected:
    bool Open(Vector3i place, IClientPlayerController* player, IServiceLocator& container) const override {
        return Occupy(PanelType::BrewingStandPanel, &BrewingStandOptions::BrewingStand,
                      container.TileEntityManager()->GetBrewingStand(place), player);
    }
};

class BlockCauldron : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        std::shared_ptr<Item> item = playerController ? playerController->ItemInHand() : nullptr;
        if (!item || IsWatching(container)) return false;
        std::shared_ptr<Cubora::Cauldron> cauldron = container.TileEntityManager()->GetCauldron(blockWorldPos);
        return cauldron && cauldron->Use(*playerController, *item);
    }
};

class BlockBeacon : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        auto* player = dynamic_cast<IClientPlayerController*>(playerController);
        if (BlockActions::IsPlacingAgainst(playerController) || IsWatching(container) || !player ||
            !container.BeaconManager())
            return false;
        auto options = std::make_shared<BeaconPanelOptions>();
        options->Player = player;
        options->BeaconManager = container.BeaconManager();
        options->BeaconWorldPos = blockWorldPos;
        UIManager::Instance().Show(PanelType::BeaconPanel, std::move(options));
        return true;
    }
};

// Its cell holds the creature that it begins with.
class BlockMonsterSpawner : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        if (BlockActions::IsHolding(playerController, Spawn_Egg))
            if (auto spawner = container.TileEntityManager()->GetMobSpawner(blockWorldPos)) {
                spawner->ReplaceMob(SpawnEgg::GetEntityId(playerController->ItemInHand()->DecorId), true);
                return true;
            }
        return Block::Use(playerController, blockWorldPos, normal, container);
    }

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing.LookDirection, Monster_Spawner, 0, newBlock);
        std::vector<EntityId> creatures(SpawnManagerBase::AllowedMobsForMobSpawner.begin(),
                                        SpawnManagerBase::AllowedMobsForMobSpawner.end());
        std::erase(creatures, EntityId::Creeper);
        EntityId creature = creatures[static_cast<size_t>(RandomManager::Next(static_cast<int>(creatures.size())))];
        newBlock.SetAdditionalData(static_cast<uint8_t>(creature));
        return true;
    }
};

// clang-format off
constexpr BlockKind Kinds[] = {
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

std::span<const BlockKind> StationBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
