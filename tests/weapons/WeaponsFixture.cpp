/*
 * Gives the weapon and vehicle tests their hands: building ground, ponds and rails, giving items,
 * passing time and counting drops. The builders change the world through Put or the game's own
 * rail code and then let two ticks pass, except Build, which leaves that to its caller.
 */
#include "weapons/WeaponsTest.h"

#include "entities/LivingCreature.h"
#include "ui/hud/ActionButtonPanelOptions.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

// Puts the creature back on its cell at every update, so it can't wander off or be knocked away.
// The pooled handle ends this once the creature is dead or gone.
LivingCreature& WeaponsTest::Target(EntityId id, Vector3i cell) {
    LivingCreature& creature = Spawn(id, cell);
    Locator().EngineEvents()->OnUpdate().Add(&creature, [held = Pooled(&creature), cell] {
        if (held && !held->IsDead()) held->SetTransform(Utils::ToV3(cell));
    });
    return creature;
}

void WeaponsTest::Fill(Vector3i from, Vector3i to, const BlockData& block) {
    for (int x = from.x; x <= to.x; x++)
        for (int y = from.y; y <= to.y; y++)
            for (int z = from.z; z <= to.z; z++) Put({x, y, z}, block);
    Ticks(2);
}

// Two blocks deep with its top layer at y -1, level with the ground, so a boat belongs at y 0.
void WeaponsTest::Pond(int x0, int z0, int x1, int z1, ItemId liquid) {
    Fill(At(x0, -2, z0), At(x1, -1, z1), BlockData(liquid));
}

void WeaponsTest::Rails(std::vector<Vector3i> cells, ItemId kind) {
    // Each rail's updates are raised before the next is laid, so order matters where tracks join.
    for (Vector3i cell : cells) {
        EvolvedBlocks updated;
        BlockRail::BuildRails(Locator(), cell, updated, kind, 0, {.Check = true, .Force = true});
        World().RaiseUpdatedBlockEvents(updated);
    }
    Ticks(2);
}

std::vector<Vector3i> WeaponsTest::Line(Vector3i from, Vector3i step, int count) {
    std::vector<Vector3i> cells;
    for (Vector3i cell = from; std::ssize(cells) < count; cell = cell + step) cells.push_back(cell);
    return cells;
}

void WeaponsTest::Build(ItemId id, Vector3i cell, Direction face) {
    const BlockData block({.ItemId = id, .Face = face});
    Put(cell, block);
    Tiles().RegisterTileEntity(id, cell, block, "");
}

void WeaponsTest::Frames(int count) {
    for (int i = 0; i < count; i++) Engine::Step(1.0f / 30);
}

std::shared_ptr<Item> WeaponsTest::GiveEnchanted(ItemId id, EnchantmentType type, int level) {
    const auto item = ItemSet::GetItemClone(id, 0, 1);
    item->ItemProperties.Enchantment.Enchantments.push_back({level, type});
    Player().Backpack().AddItem(item, {.addToHotbar = false, .merge = false});
    Player().Hotbar().SetItem(*item);
    return item;
}

int WeaponsTest::Lying(ItemId id) {
    int count = 0;
    for (const auto& item : Locator().DropManager()->Items())
        if (item->ItemId == id) count += item->StackCount();
    return count;
}

// The ticks beforehand let the offer catch up with the player's view. A failed ASSERT ends only
// this function.
void WeaponsTest::PressActionButton() {
    Ticks(2);
    const auto offer = Player().ActionButtonPanelOptions();
    ASSERT_TRUE(offer && offer->Action);
    offer->Action();
    Ticks(2);
}

}  // namespace Vantor::Cubora
