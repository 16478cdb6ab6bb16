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
        Me().ClearInventory();
        StandAt(At());
    }

    static ClientPlayerController& Me() { return dynamic_cast<ClientPlayerController&>(*Locator().LocalPlayer()); }
    static IBuildManager& Builder() { return *Locator().GeneralBuildManager(); }
    static IDropManager& Drops() { return *Locator().DropManager(); }
    static BlockData CellAt(Vector3i cell) { return World().GetBlockData(cell); }
    static ItemId IdAt(Vector3i cell) { return CellAt(cell).ItemId(); }
    static void Set(Vector3i cell, ItemId id, uint8_t decor = 0) { Put(cell, BlockData(id, decor)); }

    static void StandAt(Vector3i cell) {
        Me().PlayerMob().SetTransform(Utils::ToV3(cell));
        Me().UpdateCurrentPosition();
        Ticks(2);
    }
    // The backpack's stack.
    static std::shared_ptr<Item> Hold(ItemId id, uint8_t decor = 0, int count = 1) {
        Me().ClearInventory();
        Me().Backpack().AddItem(ItemSet::GetItemClone(id, decor, count));
        Me().Hotbar().SelectItem(0);
        return Me().Hotbar().GetSelected();
    }
    // As a tap on a face of the block does, `height` above its middle.
    static NetBuildResult Place(ItemId id, Vector3i against, Direction face = Direction::Up,
                                Direction look = Direction::North, float height = 0) {
        const auto item = Hold(id);
        const Engine::Vector3 normal = Utils::ToV3(face);
        const AABBRaycastResult hit{SurroundingBlock(against, CellAt(against), true, false), normal,
                                    Utils::ToV3(against) + normal * 0.5f + Engine::Vector3::Up * height, 3};
        const NetBuildResult result = Builder().Build({.Hit = hit,
                                                       .Player = Me(),
                                                       .LookDirection = Utils::ToV3(look),
                                                       .ItemId = id,
                                                       .IsBlock = item->IsBlock,
                                                       .Item = item});
        Engine::Settle();
        return result;
    }
    static void Dig(Vector3i cell) {
        Builder().Dig(cell, &Me(), false);
        Engine::Settle();
    }

    static Counts Lying() { return Count(Drops().Items()); }
    static Counts Carried() { return Count(Me().Backpack().GetItems()); }

private:
    static Counts Count(const auto& stacks) {
        Counts counts;
        for (const auto& stack : stacks) counts[stack->ItemId] += stack->StackCount();
        return counts;
    }
};

}  // namespace Vantor::Cubora
