/*
 * Destroys one block in a fixed order: what it yields, the special rule of its kind, its cell, its
 * surroundings and finally the player's reward. The steps work from a copy of the block taken at
 * construction, because the cell itself may already hold something else by then. They share the
 * caller's batch of changes, and the setAir flag, which a kind rule clears when it has put
 * something of its own into the cell. Run is the single entry for this sequence and turns bedrock
 * away before anything has changed.
 */
#include "player/building/BlockDestruction.h"

#include <fmt/format.h>

#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"
#include "entities/ai/IDropManager.h"
#include "entities/effects/IEffectManager.h"
#include "environment/ISoundManager.h"
#include "environment/WeatherController.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "player/building/AttachedBlocks.h"
#include "player/building/BatchWriter.h"
#include "player/building/FenceBuilder.h"
#include "player/building/FireRules.h"
#include "player/building/StairsBuilder.h"
#include "redstone/PistonManager.h"
#include "services/GameAnalyticsController.h"
#include "services/GameServices.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/EnumNames.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/TileContents.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

namespace {

constexpr uint8_t StickyHeadDecor = 1;
constexpr uint8_t JoinedStemDecor = 8, BareStemDecor = 6, BareStemHeight = 13;
constexpr uint8_t SnowOnFlowerBit = 1;

// A slope counts as the block that it is cut from.
ItemId PlainIdOf(const BlockData& block) {
    // The converter works on a local copy of the decor id, and only the id it returns is used
    // here.
    uint8_t decorId = block.DecorId();
    return Helper::ConvertSlopeIdToDefaultId(block.ItemId(), decorId);
}

bool IsFurnace(ItemId id) {
    return id == ItemId::Furnace || id == ItemId::Burning_Furnace;
}

// Where nothing is to drop, these take their contents along. All other containers always leave them.
bool IsKitchen(ItemId id) {
    return IsFurnace(id) || id == ItemId::Brewing_stand || id == ItemId::Campfire;
}

// A joined stem stores the way to its fruit as one more than the direction.
Direction FruitSideOf(const BlockData& stem) {
    // A stored 1 gives direction 0 and a stored 4 gives direction 3. Any other value falls back to
    // West instead of being cast to a direction that doesn't exist.
    const int stored = static_cast<int>(stem.FaceDirection());
    return stored >= 1 && stored <= 4 ? static_cast<Direction>(stored - 1) : Direction::West;
}

}  // namespace

// Keeps references to the container, the builder and the batch, so these must outlive the object.
// The flags are a copy, which lets ApplyKindRule change them without the caller noticing.
BlockDestruction::BlockDestruction(IServiceLocator& container, IBuildManager& builder,
                                   const BlockDataPosition& position, const BlockData& block, IPlayerController* player,
                                   EvolvedBlocks& updated, DestroyFlags flags)
    : _container(container),
      _builder(builder),
      _position(position),
      _place(position.WorldPos),
      _block(block),
      _kind(BlockOf(block)),
      _player(player),
      _updated(updated),
      _flags(flags) {}

bool BlockDestruction::IsIndestructible(const BlockData& block) {
    // Goes through PlainIdOf, so a slope cut from bedrock is as indestructible as the full block.
    return PlainIdOf(block) == ItemId::Bedrock;
}

void BlockDestruction::Run() {
    if (IsIndestructible(_block)) {
        return DebugVantor::LogWarning(
            fmt::format("Attempt to dig bedrock. Game type {0}, Tool type {1}, Weapon type {2}", ToString(Mode()),
                        ToString(Helper::GetToolType(_player)), ToString(Helper::GetWeaponType(_player))));
    }
    // Yield has to come before ApplyKindRule. It recognises a flower that only loses its snow by
    // setAir still being set, and the kind rule clears that flag for the same flower.
    Yield();
    ApplyKindRule();
    // Skipped when the caller asked for it, and also when the kind rule has already written the
    // final cell, as with melted ice or a bare flower. Writing air then would wipe out that
    // result.
    if (_flags.setAir) {
        _position.SetBlock(BlockDatas::AirBlock, {.Render = true, .Deferred = _flags.ignoreCheckNeighbours});
        Record(BlockDatas::AirBlock);
    }
    UpdateSurroundings();
    if (_player) RewardPlayer();
    Record(BlockDatas::AirBlock);
}

// --- What it yields

void BlockDestruction::Yield() {
    // Frames, piston parts and cobwebs are finished within their own case. They never reach the
    // common path below, so whatever they need to unregister or drop must happen there.
    switch (_block.ItemId()) {
        case ItemId::Item_Frame: return YieldFrame();
        case ItemId::Piston_Head: return BreakPistonHead();
        case ItemId::Piston:
        case ItemId::Sticky_Piston:
        case ItemId::Piston_Extension: return BreakPistonBase();
        case ItemId::Cobweb:
            if (_flags.drop && (!_player || _kind.CanDrop(*_player))) DropBlock(ItemId::Cobweb, _kind.SilkTouch());
            return;
        default: break;
    }
    // Contents come out before the tile entity is unregistered, because DropContents finds them by
    // looking that entity up. A furnace destroyed with drop off therefore leaves nothing, while a
    // container outside IsKitchen still spills.
    if (_flags.drop || !IsKitchen(_block.ItemId())) DropContents();
    Tiles().UnregisterTileEntity(_block, _place);
    // A flower that only loses its snow stays where it is, and so leaves no second one.
    if (IsSnowyFlower() && _flags.setAir) return;
    if (DropIfHarvested() && _block.ItemId() == ItemId::Diamond_Ore)
        GameServices::Instance().AchievementsController().UnlockAchievement(
            AchievementName::DigDiamond, _container.GameData()->WorldData.WasCreative, 0);
}

void BlockDestruction::YieldFrame() {
    const auto frame = Tiles().GetItemFrame(_place);
    // When a player hits a filled frame and setAir is off, only the item comes out and the frame
    // remains. An empty frame, or one destroyed without a player, goes as a whole.
    const bool stays = frame && frame->Item() && _player && !_flags.setAir;
    TileContents::Spill(frame, _place, _container, stays);
    if (frame && frame->Item()) frame->SetItem(nullptr);
    if (stays) return;
    Tiles().UnregisterTileEntity(_block, _place);
    DropBlock(ItemId::Item_Frame, false);
}

void BlockDestruction::BreakPistonHead() {
    // The base lies behind the head: a head that faces up at y 11 has its base at y 10.
    const Vector3i base = Shift(_place, Anti(_block.FaceDirection()));
    RemovePistonPart(base);
    // The head's decor is all that tells the two kinds of piston apart here, and the drop is the
    // whole piston, not the head.
    DropBlock(_block.DecorId() == StickyHeadDecor ? ItemId::Sticky_Piston : ItemId::Piston, _kind.SilkTouch());
    StopPistonEngine(base);
}

void BlockDestruction::BreakPistonBase() {
    const Vector3i front = Shift(_place, _block.FaceDirection());
    const BlockData head = _container.World()->GetBlockData(front);
    // The cell in front may hold the head of another piston, so it is removed only if it faces the
    // same way as this base. A retracted piston has no head there and loses just itself.
    if (head.ItemId() == ItemId::Piston_Head && head.FaceDirection() == _block.FaceDirection()) RemovePistonPart(front);
    DropBlock(_block.ItemId(), _kind.SilkTouch());
    StopPistonEngine(_place);
}

void BlockDestruction::RemovePistonPart(Vector3i place) {
    const BlockDataPosition part = _container.World()->GetBlockDataPosition(place, false);
    // The other half can lie across a chunk border. If that chunk isn't there, its half is left
    // alone and the rest of the destruction goes on.
    if (!part.Chunk) return;
    WriteCell(part, BlockDatas::AirBlock, _updated);
    // Comes after the write, so that the block above finds air beneath it when it is checked for
    // falling.
    _builder.CheckFallingBlock(Up(place), true);
    _container.World()->UpdateBlockWithRender(_updated);
}

void BlockDestruction::StopPistonEngine(Vector3i base) {
    if (const auto engine = Tiles().PistonManager()->Find(base)) engine->DestroyHead();
}

// A furnace drops whatever the tool, while other kinds need one that CanDrop accepts. The result
// is false whenever drop is off, so Yield unlocks the diamond achievement only for ore that really
// came out.
bool BlockDestruction::DropIfHarvested() {
    const bool needsNoTool = IsFurnace(_block.ItemId());
    if (!_flags.drop || (!needsNoTool && !_kind.CanDrop(Helper::GetToolType(_player), Helper::GetWeaponType(_player),
                                                        Helper::GetMaterialType(_player))))
        return false;
    DropBlock(_block.ItemId(), _kind.SilkTouch());
    return true;
}

void BlockDestruction::DropBlock(ItemId id, bool silkTouch) {
    _container.DropManager()->DropItem(_place, BrokenBlock{.ItemId = id,
                                                           .DecorId = _block.DecorId(),
                                                           .SilkTouch = silkTouch,
                                                           .Player = _player,
                                                           .AdditionalData = _block.AdditionalData()});
}

void BlockDestruction::DropContents() {
    // Kinds that have no tile entity manager hold nothing, and so nothing is spilled for them.
    if (IBaseTileEntityManager* manager = Tiles().GetTileEntityManager(_block.ItemId()))
        TileContents::Spill(manager->GetEntity(_place), _place, _container);
}

ITileEntityManager& BlockDestruction::Tiles() const {
    return *_container.TileEntityManager();
}

// --- Its cell

void BlockDestruction::ApplyKindRule() {
    // The first branch that fits wins. Most compare the stored id, but ice and snow go through
    // PlainIdOf so that their slopes behave like the full blocks.
    const ItemId id = _block.ItemId();
    if (id == ItemId::Painting) {
        _builder.RemovePainting(_position, _block);
    } else if (id == ItemId::Melon_block || id == ItemId::Pumpkin) {
        RemoveMelonOrPumpkin();
    } else if (Is::FenceWall(id)) {
        _builder.RemoveFence(_place);
    } else if (Is::FenceGate(id)) {
        // Air goes in first, so that the neighbouring fences are worked out against a cell without
        // the gate. The stairs below follow the same order.
        WriteCell(_position, BlockDatas::AirBlock, _updated);
        FenceBuilder::CheckFenceNearFenceGate(_position, _updated, _container, false);
    } else if (Is::Stairs(id)) {
        WriteCell(_position, BlockDatas::AirBlock, _updated);
        StairsBuilder::UpdateStairsNeighbours(_place, _updated, _container);
    } else if (id == ItemId::Obsidian || id == ItemId::Portal) {
        _container.PortalManager()->DestroyPortal({_block, _place});
    } else if (id == ItemId::Fire) {
        _container.WeatherController()->RemoveFireToProcess(_place);
    } else if (IsSnowyFlower()) {
        BlockData bare = _block;
        bare.SetAdditionalData(0);
        WriteCell(_position, bare, _updated);
        // Keeps Run from replacing the bare flower with air.
        _flags.setAir = false;
    } else if (PlainIdOf(_block) == ItemId::Ice) {
        MeltIce();
    } else if (PlainIdOf(_block) == ItemId::Snow) {
        UncoverGrass();
    } else if (BlockRail::IsRail(id)) {
        BlockRail::CheckAndRemoveRailAt(_container, _place, _updated, false, true);
    }
}

void BlockDestruction::RemoveMelonOrPumpkin() {
    const ItemId stemId = _block.ItemId() == ItemId::Pumpkin ? ItemId::Pumpkin_Stem : ItemId::Melon_Stem;
    for (const BlockDataPosition& side : _container.World()->GetBlocksAroundCurrent(_place)) {
        const BlockData stem = side.BlockData();
        if (stem.ItemId() != stemId || stem.DecorId() != JoinedStemDecor) continue;
        // A joined stem beside this fruit may belong to another one. Only a stem whose stored side
        // leads exactly to this place is reset, and the search ends with the first such stem.
        if (Shift(side.WorldPos, FruitSideOf(stem)) != _place) continue;
        side.SetBlock(BlockData({.ItemId = stemId, .DecorId = BareStemDecor, .Height = BareStemHeight}),
                      {.Render = true});
        return;
    }
}

void BlockDestruction::MeltIce() {
    // The pad loses its footing whether water or air is left below, so it is removed and dropped
    // in both cases.
    if (const BlockDataPosition above = _position.Up(); above.BlockData().ItemId() == ItemId::Lily_Pad) {
        WriteCell(above, BlockDatas::AirBlock, _updated);
        _container.DropManager()->DropItem(above.WorldPos, BrokenBlock{.ItemId = ItemId::Lily_Pad});
    }
    const IEffectManager* effects = BlockActions::EffectsOf(_player);
    // Water needs all of these at once: a player outside creative mode, the Upper dimension, a
    // collider underneath and no silk touch. Ice above an empty cell, for instance, leaves air
    // even in survival. The chunk is read without a check, so the position must be in a loaded
    // one.
    const bool leavesWater = _player && Mode() != GameType::Creative &&
                             _position.Chunk->WorldPos().Dimension == static_cast<int16_t>(DimensionType::Upper) &&
                             BlockOf(_position.Down().BlockData()).IsCollider() &&
                             !(effects && effects->SilkTouchEnabled());
    const BlockData left = leavesWater ? BlockDatas::WaterBlock : BlockDatas::AirBlock;
    _position.SetBlock(left, {.Render = true});
    Record(left);
    BlockActions::Announce(_position, _block, left, _container);
    // The cell already has its final content, and Run would otherwise put air over the water.
    _flags.setAir = false;
}

void BlockDestruction::UncoverGrass() {
    const BlockDataPosition below = _position.Down();
    // The comparison includes the decor, so grass in any other state, and any other ground, stays
    // as it is.
    if (!below.BlockData().EqualBlockWithDecor(BlockDatas::GrassBlockSnow)) return;
    const BlockData snowy = below.SetBlock(BlockDatas::GrassBlock);
    IWorld::AddUpdatedBlock(_updated, below.Chunk, below.WorldPos, snowy, BlockDatas::GrassBlock);
}

void BlockDestruction::UpdateSurroundings() {
    FireRules::CheckAndRemoveFire(_position);
    _builder.CheckFallingBlock(_position.Up(), true);
    AttachedBlocks::CheckLantern(_position, _container);
    // Neighbours are told only about the loss of a collider; they get the old block from the copy,
    // since the cell no longer shows it.
    if (_kind.IsCollider())
        _builder.TryUpdateNeighbors(_place, _position.Chunk, _block, BlockDatas::AirBlock, _updated, {});
}

void BlockDestruction::RewardPlayer() {
    // Needs a player, which Run checks before calling. Ore is reported only in survival, and only
    // if it was both dropped and cleared from its cell.
    const ItemId id = _block.ItemId();
    if (Mode() == GameType::Survival && _flags.drop && _flags.setAir && Is::Ore(id))
        GameAnalyticsController::Instance().SendOreIsMined(id);
    if (id == ItemId::Monster_Spawner && Helper::GetToolType(_player) == ToolType::Pickaxe) DropBlock(id, false);
    _player->PlayerStats()->IncreaseExhaustion(ExhaustionType::BreakingABlock);
    _container.SoundsManager()->PlayBlockDestroyed(_kind, Utils::ToV3(_place));
}

void BlockDestruction::Record(const BlockData& newBlock) {
    // Notes a change in the batch without writing to the world. The old value is the copy from
    // construction, so it stays right after the cell has been overwritten.
    IWorld::AddUpdatedBlock(_updated, _position.Chunk, _place, _block, newBlock);
}

bool BlockDestruction::IsSnowyFlower() const {
    // Tests one bit only: additional data of 1 or 3 means snow on the flower, 0 or 2 means none.
    return _block.ItemId() == ItemId::Flower && (_block.AdditionalData() & SnowOnFlowerBit);
}

GameType BlockDestruction::Mode() const {
    return _container.GameData()->WorldData.GameType;
}

}  // namespace Vantor::Cubora
