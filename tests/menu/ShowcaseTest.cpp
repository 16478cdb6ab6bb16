/*
 * Stages three pictures: the title, a village with animals, and the crafting page. It creates a
 * world, puts the player on a chosen spot, hands out items and spawns animals relative to where
 * the player looks. The order matters: the ground can be searched only where chunks are loaded,
 * and the animals need the player's final position. The world's camera is off in between to save
 * time.
 */
#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/RandomManager.h"
#include "items/ItemSet.h"
#include "menu/MenuTest.h"
#include "player/Backpack.h"
#include "player/avatar/PlayerMob.h"
#include "support/Newcomer.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

// Takes the pictures of the README. The belongings and some of the animals are handed out.
class Showcase : public MenuTest {
protected:
    static constexpr int64_t VillageByTheSea = 2;
    static constexpr int Forenoon = 4000;

    // SetUp starts the program even when the test is then skipped, so without a picture folder the
    // plain options do.
    Showcase() : MenuTest(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    // Goes down from height 120 to the first cell that has something solid beneath it. If the top
    // block is at 63, the result is 64. The column must be loaded and have solid ground, as
    // nothing else ends the search.
    static Vector3i Ground(int x, int z) {
        Vector3i cell{x, 120, z};
        while (!Newcomer::IsSolid(cell + Vector3i::Down)) cell += Vector3i::Down;
        return cell;
    }
    void StandAt(int x, int z, float yaw, float pitch) {
        // The player is put back up at 120 on every check, so falling doesn't matter while the
        // chunks arrive.
        Until([=] {
            Place({float(x), 120, float(z)}, yaw);
            return MissingChunks() == 0;
        });
        Place(Utils::ToV3(Ground(x, z)), yaw, pitch);
        // Without this the drop from the waiting height could count as a fall and hurt the player
        // in survival.
        Player().PlayerMob().ResetDamageFromFalling();
    }
    // Drawing the frames between the pictures would take minutes.
    static void DrawWorld(bool drawn) { Player().Camera()->MainCamera()->SetEnabled(drawn); }
    static void Spawn(EntityId id, Vector3i cell) {
        EntityData record{.Id = id, .Pos = cell};
        record.Guid = Guid::NewGuid();
        Locator().SpawnManager()->SpawnEntity(World().GetChunk(cell), record);
    }
    // So far to the right of the player, and so far ahead.
    static Vector3i Before(float right, float ahead) {
        // The side is the forward direction turned a quarter in the plane: looking along (0, 0, 1)
        // gives (1, 0, 0). Before(3, 7) is then 3 further in x and 7 further in z, at the height
        // of the ground there.
        const Engine::Vector3 forward = Player().TrForward(), side{forward.z, 0, -forward.x};
        const Vector3i cell = Utils::ToV3i(Player().TrPosition() + side * right + forward * ahead);
        return Ground(cell.x, cell.z);
    }
};

TEST_F(Showcase, TitleVillageAndCraftingTable) {
    using enum ItemId;
    if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
    Pictures::Take("title");

    // Seeded before the world is made, so that the random choices repeat from run to run.
    RandomManager::SetSeed(1);
    Locator().GameSettings()->SetPerformance(DevicePerformance::High);
    Locator().GameSettings()->SetRenderDistance(15);
    CreateWorld(VillageByTheSea, GameType::Survival);
    EnterWorld();
    DrawWorld(false);
    AwaitLoadingScreen();
    const std::pair<ItemId, int> belongings[] = {{Iron_Pickaxe, 1}, {Stone_Sword, 1}, {Wooden_Planks, 42},
                                                 {Cobblestone, 27}, {Torch, 12},      {Bread, 5},
                                                 {Stick, 9},        {Iron_Ingot, 6}};
    for (const auto& [id, count] : belongings) Player().Backpack().AddItem(ItemSet::GetItemClone(id, 0, count));

    StandAt(147, 87, 50, 4);
    // Set after the chunks have arrived, because the wait for them would move the clock on.
    Locator().EngineEvents()->SetTime(Forenoon);
    Screen::Wait(1.5f);
    Spawn(EntityId::Sheep, Before(-3, 5));
    Spawn(EntityId::Sheep, Before(-5, 9));
    Spawn(EntityId::Cow, Before(3, 7));
    Spawn(EntityId::Pig, Before(0, 6));
    Spawn(EntityId::Chicken, Before(-1, 4));
    // The animals get a second to come to rest before the camera is switched on, and then a moment
    // for frames to be drawn.
    Screen::Wait(1);
    DrawWorld(true);
    Screen::Wait(0.1f);
    Pictures::Take("playing");

    const Vector3i table = Before(2, 2);
    Player().Backpack().AddItem(ItemSet::GetItemClone(Crafting_Table, 0, 1));
    Newcomer::TakeInHand(Crafting_Table);
    DrawWorld(false);
    // Building against the upper face of the block below fills the cell itself: for a table at
    // height 64 the block at 63 is used. The tap on the table's own top then opens it.
    Newcomer::Build(table + Vector3i::Down, Vector3i::Up);
    Newcomer::TapFace(table, Vector3i::Up);
    Newcomer::TapItem("CraftPage/Areas/Recipes/List", Iron_Pickaxe);
    Screen::Wait(2.5f);
    Pictures::Take("crafting");
}

}  // namespace Vantor::Cubora
