#include <future>
#include <thread>

#include "entities/ai/IDropManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "items/DropableItem.h"
#include "player/PlayerTeleportationController.h"
#include "player/building/BuildManagerBase.h"
#include "support/Frames.h"
#include "support/PlayTest.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/SafeFile.h"
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

class SavedTogether : public PlayTest {
protected:
    static Chest& TheChest() { return Engine::Need(Locator().TileEntityManager()->GetChest(At(2, 0, 2)).get()); }

    // Without waiting for the workers.
    static void PlayUntil(const std::function<bool()>& reached) {
        for (int frame = 0; frame < 3000 && !reached(); frame++) {
            Engine::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        ASSERT_TRUE(reached());
    }
    static void AwaitNextSave(const std::function<void()>& begin = [] {}) {
        std::atomic<bool> isWritten{false};
        SafeFile::BeforeStep = [&](std::string_view step) { isWritten = isWritten || step == "remove"; };
        begin();
        PlayUntil([&] { return isWritten.load(); });
        SafeFile::BeforeStep = nullptr;
    }
};

// The record is saved 200 ticks after the start; a column's own time would come 100 to 200 ticks after its change.
TEST_F(SavedTogether, AKillNeitherLosesNorDoublesWhatWentIntoAChest) {
    Put(At(2, 0, 2), BlockData(ItemId::Chest));
    Give(ItemId::Diamond, 10);
    PlayAgain();
    for (auto [before, after] : {std::pair{120, 80}, {0, 150}}) {
        Ticks(before);
        TheChest().PutToChest(Player(), *Player().Backpack().GetItems().at(0), 1);
        Ticks(after);
        PlayAgainAfterAKill();
        EXPECT_EQ(Owned(ItemId::Diamond) + TheChest().ItemAvailable(ItemId::Diamond), 10) << before;
    }
    if (!AreWorkersFree()) {  // else the second may be saved, too
        EXPECT_EQ(Owned(ItemId::Diamond), 9);
    }
}

// The workers are busy, and the chest's column leaves later than the world is saved.
TEST_F(SavedTogether, AKillNeitherLosesNorDoublesWhatWasTakenFromFarAway) {
    Put(At(2, 0, 2), BlockData(ItemId::Chest));
    TheChest().AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 10));
    PlayAgain();
    RunInTurn(false);
    AwaitNextSave();
    TheChest().CheckItem(Player(), *TheChest().GetItems().at(0), 5);
    ASSERT_EQ(Owned(ItemId::Diamond), 5);

    std::promise<void> workersAreFree;
    Engine::Subscriber listener;
    Locator().EventManager()->ChunkDisposed.Add(&listener,
                                                [&, wait = workersAreFree.get_future().share()](Chunk* chunk) {
                                                    if (chunk == World().GetChunk(At(2, 0, 2)))
                                                        Processor.AddTask([wait] { wait.wait(); }, Priority::High);
                                                });
    Player().Teleportation().TeleportTo(At(480, 0, 0), {.dontRebuild = true});
    PlayUntil([] { return !World().GetChunk(At(2, 0, 2)); });
    AwaitNextSave();
    workersAreFree.set_value();
    PlayAgainAfterAKill();
    StandAt(At());
    Until([] { return MissingChunks() == 0; });
    EXPECT_EQ(Owned(ItemId::Diamond), 5);
    EXPECT_EQ(TheChest().ItemAvailable(ItemId::Diamond), 5);
}

// A worker writes the chest's column for the last time, just as the world is saved.
TEST_F(SavedTogether, AKillNeitherLosesNorDoublesWhatAWorkerIsWriting) {
    Put(At(2, 0, 2), BlockData(ItemId::Chest));
    Give(ItemId::Diamond, 10);
    PlayAgain();
    RunInTurn(false);
    AwaitNextSave();
    TheChest().PutToChest(Player(), *Player().Backpack().GetItems().at(0), 5);
    ASSERT_EQ(Owned(ItemId::Diamond), 5);

    Chunk& column = *World().GetChunk(At(2, 0, 2));
    std::promise<void> isHeld, isSaving;
    std::jthread holder([&, saving = isSaving.get_future()] {
        std::lock_guard cells(column.SyncBlocks);  // which the worker needs
        isHeld.set_value();
        saving.wait();
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    });
    isHeld.get_future().wait();
    Player().Teleportation().TeleportTo(At(480, 0, 0), {.dontRebuild = true});
    PlayUntil([&] { return !column.IsStable() && !column.IsChanged(); });
    isSaving.set_value();
    AwaitNextSave([] { World().SaveNow(nullptr); });
    PlayAgainAfterAKill();
    StandAt(At());
    Until([] { return MissingChunks() == 0; });
    EXPECT_EQ(Owned(ItemId::Diamond), 5);
    EXPECT_EQ(TheChest().ItemAvailable(ItemId::Diamond), 5);
}

TEST_F(SavedTogether, WhatIsDroppedBeforeTheLandIsThereIsntLost) {
    const auto diamonds = Give(ItemId::Diamond, 10);
    Player().Teleportation().TeleportTo(At(480, 0, 0), {.dontRebuild = true});
    Player().RequestDropOnHotbarViewerHold(diamonds, 1);
    EXPECT_EQ(Owned(ItemId::Diamond), 10) << "nothing can be thrown there";
    Locator().DropManager()->Drop(Utils::ToV3(At(485, 0, 5)), ItemSet::GetItemClone(ItemId::Emerald, 0),
                                  DropType::Fall);
    Until([] { return MissingChunks() == 0; });
    Ticks(40);
    PlayAgain();
    const auto& lying = Locator().DropManager()->Items();
    EXPECT_TRUE(std::ranges::any_of(lying, [](const auto& item) { return item->ItemId == ItemId::Emerald; }));
}

TEST_F(SavedTogether, WhatIsDroppedOnLandThatIsStillEmptyComesToLieOnIt) {
    RunInTurn(false);
    const Vector3i corner((At().x & ~15) + 480, At().y, At().z & ~15), place = corner + Vector3i(13, 0, 13);
    Player().Teleportation().TeleportTo(corner, {.dontRebuild = true});
    std::optional<NativeLock> delay(std::in_place);  // whoever fills a column needs it
    World().CreateChunk(BlockHelper::WorldToChunk2iPosition(place, 0), Chunk::Heights());
    const auto emerald =
        Locator().DropManager()->Drop(Utils::ToV3(place), ItemSet::GetItemClone(ItemId::Emerald, 0), DropType::Fall);
    for (int tick = 0; tick < 60; tick++) Engine::Step(0.05f);
    delay.reset();
    Until([] { return MissingChunks() == 0; });
    Ticks(40);
    EXPECT_TRUE(emerald->IsInPlay());
    EXPECT_NEAR(emerald->ItemPosition().y, float(place.y), 1);
}

// Something always moves, as under a piston with a fast clock: the save waits 5 seconds, and then not for the arrow.
TEST_F(SavedTogether, ASaveThatCantWaitOnlyLandsBlocks) {
    World().SaveNow(nullptr);
    const Id clock;
    Locator().MovingManager()->RegisterPoints(std::array{At(9, 9, 9)}, clock);
    Ticks(290);
    {
        Engine::Subscriber listener;
        World().PreSaveHook.Add(&listener, [] { ADD_FAILURE() << "stations and shots were meant to stay"; });
        Put(At(2, 50, 2), BlockData(ItemId::Sand));
        Locator().GeneralBuildManager()->CheckFallingBlock(At(2, 50, 2), true);
        Ticks(15);
    }
    Locator().MovingManager()->ResetId(clock);
    PlayAgainAfterAKill();
    EXPECT_EQ(World().GetBlockData(At(2, 0, 2)).ItemId(), ItemId::Sand);
}

}  // namespace Vantor::Cubora
