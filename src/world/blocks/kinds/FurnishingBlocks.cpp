/*
 * Places and operates signs, item frames, beds, cakes and player-designed furniture. Construct
 * works out the block data from the tapped side or the look direction, Build or CanStand decides
 * whether the cell will take it, and Use handles later taps, where true means the tap is used up
 * and the held item isn't placed. Signs, frames and beds also have a tile entity, found by world
 * position, which Build registers for signs and beds once the blocks are in place. Cakes keep
 * their state in the decor id alone, and furniture uses it to find the piece in the item set. The
 * table at the end ties the classes to their item ids.
 */
#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "entities/catalogue/CrossbowHelper.h"
#include "environment/ISoundManager.h"
#include "frame/panels/FurniturePanelOptions.h"
#include "frame/panels/IPanels.h"
#include "frame/panels/SignPanelOptions.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/texts/ILocalizationController.h"
#include "furniture/FurnitureInfo.h"
#include "furniture/FurnitureManager.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/IPlayerStats.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Bed.h"
#include "tileentities/BedManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/Sign.h"
#include "tileentities/SignManager.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/KindTable.h"
#include "world/blocks/kinds/Stations.h"
#include "world/blocks/kinds/TileEntityBlock.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

using enum ItemId;

// A sign that is placed as such, by blueprints and commands.
class BlockWallSign : public Block {
public:
    using Block::Block;

    // The ground and the cell are checked first, then the manager builds and notes the changed
    // cells in the batch. A check-only call returns before anything is registered, shown or
    // announced.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = true;
        const BlockDataPosition& place = building.Position;
        // Read before building, because the manager is also told what the cell held until now.
        BlockData here = place.BlockData();
        if (!CanStandOn(place.Down().BlockData().ItemId()) || Is::OneOf(here.ItemId(), Snow, Carpet)) return false;

        IServiceLocator& container = building.Container;
        SignManager& signs = *container.TileEntityManager()->SignManager();
        EvolvedBlocks updated;
        if (!signs.BuildSign(here, place.WorldPos, building.BlockToBuild, updated, building.CheckOnly)) return false;
        if (building.CheckOnly) return true;
        // A request that brings its own tile entity has that one registered; otherwise the manager
        // makes an entry from the inner item of the block.
        if (building.TileEntity)
            RegisterTileEntity(building, signs);
        else
            signs.RegisterEntity(place.WorldPos, building.BlockToBuild.InnerItemId(), "");
        // Follows the registration because the panel needs the sign that now belongs to this
        // position. Signs not built by a player, such as those of a blueprint, open no panel.
        if (building.IsPlayer) AskForText(signs.GetBlankSign(place.WorldPos), container);
        container.World()->RaiseUpdatedBlockEvents(updated);
        return true;
    }

protected:
    // The part of the ground check that a subclass may tighten; Build asks it about the block
    // below, for signs on a wall as well.
    virtual bool CanStandOn(ItemId ground) const { return ground != Flower_Pot_Block; }

private:
    // The panel options share ownership of the sign, so it stays alive while they do.
    static void AskForText(std::shared_ptr<Sign> sign, IServiceLocator& container) {
        auto options = std::make_shared<SignPanelOptions>();
        options->Sign = std::move(sign);
        options->Player = container.LocalPlayer();
        IPanels::Current().Show(PanelType::SignPanel, std::move(options));
    }
};

// The sign of the hand: hangs on what was tapped, if that holds signs, else stands.
class BlockSign : public BlockWallSign {
public:
    using BlockWallSign::BlockWallSign;

    // The id of the held item is ignored: the result is a wall sign or a standing one. Tapping a
    // suitable block to the east gives a wall sign with width 1, Face West and Overlay East.
    // Tapping the ground gives a standing sign with width 15, Overlay Down and a face opposite to
    // where the player looks.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction side = placing.NormalDirInv;
        BlockData tapped = placing.Position.Shift(side).BlockData();
        // All three must hold: a side was tapped, the block there is a collider, and signs may be
        // set on it. If one fails, the sign stands in the cell instead of the tap being refused.
        bool onWall = !IsVertical(side) && BlockOf(tapped).IsCollider() && SignManager::CanSetSignTo(tapped.ItemId());
        Direction face = onWall ? BlockHelper::GetOppositeDirection(side) : Anti(ToDirection4(placing.LookDirection));
        newBlock = BlockData({.ItemId = onWall ? Wall_Sign : Standing_Sign,
                              .Width = onWall ? 1 : 15,
                              .Face = face,
                              .Overlay = side,
                              .AdditionalData = BlockHelper::AddDirectionToByte(0, face)});
        return true;
    }

protected:
    // Adds snow to the grounds that the base refuses, so the flower pot rule still applies.
    bool CanStandOn(ItemId ground) const override { return ground != Snow && BlockWallSign::CanStandOn(ground); }
};

class BlockItemFrame : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    // Turns what it holds, or takes a piece of what the hand holds.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        if (BlockActions::IsPlacingAgainst(playerController) ||
            container.GameData()->WorldData.MultiplayerType != MultiplayerType::None)
            return false;
        // A block without its tile entity can't be used, and the tap is passed on.
        std::shared_ptr<Cubora::ItemFrame> frame = container.TileEntityManager()->GetItemFrame(blockWorldPos);
        if (!frame) return false;
        // A filled frame only turns, so the held item is kept. An empty frame takes an item if the
        // hand has one; with an empty hand nothing changes, yet the tap still counts as used.
        if (frame->Item()) {
            frame->SetItemRotation(frame->ItemRotation() + 1, true);
            Share(frame, FrameDeed::Turned, container);
            PlaySound(blockWorldPos, container);
        } else if (playerController && playerController->ItemInHand()) {
            // The frame is filled before it is shared, so that what is sent already includes the
            // new item.
            Fill(*frame, *playerController, blockWorldPos, container);
            PlaySound(blockWorldPos, container);
            Share(frame, FrameDeed::Hung, container);
        }
        return true;
    }

    // Only a side of a block can carry a frame. For a tap on a floor or ceiling, the block data is
    // reset and the placement refused; otherwise the frame faces away from the wall stored in the
    // overlay.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Direction wall = placing.NormalDirInv;
        newBlock = {};
        if (IsVertical(wall)) return false;
        Direction face = Anti(wall);
        newBlock = BlockData({.ItemId = Item_Frame,
                              .Width = 1,
                              .Face = face,
                              .Overlay = wall,
                              .AdditionalData = BlockHelper::AddDirectionToByte(0, face)});
        return true;
    }

protected:
    // The cell must be air, so even snow or a plant in it refuses the frame. The overlay set by
    // Construct leads to the block behind, which has to be a collider.
    bool CanStand(const BlockBuilding& building) const override {
        Direction wall = building.BlockToBuild.OverlayDirection();
        return Target(building).ItemId() == Air && BlockOf(building.Position.Shift(wall).BlockData()).IsCollider();
    }

private:
    // The item goes into the frame first and leaves the hand afterwards, since taking the last one
    // could leave the hand empty. In creative mode the hand keeps its item.
    static void Fill(Cubora::ItemFrame& frame, IPlayerController& playerController, Vector3i worldPos,
                     IServiceLocator& container) {
        frame.SetItem(CrossbowHelper::LayDown(playerController.ItemInHand(), playerController, container).get());
        if (container.GameData()->WorldData.GameType != GameType::Creative)
            playerController.Backpack().RemoveItem(*playerController.ItemInHand(), 1);
        // Not written again: a friend may have broken it meanwhile.
        const BlockDataPosition place = container.World()->GetBlockDataPosition(worldPos, false);
        // Old and new are the same block on purpose: the content of the frame changed, not the
        // block, and the change is still announced.
        BlockActions::Announce(place, place.BlockData(), place.BlockData(), container);
    }

    static void PlaySound(Vector3i worldPos, IServiceLocator& container) {
        container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(worldPos), Item_Frame, 0);
    }

    // Does nothing in a game that isn't shared. The deed tells the peers whether the item was
    // turned or newly hung.
    static void Share(const std::shared_ptr<Cubora::ItemFrame>& frame, FrameDeed deed, IServiceLocator& container) {
        if (Rules::IsShared(*container.GameData()))
            container.Network()->Peer2PeerManager()->TileEntityRpc().SendUpdateItemFrame(frame, deed);
    }
};

class BlockBed : public Block {
public:
    using Block::Block;

    // The order of the checks decides who gets the tap. Without a player, or where the player may
    // not open things, it is passed on; in a shared game it ends with a message; where beds don't
    // work or no bed is registered, it is passed on again.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        ITileEntityManager& tileEntities = *container.TileEntityManager();
        if (!playerController || !Stations::MayOpen(playerController, container)) return false;
        if (Rules::IsShared(*container.GameData())) {
            IPanels::Current().ShowPopUp(UIElement::CantSleep);
            return true;  // else what is in the hand would be built onto it
        }
        if (!Rules::BedsWork(*container.GameData()) || !tileEntities.GetBed(blockWorldPos)) return false;
        // The manager's attempt is worked out first and its outcome handed to the player. The tap
        // is used up even if lying down failed.
        playerController->SleepInBed(blockWorldPos,
                                     tileEntities.BedManager()->TryToLieOnBed(*playerController, blockWorldPos));
        return true;
    }

    // The id and decor are fixed and not taken from the held item. The height code comes after the
    // base has filled the block data, or it could be overwritten.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        Block::Construct(placing.LookDirection, Bed, 0, newBlock);
        newBlock.CodeHeight(11);
        return true;
    }

    // The manager writes and announces both halves.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = false;
        Vector3i place = building.Position.WorldPos;
        BedManager& beds = *building.Container.TileEntityManager()->BedManager();
        if (!beds.BuildBed(place, building.BlockToBuild, building.CheckOnly)) return false;
        // The sound and the registration belong to a real build only; a check has its answer by
        // now.
        if (building.CheckOnly) return true;
        building.Container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(place), Bed, 0);
        RegisterTileEntity(building, beds);
        return true;
    }
};

// The decor counts the slices that were eaten.
class BlockCake : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    // One tap eats one slice. A cake with decor 0 becomes decor 1, and one with decor 6 reaches 7
    // and turns into air. Without a player or a loaded chunk, or when something is being placed
    // against the cake, nothing is eaten and the tap is passed on.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3,
             IServiceLocator& container) const override {
        BlockDataPosition place = container.World()->GetBlockDataPosition(blockWorldPos, false);
        if (!playerController || BlockActions::IsPlacingAgainst(playerController) || !place.Chunk) return false;
        playerController->PlayerStats()->EatFood({.FoodPoints = 2, .SaturationPoints = 0.4f});
        // The old block is kept because the announcement needs both states, and the cell no longer
        // holds it after the next line.
        BlockData old = place.BlockData(), left = WithoutSlices(old.DecorId() + 1);
        place.SetBlock(left, {.Render = true});
        BlockActions::Announce(place, old, left, container);
        return true;
    }

    // Each slice takes an eighth of a block off.
    Engine::Box GetBoundBox(const BlockData& data) const override {
        // Given as a centre and half sizes. With two slices gone, 0.25 is taken off: the width is
        // 0.6875 and the centre moves to -0.125, so the box runs from -0.46875 to 0.21875. The low
        // x side thus stays in place while the other moves in. The bottom stays at -0.5 for
        // whatever height the data holds.
        float height = data.Height(), eaten = 0.125f * data.DecorId();
        return {{-eaten / 2, height / 2 - 0.5f, 0}, Engine::Vector3(0.9375f - eaten, height, 0.9375f) * 0.5f};
    }

    // The decor comes from the held item, so a cake placed with a decor above 0 starts with that
    // many slices eaten.
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        newBlock = BlockData({.ItemId = placing.ItemId, .DecorId = placing.DecorId, .Height = 10});
        return true;
    }

protected:
    // The ground has to be a collider and none of the listed blocks, which are refused even though
    // they might carry other things. The cell itself must not hold a flower, small mushroom, crop
    // or sugar cane.
    bool CanStand(const BlockBuilding& building) const override {
        BlockData ground = Ground(building);
        return BlockOf(ground).IsCollider() &&
               !Is::OneOf(ground.ItemId(), Chest, Crafting_Table, Farmland, Furnace, Pumpkin, Melon_block) &&
               !Is::OneOf(Target(building).ItemId(), Flower, Brown_Mushroom, Red_Mushroom, Crops, Sugar_Canes,
                          Carrot_Block, Potato_Block, Beetroot_Block);
    }

private:
    // Has to agree with the largest decor in the cake's row of the table below.
    static constexpr int Slices = 7;

    // Builds the cake anew from constants, so nothing but the number of slices carries over from
    // the old block. The cast can't cut anything off, as counts of 7 and more have already become
    // air.
    static BlockData WithoutSlices(int eaten) {
        if (eaten >= Slices) return BlockDatas::AirBlock;
        return BlockData({.ItemId = Cake_Block,
                          .DecorId = static_cast<uint8_t>(eaten),
                          .Height = 10,
                          .Width = 14,
                          .Face = Direction::East,
                          .Overlay = Direction::East});
    }
};

// One cell of a piece that a player designed; the decor tells which.
class BlockFurniture : public Block {
public:
    using Block::Block;

    // A designing player gets the panel for the piece this cell belongs to; for others the tap can
    // only light the block, and Ignite decides the result.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override {
        BlockData cell = container.World()->GetBlockData(blockWorldPos);
        if (!BlockActions::IsDesigning(playerController, container))
            return Ignite(playerController, cell, blockWorldPos, normal, container);
        const ItemSet::Template piece = ItemSet::GetItem(cell.ItemId(), cell.DecorId());
        if (!piece) return false;  // its file was damaged
        IPanels::Current().Show(PanelType::FurniturePanel,
                                std::make_shared<FurniturePanelOptions>(playerController, piece));
        return true;
    }

    // Refuses a section that is too full before anything is built. The alert appears for a
    // check-only call as well, because the test comes before CheckOnly is looked at.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override {
        sendChanges = false;
        if (IsSectionFull(building.Position)) {
            IPanels::Current().ShowAlert(
                building.Container.LocalizationController()->GetDescription(UIElement::FurnitureFailToBuild));
            return false;
        }
        if (!Block::Build(building, sendChanges)) return false;
        if (building.CheckOnly) return true;
        // From here on the piece is built and only the statistics are left. An unknown item or
        // missing furniture info skips the event and the build still succeeds.
        ItemSet::Template item = ItemSet::GetItem(Furniture, building.BlockToBuild.DecorId());
        if (auto piece = item ? building.Container.FurnitureManager()->GetFurnitureInfo(*item) : nullptr)
            GameAnalyticsController::Instance().SendFurnitureEvent(FurnitureAnalyticsEvent::Build,
                                                                   piece->BlocksCount());
        return true;
    }

private:
    // Each piece has many vertices, and a section has one mesh.
    static bool IsSectionFull(const BlockDataPosition& place) {
        // A missing chunk, or a section that has no mesh object yet, counts as having room.
        if (!place.Chunk) return false;
        Engine::Ref<ChunkletGO> section = place.Chunk->GetChunklet(place.InChunkPos.y).ChunkletGo();
        // Counts the vertices already in the mesh, not those of the new piece. A piece that takes
        // the section past the limit is therefore still accepted, and later ones are refused once
        // the mesh includes it.
        return section && section->VertexCount() > Constants::MaxFurnitureVertices;
    }
};

// clang-format off
constexpr BlockProperties StandingSign = SeeThrough(Loose(Chopped({.IsCollider = false, .BlockType = Shape::Sign, .Hardness = 1, .BlastResistance = 5, .FireEncouragement = 0.05f, .Flammability = 0.2f})));

// The standing sign and the sign item share both properties and class, so they behave alike. The
// bookshelf and the gift box name no class because they need nothing beyond their properties here.
constexpr BlockKind FurnishingKinds[] = {
    {ItemId::Bed, {.IsCube = false, .IsTransparentForLight = true, .IsSolid = SolidSides::None, .BlockType = Shape::Bed, .Hardness = 0.2f, .BlastResistance = 1, .CanBeIgnited = false, .Dug = DigSound::Wood}, Kind<BlockBed>},
    {ItemId::Bookshelf, Chopped({.Hardness = 1.5f, .SilkTouch = true, .BlastResistance = 7.5f, .FireEncouragement = 0.3f, .Flammability = 0.2f}, DigSound::None)},
    {ItemId::Standing_Sign, StandingSign, Kind<BlockSign>},
    {ItemId::Wall_Sign, SeeThrough(Chopped({.IsCollider = false, .BlockType = Shape::WallSign, .DestroyAfterFall = true, .IsLikeVines = true, .Hardness = 1, .BlastResistance = 5}, DigSound::None)), Kind<BlockWallSign>},
    {ItemId::Cake_Block, SeeThrough(Loose({.BlockType = Shape::Cake, .MaxDecorId = 7, .Hardness = 0.1f, .HarvestTools = {}})), Kind<BlockCake>},
    {ItemId::Item_Frame, Thin({.IsCollider = false, .BlockType = Shape::ItemFrame, .IsLikeVines = true, .Hardness = 0}), Kind<BlockItemFrame>},
    {ItemId::Furniture, {.IsTransparent = Transparency::Transparent, .IsTransparentForLight = true, .IsSolid = SolidSides::None}, Kind<BlockFurniture>},
    {ItemId::GiftBox, {.MaxDecorId = 11, .Hardness = 0.1f, .Dug = DigSound::Grass, .Destroyed = BreakSound::Pumpking}},
    {ItemId::Sign_item, StandingSign, Kind<BlockSign>},
};
// clang-format on

}  // namespace

// The span only points at the table, which lives as long as the program, so callers may keep it.
std::span<const BlockKind> FurnishingBlocks() {
    return FurnishingKinds;
}

}  // namespace Vantor::Cubora
