/*
 * Checks that using a fence ties the creatures a player leads to it, and that using it again lets
 * them go. World, player and creatures make one fixture, which installs itself as the running
 * instance and has to withdraw again at the end.
 */
#include "TestWorld.h"
#include "engine/core/SceneObject.h"
#include "support/GameTest.h"
#include "world/blocks/kinds/FenceBlocks.h"

using namespace Vantor::Cubora;

namespace {

constexpr Vector3i Fence(4, 10, 4);

// A body can be any creature's.
struct LeadKnotTest : GameTest, TestGame {
    TestPlayer Pig, Cow;

    LeadKnotTest() {
        SetInstance(this);
        Admit(Pig);
        Admit(Cow);
        Blocks.Put(Fence, ItemId::Oak_Fence);
    }
    ~LeadKnotTest() override {
        // The knots are kept outside the fixture, so one left behind would show up in the next
        // test.
        BlockFence::LeadKnots().clear();
        SetInstance(nullptr);
    }
    void Lead(LivingCreature& creature) {
        creature.LeadKnot = std::make_shared<LivingCreature::LeadData>(LivingCreature::LeadData{&Player, {}});
    }
    bool TapFence(IPlayerController* player) { return KindAt(Fence).Use(player, Fence, Engine::Vector3::Up, *this); }
};

}  // namespace

TEST_F(LeadKnotTest, CreaturesAreTiedAndReleased) {
    // A tap by a player who leads nothing, on a fence without knots, reports false.
    EXPECT_FALSE(TapFence(&Player));
    Lead(Pig);
    Lead(Cow);
    EXPECT_TRUE(TapFence(&Player));
    EXPECT_TRUE(Player.Leads.LeashedCreatures().empty());
    EXPECT_EQ(Pig.LeadKnot->player, nullptr);
    EXPECT_EQ(Pig.LeadKnot->FencePos, Engine::Vector3(4, 10, 4));
    EXPECT_EQ(BlockFence::LeadKnots().size(), 1u);
    EXPECT_EQ(Sounds, std::vector<std::string>{"Leash"});
    EXPECT_FALSE(BlockFence::LeadKnotIsEmpty(Fence, *this));
    Frames(2);

    // A led creature stays led while others are released.
    TestPlayer sheep;
    Admit(sheep);
    Lead(sheep);
    EXPECT_TRUE(TapFence(&Player));
    EXPECT_FALSE(Pig.LeadKnot || Cow.LeadKnot);
    EXPECT_EQ(sheep.LeadKnot->player, &Player);
    EXPECT_TRUE(BlockFence::LeadKnotIsEmpty(Fence, *this));

    // Removing a knot that is gone already is allowed.
    BlockFence::RemoveLeadKnot(Fence);
    BlockFence::RemoveLeadKnot(Fence);
    EXPECT_EQ(Sounds.size(), 2u);
}
