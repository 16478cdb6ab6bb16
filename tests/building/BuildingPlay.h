/*
 * Gives building tests direct calls to the build manager, without aiming or tapping, and counts of
 * what lies about or is carried. Place and Dig settle the engine before they return, so a test can
 * read cells and drops on its next line. Place goes through HoldOnly and so empties the backpack
 * first, while Set writes a cell without the builder.
 */
#pragma once

#include <gmock/gmock.h>

#include <map>

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/avatar/PlayerMob.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/util/EnumNames.h"
#include "support/PlayTest.h"
#include "world/storage/AABBRaycastResult.h"

namespace Vantor::Cubora {

// The player stands on the spawn point with an empty backpack; most things happen out of reach.
class BuildingPlay : public PlayTest {
protected:
    using PlayTest::PlayTest;
    using Counts = std::map<ItemId, int>;

    void SetUp() override {
        PlayTest::SetUp();
        Player().ClearInventory();
        StandAt(At());
    }

    static IBuildManager& Builder() { return *Locator().GeneralBuildManager(); }
    static IDropManager& Drops() { return *Locator().DropManager(); }
    static BlockData CellAt(Vector3i cell) { return World().GetBlockData(cell); }
    static ItemId IdAt(Vector3i cell) { return CellAt(cell).ItemId(); }
    static void Set(Vector3i cell, ItemId id, uint8_t decor = 0) { Put(cell, BlockData(id, decor)); }

    // The backpack's stack.
    static std::shared_ptr<Item> HoldOnly(ItemId id, int count = 1) {
        // Clearing first makes the new stack the whole content, so Carried() later shows just what
        // building has left of it.
        Player().ClearInventory();
        return Give(id, count);
    }
    // As a tap on a face of the block does, `height` above its middle.
    static NetBuildResult Place(ItemId id, Vector3i against, Direction face = Direction::Up,
                                Direction look = Direction::North, float height = 0) {
        const auto item = HoldOnly(id);
        // The hit lies on the face, half a cell from the block's middle. Against (8, -1, 8) with
        // Up it is (8, -0.5, 8). On a side face, a height of 0.3 moves it into the upper half.
        const Engine::Vector3 normal = Utils::ToV3(face);
        const AABBRaycastResult hit{SurroundingBlock(against, CellAt(against), true, false), normal,
                                    Utils::ToV3(against) + normal * 0.5f + Engine::Vector3::Up * height, 3};
        const NetBuildResult result = Builder().Build({.Hit = hit,
                                                       .Player = Player(),
                                                       .LookDirection = Utils::ToV3(look),
                                                       .ItemId = id,
                                                       .IsBlock = item->IsBlock,
                                                       .Item = item});
        Engine::Settle();
        return result;
    }
    // Nothing is returned, so a caller learns whether the digging worked from IdAt and Lying.
    static void Dig(Vector3i cell) {
        Builder().Dig(cell, &Player(), false);
        Engine::Settle();
    }

    static Counts Lying() { return Count(Drops().Items()); }
    static Counts Carried() { return Count(Player().Backpack().GetItems()); }

private:
    // Adds up stacks of one id: 3 and 2 of Dirt become a single entry of 5. An id without a stack
    // has no entry, so an empty map means nothing at all, and indexing the result for a missing id
    // gives 0.
    static Counts Count(const auto& stacks) {
        Counts counts;
        for (const auto& stack : stacks) counts[stack->ItemId] += stack->StackCount();
        return counts;
    }
};

}  // namespace Vantor::Cubora
