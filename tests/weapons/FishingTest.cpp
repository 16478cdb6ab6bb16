/*
 * Tests the fishing rod from cast to catch. Each test casts from the same spot, looks at what the
 * bobber landed on and reels in, where the wear of the rod tells what was on the hook: 0 for empty
 * water, 1 for a catch, 2 for the ground and 5 for a creature. A press with the bobber out reels
 * in, so a cast must be ended before the next one starts.
 */
#include "items/projectiles/Bobber.h"
#include "weapons/WeaponsTest.h"

namespace Vantor::Cubora {

class Fishing : public WeaponsTest {
protected:
    void SetUp() override {
        WeaponsTest::SetUp();
        StandAt(At());
        _rod = Give(ItemId::Fishing_Rod);
        LookAt(Utils::ToV3(At(0, 1, 20)));
    }
    static Bobber& Cast() {
        // The ticks after the hold give the bobber time to land before its location is read.
        Hold(10);
        Ticks(30);
        return Engine::Need(Player().Bobber());
    }
    // The wear of the rod.
    float ReelIn() {
        const float before = _rod->ItemProperties.Durability();
        PressActionButton();
        EXPECT_FALSE(Player().Bobber());
        return before - _rod->ItemProperties.Durability();
    }

    std::shared_ptr<Item> _rod;
};

TEST_F(Fishing, OnlyTheLastDipOfABiteCatches) {
    Pond(-3, 2, 3, 24);
    EXPECT_EQ(Cast().Location(), BobberLocation::WaterEmpty);
    EXPECT_EQ(ReelIn(), 0);
    EXPECT_EQ(Player().Backpack().GetItems().size(), 1u);

    Bobber& bobber = Cast();
    // The wait is random, so many draws are checked: between 5 and 45 without the enchantment, at
    // most 30 with Lure 3.
    for (int draw = 0; draw < 200; draw++) EXPECT_NEAR(bobber.DrawWaitingTime(), 25, 20);
    bobber.Lure = {3, EnchantmentType::Lure};
    for (int draw = 0; draw < 200; draw++) EXPECT_LE(bobber.DrawWaitingTime(), 30);
    Until([&] { return bobber.CanCatch(); });
    EXPECT_EQ(ReelIn(), 1);
    // The catch needs time to reach the backpack, where it is the second item beside the rod.
    Ticks(60);
    EXPECT_EQ(Player().Backpack().GetItems().size(), 2u);
    EXPECT_GT(Stats().TotalExperience(), 0);
}

TEST_F(Fishing, TheBobberLiesHooksSinksAndBurns) {
    Bobber& lying = Cast();
    EXPECT_EQ(lying.Location(), BobberLocation::Ground);
    const Vector3i cell = Utils::ToV3i(lying.ShownPosition());
    // Without the block under it the bobber must sink by one cell.
    Put(cell + Vector3i::Down, BlockDatas::AirBlock);
    Ticks(15);
    EXPECT_EQ(Utils::ToV3i(lying.ShownPosition()), cell + Vector3i::Down);
    EXPECT_EQ(ReelIn(), 2);

    LivingCreature& cow = Spawn(EntityId::Cow, At(0, 0, 6));
    Hold(10);
    Ticks(3);
    EXPECT_EQ(Player().Bobber()->Location(), BobberLocation::Entity);
    EXPECT_EQ(ReelIn(), 5);
    EXPECT_LT(cow.Position().z, float(At().z + 3));
    // The cow would stand in the way of the casts that follow.
    Locator().SpawnManager()->DisposeEntity(cow.Chunk(), &cow);

    Cast();
    Give(ItemId::Stick);
    Ticks(1);
    EXPECT_FALSE(Player().Bobber()) << "the rod was put away";

    Player().Hotbar().SetItem(*_rod);
    Pond(-2, 4, 2, 18, ItemId::Flowing_Lava);
    Hold(10);
    Ticks(30);
    EXPECT_FALSE(Player().Bobber());

    // He turns away from the lava, so that this bobber lasts until the world is left. It must not
    // turn up as a lying item.
    LookAt(Utils::ToV3(At(0, 1, -20)));
    Cast();
    PlayAgain();
    EXPECT_EQ(Lying(ItemId::Bobber), 0);
}

TEST_F(Fishing, RoofsAndRainChangeTheWaitAndALilyPadIsGround) {
    Pond(-3, 2, 3, 24);
    Bobber& bobber = Cast();
    const Vector3i above = Utils::ToV3i(bobber.ShownPosition());
    // The least of 1000 random draws stands for the lower bound.
    auto shortestWait = [&] {
        float shortest = 100;
        for (int draw = 0; draw < 1000; draw++) shortest = std::min(shortest, bobber.DrawWaitingTime());
        return shortest;
    };
    // A block ten cells above counts as a roof and raises the shortest wait from 5 to 10; rain
    // then lowers it to 8.75.
    Put(above + Vector3i(0, 10, 0), BlockData(ItemId::Stone));
    EXPECT_EQ(shortestWait(), 10);
    bobber.IsRaining = true;
    EXPECT_EQ(shortestWait(), 8.75f);
    ReelIn();

    Fill(At(-3, 0, 2), At(3, 0, 16), BlockData(ItemId::Lily_Pad));
    EXPECT_EQ(Cast().Location(), BobberLocation::Ground);
}

}  // namespace Vantor::Cubora
