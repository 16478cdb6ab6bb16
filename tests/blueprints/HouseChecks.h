/*
 * Compares a house made from a blueprint with a model cell by cell, and tries out its parts. Told
 * turns a cell into text after levelling the directions that may differ, and ExpectAlike compares
 * these texts. ExpectToWork uses the door and the lever and so changes the house; a comparison
 * with an untouched model belongs before it.
 */
#pragma once
#include <fmt/format.h>

#include "HouseTest.h"
#include "entities/ai/IDropManager.h"
#include "tileentities/Chest.h"
#include "tileentities/Door.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

// Whether a house that a blueprint made is what a player would have built.
class HouseChecks : public HouseTest {
protected:
    using HouseTest::HouseTest;

    // What can be told of a cell: where a fence or a rail was looked at from leaves no mark.
    static std::string Told(BlockData cell) {
        const BlockType shape = InnerBlockOf(cell).BlockType();
        if (shape == BlockType::Fence || shape == BlockType::GlassPlane || BlockRail::IsRail(cell.ItemId()) ||
            cell.InnerItemId() == ItemId::Air)
            cell.SetDirectionsFalling(0);
        // One fixed face stands for each of them, so a torch facing East and one facing North give
        // the same text.
        if (Is::OneOf(cell.InnerItemId(), ItemId::Carpet, ItemId::Ladder, ItemId::Torch))
            cell.SetFaceDirection(Direction::South);
        // By hand, a lever gets only one of the two faces of its axis.
        if (cell.InnerItemId() == ItemId::Lever &&
            (cell.FaceDirection() == Direction::East || cell.FaceDirection() == Direction::North))
            cell.SetFaceDirection(Utils::ToOpposite(cell.FaceDirection()));
        // Prints the whole cell as 16 hex digits, so a difference in any bit not levelled above
        // still counts. The cell is a copy; the world keeps its own directions.
        return fmt::format("{} {:016X}", ToString(cell.InnerItemId()), std::bit_cast<uint64_t>(cell));
    }

    // Offsets are taken from each site's own origin, and a mismatch does not stop the walk, so one
    // run lists each differing cell.
    static void ExpectAlike(Site built, Site model) {
        CellBox::ForEach(HouseSize, [&](Vector3i cell) {
            EXPECT_EQ(Told(World().GetBlockData(built[cell])), Told(World().GetBlockData(model[cell])))
                << "at " << cell.ToString();
        });
    }

    void ExpectToWork(Site site) {
        ITileEntityManager& tiles = *Locator().TileEntityManager();
        const auto sign = tiles.GetSign(site[SignCell], ItemId::Wall_Sign);
        EXPECT_TRUE(sign && sign->Text() == "Home");
        const auto frame = tiles.GetItemFrame(site[FrameCell]);
        EXPECT_TRUE(frame && frame->Item() && frame->Item()->ItemId == ItemId::Apple);
        EXPECT_TRUE(tiles.GetChest(site[ChestCell])->IsDuple());
        // The door is worked through its upper half, but the open bit is read from the lower one,
        // so both halves have to belong together.
        EXPECT_TRUE(tiles.GetDoor(site[DoorCell + Vector3i::Up])->TryOpenCloseDoor());
        EXPECT_TRUE(World().GetBlockData(site[DoorCell]).DecorId() & Door::Open);

        // Compared with its state before, the lamp may start lit or dark.
        const bool wasLit = IsLit(site);
        Flip(site);
        EXPECT_NE(IsLit(site), wasLit);
        // A block that had lost its hold would lie about as a dropped item.
        EXPECT_TRUE(Locator().DropManager()->Items().empty());
    }

    static bool IsLit(Site site) {
        return World().GetBlockData(site[LampCell]).ItemId() == ItemId::Active_Redstone_Lamp;
    }
    static void Flip(Site site) {
        BlockOf(World().GetBlockData(site[LeverCell])).Use(&Player(), site[LeverCell], Engine::Vector3::Up, Locator());
        // Gives the lever's signal time to reach the lamp before IsLit is asked.
        Ticks(20);
    }
    static int PlannedCells(Site site) {
        int count = 0;
        // Each cell still only planned adds one, so a finished house gives 0.
        CellBox::ForEach(HouseSize, [&](Vector3i cell) { count += World().GetBlockData(site[cell]).IsBlueprint(); });
        return count;
    }
};

}  // namespace Vantor::Cubora
