#include "ContainerTest.h"

namespace Vantor::Cubora {

using GeneratedChests = GameSession;

TEST_F(GeneratedChests, HoldLootThatIsGoneOnceItIsTaken) {
    StartProgram(13);
    const int world = CreateWorld(7, GameType::Survival);
    const auto enter = [this] {
        EnterWorld();
        Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    };
    const auto chests = [] { return Locator().TileEntityManager()->ChestManager(); };
    enter();
    const auto found = chests()->All();
    const auto filled = std::ranges::find_if(found, [](const auto& chest) { return !chest->IsEmpty(); });
    ASSERT_NE(filled, found.end());
    const Vector3i place = (*filled)->WorldPos();
    EXPECT_EQ((*filled)->FaceDirection, (*filled)->Cell().FaceDirection());
    const auto loot = (*filled)->GetItems()[0]->Clone();
    const int all = (*filled)->ItemAvailable(loot->ItemId);
    (*filled)->CheckItem(Player(), *loot, loot->StackCount());

    LeaveWorld();
    OpenWorld(world);
    enter();
    EXPECT_EQ(Player().Backpack().ItemAvailable(loot->ItemId), loot->StackCount());
    EXPECT_EQ(Engine::Need(chests()->Find(place).get()).ItemAvailable(loot->ItemId), all - loot->StackCount());
    Close();
}

}  // namespace Vantor::Cubora
