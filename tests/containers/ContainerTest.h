#pragma once
#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "shared/util/EnumNames.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/KindManagers.h"

namespace Vantor::Cubora {

// A player in a small world, who builds containers and counts what they hold.
class ContainerTest : public PlayTest {
protected:
    using PlayTest::PlayTest;

    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    static std::shared_ptr<Item> Stack(ItemId id, int count = 1, uint8_t decor = 0) {
        return ItemSet::GetItemClone(id, decor, count);
    }
    static int Count(const std::shared_ptr<Item>& stack) { return stack ? stack->StackCount() : 0; }
    static BlockData CellAt(Vector3i cell) { return World().GetBlockData(cell); }

    // The cell with its tile entity.
    template <class Kind>
    static std::shared_ptr<Kind> Build(ItemId id, Vector3i cell, Direction face = Direction::South) {
        const BlockData block({.ItemId = id, .Face = face});
        Put(cell, block);
        Tiles().RegisterTileEntity(id, cell, block, "");
        return std::dynamic_pointer_cast<Kind>(Tiles().GetTileEntityManager(id)->GetEntity(cell));
    }
    static auto BuildChest(Vector3i cell, Direction face = Direction::South) {
        return Build<Chest>(ItemId::Chest, cell, face);
    }
    static auto BuildHopper(Vector3i cell, Direction face = Direction::Down) {
        return Build<Hopper>(ItemId::Hopper, cell, face);
    }
    static auto BuildFurnace(Vector3i cell) { return Build<Furnace>(ItemId::Furnace, cell); }
    static void Break(Vector3i cell);

    // A cell near the spawn point whose western neighbour belongs to another column.
    static Vector3i Border(int x = 0, int y = 0, int z = 0) {
        return {((At().x + 8) & ~15) + x, At(0, y).y, At().z + 3 + z};
    }
    // With the columns that the player sees there.
    void TravelTo(Vector3i cell);
};

}  // namespace Vantor::Cubora
