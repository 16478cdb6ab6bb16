#pragma once

#include <vector>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "items/DropableItem.h"
#include "shared/types/BlockDatas.h"
#include "support/PlayTest.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

// Play with targets, ponds and tracks.
class WeaponsTest : public PlayTest {
protected:
    using PlayTest::PlayTest;
    using Vector3 = Engine::Vector3;

    template <class Kind>
    static std::vector<Kind*> All() {
        std::vector<Kind*> found;
        for (Entity* entity : Locator().SpawnManager()->Entities())
            if (auto* ofKind = dynamic_cast<Kind*>(entity)) found.push_back(ofKind);
        return found;
    }
    template <class Kind>
    static Kind& The() {
        return *All<Kind>().at(0);
    }

    template <class Kind = LivingCreature>
    static Kind& Spawn(EntityId id, Vector3i cell, float yaw = 0, std::vector<int32_t> data = {}) {
        EntityData record{.Id = id, .Pos = cell, .Rotation = yaw};
        record.AdditionalData = std::move(data);
        Entity* entity = Locator().SpawnManager()->ObligateSpawn(World().GetChunk(cell), record);
        Ticks(2);
        return dynamic_cast<Kind&>(Engine::Need(entity));
    }
    // One that can't walk away.
    static LivingCreature& Target(EntityId id, Vector3i cell);

    static void Fill(Vector3i from, Vector3i to, const BlockData& block);
    // Two deep, in place of the ground.
    static void Pond(int x0, int z0, int x1, int z1, ItemId liquid = ItemId::Flowing_Water);
    // As a player lays them: each joins the one before.
    static void Rails(std::vector<Vector3i> cells, ItemId kind = ItemId::Rail);
    static std::vector<Vector3i> Line(Vector3i from, Vector3i step, int count);

    static ITileEntityManager& Tiles() { return *Locator().TileEntityManager(); }
    // The cell with its tile entity.
    static void Build(ItemId id, Vector3i cell, Direction face = Direction::North);
    // Steering and friction count per frame, so these are the game's own: thirty a second, and none between.
    static void Frames(int count);

    static std::shared_ptr<Item> GiveEnchanted(ItemId id, EnchantmentType type, int level = 1);
    static ItemId IdAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static void ClearDrops() { Locator().DropManager()->RemoveAllItems(); }
    static void PressActionButton();
};

}  // namespace Vantor::Cubora
