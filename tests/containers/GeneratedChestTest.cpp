#include "ContainerTest.h"

namespace Vantor::Cubora {

using GeneratedChests = GameSession;

TEST_F(GeneratedChests, AVillageHasLootThatIsGoneOnceItIsTaken) {
    StartProgram(7);
    const int world = CreateWorld(7);
    const auto await = [] { Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; }); };
    const auto chests = [] { return Locator().TileEntityManager()->ChestManager(); };
    EnterWorld();
    await();
    Vector2i from, village;
    int32_t found = 0;
    NativePlugin::nFindNearestVillage(&from, 5000, &village, &found);
    ASSERT_TRUE(found);
    Place({float(village.x), 100, float(village.z)}, 0);
    Until([&] { return World().GetChunk(village); });
    await();

    const auto all = chests()->All();
    const auto filled =
        std::ranges::find_if(all, [](const auto& chest) { return !chest->IsEmpty() && chest->IsInPlay(); });
    ASSERT_NE(filled, all.end());
    const Vector3i place = (*filled)->WorldPos();
    EXPECT_EQ((*filled)->FaceDirection, (*filled)->Cell().FaceDirection());
    const auto loot = (*filled)->GetItems()[0]->Clone();
    const int before = (*filled)->ItemAvailable(loot->ItemId);
    (*filled)->CheckItem(Player(), *loot, loot->StackCount());

    LeaveWorld();
    OpenWorld(world);
    EnterWorld();
    await();
    EXPECT_EQ(Engine::Need(chests()->Find(place).get()).ItemAvailable(loot->ItemId), before - loot->StackCount());
    Close();
}

}  // namespace Vantor::Cubora
