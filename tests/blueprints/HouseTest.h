/*
 * Builds one fixed house block by block through the build manager, copies it into a blueprint and
 * places blueprints back into the world, either at once or as a plan. The cells are written for an
 * unturned house; Site turns them and adds the corner, so the same lists serve any direction.
 * BuildHouse has to come before TakeHouse, and PlaceAt with a plan before FollowGuide, which works
 * through the active blueprint entities. The helpers are static and share the running world, the
 * player and the blueprint manager.
 */
#pragma once
#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintManager.h"
#include "common/Utils.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/Item.h"
#include "player/building/IBuildManager.h"
#include "shared/util/EnumNames.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/Sign.h"
#include "ui/UIManager.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

// A creative world, and a house with one of everything that has a side. It is built as a player would, in any
// direction, so that a turned blueprint has something to be compared with that no blueprint has made.
class HouseTest : public PlayTest {
protected:
    using Rotation = Blueprint::Rotation;
    static constexpr Vector3i HouseSize{9, 6, 7};
    // Offsets from the unturned corner, inside HouseSize. To find one of them in the world, go
    // through Site, or it is wrong for a turned house.
    static constexpr Vector3i DoorCell{2, 1, 0}, ChestCell{1, 1, 3}, SignCell{2, 2, 3}, FrameCell{3, 2, 3},
        LeverCell{6, 1, 0}, LampCell{6, 1, 4}, CarpetCell{2, 1, 1}, PistonCell{8, 1, 5};

    explicit HouseTest(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}

    struct Site {
        Vector3i Corner;
        Rotation Turn = Rotation::Degree0;
        // The offset is turned first and the corner added afterwards, so Corner is a plain world
        // position that the turn does not touch.
        Vector3i operator[](Vector3i cell) const { return Corner + CellBox::Turn(cell, Turn); }
    };

    static bool TapOn(Vector3i cell, Vector3i face, ItemId id = ItemId::Void, uint8_t decor = 0,
                      Vector3i look = Vector3i::Forward) {
        // The touched point lies half a block from the middle of the cell towards the face, and a
        // hair lower. For the upper face that is 0.5 - 0.01 = 0.49 above the middle, just inside
        // the block.
        const AABBRaycastResult hit{SurroundingBlock(cell, World().GetBlockData(cell), true, false), Utils::ToV3(face),
                                    Utils::ToV3(cell) + Utils::ToV3(face) * 0.5f - Engine::Vector3::Up * 0.01f, 3};
        // Void stands for an empty hand: no item is made and the block flag is false. FollowGuide
        // taps this way.
        const auto item = id == ItemId::Void ? nullptr : ItemSet::GetItemClone(id, decor);
        return Locator()
            .GeneralBuildManager()
            ->Build({hit, Player(), Utils::ToV3(look), id, decor, item && item->IsBlock, item})
            .Success;
    }

    static void BuildHouse(Site site) {
        using enum ItemId;
        constexpr Vector3i Up{0, 1, 0}, North{0, 0, 1}, South{0, 0, -1}, East{1, 0, 0}, West{-1, 0, 0};
        // Takes the cell to be filled, not the one to be tapped. With the face upwards, {2, 1, 0}
        // is filled by a tap on {2, 0, 0}, so the neighbour must be there already and the order of
        // the calls below matters.
        const auto put = [&](Vector3i cell, ItemId id, Vector3i look = {0, 0, 1}, Vector3i face = {0, 1, 0},
                             uint8_t decor = 0) {
            // The face is subtracted before the turn, as both are in the unturned house's
            // directions; the face and the look are then turned by the same amount.
            EXPECT_TRUE(
                TapOn(site[cell - face], CellBox::Turn(face, site.Turn), id, decor, CellBox::Turn(look, site.Turn)))
                << ToString(id) << " at " << cell.ToString();
            Engine::Settle();
        };
        // The floor is the layer y = 0, put on whatever lies one below the corner, so a site needs
        // solid ground under all of its 9 × 7 cells.
        CellBox::ForEach({9, 1, 7}, [&](Vector3i cell) { put(cell, Cobblestone); });
        CellBox::ForEach({5, 3, 5}, [&](Vector3i cell) {
            // Of 0 to 4, the remainder by 4 is zero for 0 and 4, which leaves the outer ring. The
            // door gap is two cells high at x = 2.
            const bool isWall = cell.x % 4 == 0 || cell.z % 4 == 0, isDoor = cell.x == 2 && cell.z == 0 && cell.y < 2;
            const ItemId kind = cell == Vector3i(0, 1, 2) ? Glass_Pane : Wooden_Planks;
            // Nothing stands under the block above the door, so it is put against its neighbour at
            // x = 1, which has to be visited first.
            if (isWall && !isDoor) put(cell + Up, kind, North, cell == Vector3i(2, 2, 0) ? East : Up);
        });
        for (int x = 0; x < 5; x++) {
            put({x, 4, 0}, Oak_Wood_Stairs, North);
            put({x, 4, 4}, Oak_Wood_Stairs, South);
            // The rows between the stairs have no wall beneath them inside the house. Each is put
            // against the row before it, beginning at the stairs of z = 0.
            for (int z = 1; z < 4; z++) put({x, 4, z}, Wooden_Planks, North, North);
            put({x, 5, 1}, SlopeWoodenPlanks, North);
            put({x, 5, 2}, Wood);
            put({x, 5, 3}, SlopeWoodenPlanks, South);
        }
        put(DoorCell, Wooden_door);
        put(ChestCell, Chest);
        put(ChestCell + East, Chest);
        put({3, 1, 1}, Bed);
        put({1, 1, 1}, Furnace, West);
        put(CarpetCell, Carpet, North, Up, 5);
        put({1, 2, 3}, Torch, North, South);
        put({5, 1, 3}, Ladder, West, East);
        put(FrameCell, Item_Frame, North, South);
        put(SignCell, Sign_item, North, South);
        UIManager::Instance().RaiseBackClicked(false);
        // The sign was put against the back wall, hence the lookup as Wall_Sign. Its text is set
        // directly and not typed.
        Locator().TileEntityManager()->GetSign(site[SignCell], Wall_Sign)->ChangeText("Home");
        Locator().TileEntityManager()->GetItemFrame(site[FrameCell])->SetItem(ItemSet::GetItemClone(Apple, 0).get());
        for (Vector3i cell : {Vector3i(8, 1, 0), {8, 1, 1}, {7, 1, 1}}) put(cell, Oak_Fence);
        for (Vector3i cell : {Vector3i(1, 1, 5), {1, 1, 6}, {2, 1, 6}, {3, 1, 6}}) put(cell, Rail);
        put(LeverCell, Lever);
        // Dust, repeater and dust join the lever at z = 0 to the lamp at z = 4 in one straight
        // line.
        put({6, 1, 1}, Redstone);
        put({6, 1, 2}, Redstone_Repeater_inactive);
        put({6, 1, 3}, Redstone);
        put(LampCell, Inactive_Redstone_Lamp);
        put(PistonCell, Piston, East);
        Ticks(4);
    }

    static std::shared_ptr<Blueprint> TakeHouse(Site site) {
        auto blueprint = std::make_shared<Blueprint>();
        blueprint->Take(site.Corner, HouseSize, site.Turn);
        blueprint->SetName("House");
        blueprint->LocalId = Guid::NewGuid().ToString();
        return blueprint;
    }

    // As the blueprint camera does it. Returns the instance of a plan.
    static std::shared_ptr<BlueprintData> PlaceAt(const Blueprint& blueprint, Site site, bool instant) {
        // The work runs later, so it holds a copy of its own and does not depend on the caller's
        // blueprint. The ticks below give it time to run before anything is returned.
        Schedule(
            [copy = blueprint.Copy(), site, instant] {
                const BlueprintInfo info = copy->Build(site.Corner, instant, site.Turn);
                // A plan needs an instance besides its blocks; the manager's current one is what
                // the caller gets back.
                if (!instant) Manager().CreateBlueprintInstance(info, DimensionType::Upper);
            },
            Priority::High);
        Ticks(4);
        return instant ? nullptr : Manager().GetCurrentBlueprintData();
    }

    // Taps the cell that the guide shows, so often or until there is none.
    static void FollowGuide(int taps = 1000) {
        // The count keeps a plan that makes no progress from looping forever. Running out of taps
        // is no failure here, so the caller has to check that the plan is done.
        for (; taps > 0 && !BlueprintEntity::ActiveEntities().empty(); taps--) {
            const Vector3i next = BlueprintEntity::ActiveEntities().front()->WorldSelectionPos();
            ASSERT_TRUE(TapOn(next, Vector3i::Up)) << World().GetBlockData(next).ToString();
            Ticks(2);
        }
    }

    static BlueprintManager& Manager() { return *Locator().BlueprintManager(); }
};

}  // namespace Vantor::Cubora
