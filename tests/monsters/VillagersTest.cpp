/*
 * Tests the people of a village and those related to them: how they shelter, flee, farm, share
 * food, have children and turn into something else, and how golems, minigame staff and a cookie
 * trader behave. Each test builds a small scene around the player on the stage of MonsterTest and
 * then waits with Within for a change; where that is expected to be false, the thing must not
 * happen for the whole span. The stage starts at midnight, so tests about daytime work set noon
 * first.
 */
#include "entities/ai/actions/FleeActions.h"
#include "entities/catalogue/humans/StillHumans.h"
#include "entities/catalogue/humans/Villager.h"
#include "entities/catalogue/monsters/ZombieTrader.h"
#include "environment/WeatherController.h"
#include "frame/texts/UIElement.h"
#include "monsters/MonsterTest.h"

namespace Vantor::Cubora {

using Villagers = MonsterTest;

TEST_F(Villagers, GoInAtNightAndOutInTheMorningAndShutTheDoor) {
    const auto door = Locator().TileEntityManager()->GetDoor(BuildHut(At(14, 0, 8)));
    auto& villager = Spawn<Villager>(EntityId::Librarian, At(11, 0, 0));
    EXPECT_FALSE(villager.InHouse(true));
    ASSERT_TRUE(Within(400, [&] { return villager.InHouse(false) && door->IsClosed(); }));
    // For 200 ticks the villager may not step out and the door may not stand open, not even for
    // one tick.
    EXPECT_FALSE(Within(200, [&] { return !villager.InHouse(true) || !door->IsClosed(); }));
    SetTime(Noon);
    EXPECT_TRUE(Within(400, [&] { return !villager.InHouse(true) && door->IsClosed(); }));
}

TEST_F(Villagers, LeaveADoorOpenThatSomebodyElseOpened) {
    const auto door = Locator().TileEntityManager()->GetDoor(BuildHut(At(14, 0, 8)));
    // Opened before the villager exists, so it cannot pass for a door that he opened himself.
    door->TryOpenCloseDoor();
    const auto& villager = Spawn<Villager>(EntityId::Librarian, At(11, 0, 0));
    ASSERT_TRUE(Within(400, [&] { return villager.InHouse(false); }));
    EXPECT_FALSE(Within(100, [&] { return door->IsClosed(); }));
}

TEST_F(Villagers, FleeFromZombiesAndRiseAsOneOnHard) {
    auto& villager = Spawn<Villager>(EntityId::Butcher, At(-3, 0, 18));
    const CreatureBrains& zombie = Spawn(EntityId::Zombie, At(2, 0, 18));
    EXPECT_TRUE(Within(20, [&] { return villager.Doing<RunAwayCreatureAction>(); }));
    EXPECT_TRUE(Within(100, [&] { return PreyOf(zombie) == &villager.Body(); }));
    ClearStage();

    // Nothing is cleared between the rounds, so Easy has to come first: a zombie trader left over
    // from Hard would spoil its check. The one from Hard is needed again after the loop.
    for (const auto difficulty : {LevelDifficulty::Easy, LevelDifficulty::Hard}) {
        SetDifficulty(difficulty);
        // Hit passes no attacker for this type, so rising as a zombie must follow from the kind of
        // damage alone.
        Hit(Spawn(EntityId::Butcher, At(16)), 100, DamageType::Zombie);
        Ticks(5);
        EXPECT_FALSE(Find(EntityId::Butcher));
        ASSERT_EQ(Find(EntityId::ZombieTrader) != nullptr, difficulty == LevelDifficulty::Hard);
    }
    EXPECT_EQ(dynamic_cast<ZombieTrader&>(*Find(EntityId::ZombieTrader)).Profession(), EntityId::Butcher);
}

TEST_F(Villagers, LightningMakesWitchesOfThemButNotInAPeacefulWorld) {
    for (const auto difficulty : {LevelDifficulty::Peaceful, LevelDifficulty::Normal}) {
        SetDifficulty(difficulty);
        const Vector3i place = At(16);
        Spawn(EntityId::Butcher, place);
        // Strikes the ground two cells beside the butcher: being near must be enough.
        Locator().WeatherController()->ShowLighting(LightningType::LinkToBlock, place + Vector3i(2, -1, 0), true);
        Ticks(70);
        const bool isPeaceful = difficulty == LevelDifficulty::Peaceful;
        // In each round exactly one of the two may be found, the butcher in Peaceful and the witch
        // on Normal.
        EXPECT_EQ(Find(EntityId::Butcher) != nullptr, isPeaceful);
        EXPECT_EQ(Find(EntityId::Witch) != nullptr, !isPeaceful);
        ClearStage();
    }
}

TEST_F(Villagers, AFarmerReapsAndSowsAgain) {
    SetTime(Noon);
    Put(At(20, -1, 4), BlockData(ItemId::Farmland));
    Put(At(20, 0, 4), BlockData(ItemId::Carrot_Block, 7));
    Spawn(EntityId::Farmer, At(14));
    // The crop starts at 7, so a lower value shows that it was reaped. An emptied cell might pass
    // this as well, which is why the next check asks for carrots.
    EXPECT_TRUE(Within(300, [] { return World().GetBlockData(At(20, 0, 4)).DecorId() < 7; }));
    EXPECT_EQ(Cell(At(20, 0, 4)), ItemId::Carrot_Block);
}

TEST_F(Villagers, ShareBreadAndHaveAChildWhereThereAreDoorsEnough) {
    SetTime(Noon);
    // A pen, in which each always sees the other.
    Fill(At(12, 0, -3), At(20, 1, 3), ItemId::Stone);
    // Leaves 7 by 5 cells inside a stone wall two high, open at the top.
    Fill(At(13, 0, -2), At(19, 1, 2), ItemId::Air);
    auto &rich = Spawn<Villager>(EntityId::Cleric, At(14)), &poor = Spawn<Villager>(EntityId::Armorer, At(19));
    Drop(ItemId::Bread, 8, rich.Position());
    ASSERT_TRUE(Within(600, [&] { return poor.Carried(ItemId::Bread) > 0; }));
    // Sharing moves bread from one to the other; none may be lost or doubled.
    EXPECT_EQ(rich.Carried(ItemId::Bread) + poor.Carried(ItemId::Bread), 8);
    EXPECT_FALSE(rich.IsInLove());
    // Six doors without any house, from x -10 to -20. Until they stand, the bread alone must not
    // put the richer one in love.
    for (int x = 0; x < 6; x++) BuildDoor(At(-10 - 2 * x));
    EXPECT_TRUE(Within(600, [] { return Find(EntityId::TraderBaby); }));
}

TEST_F(Villagers, AGolemIsBuiltFromIronFightsMonstersAndSparesItsBuilder) {
    // The figure is a T: three blocks of iron across in row 1, one below the middle in row 0 and
    // the pumpkin on top in row 2. The dirt fills the corner beside the stem.
    Fill(At(-1, 1, 6), At(1, 1, 6), ItemId::Block_of_Iron);
    Put(At(0, 0, 6), BlockData(ItemId::Block_of_Iron));
    Put(At(1, 0, 6), BlockData(ItemId::Dirt));
    Put(At(0, 2, 6), BlockData(ItemId::Pumpkin));
    EXPECT_FALSE(Within(10, [] { return Find(EntityId::IronGolem); })) << "a corner is taken";
    Put(At(1, 0, 6), BlockData(ItemId::Air));
    // The pumpkin is taken off and set again, so that it is once more the last block to be placed.
    Put(At(0, 2, 6), BlockData(ItemId::Air));
    Put(At(0, 2, 6), BlockData(ItemId::Pumpkin));
    ASSERT_TRUE(Within(10, [] { return Find(EntityId::IronGolem); }));
    EXPECT_EQ(Cell(At(-1, 1, 6)), ItemId::Air);

    CreatureBrains& golem = *Find(EntityId::IronGolem);
    // The blow counts as the player's, and a golem he built must bear it for 40 ticks without
    // going after him.
    Hit(golem, 1);
    EXPECT_FALSE(Within(40, [&] { return PreyOf(golem); }));
    // Takes the player away from the fight, so that the zombie has the golem close by instead.
    StandAt(At(0, 0, -24));
    const CreatureBrains& zombie = Spawn(EntityId::Zombie, golem.VoxelPosition() + Vector3i(4, 0, 0));
    EXPECT_TRUE(Within(300, [&] { return zombie.IsDead(); }));
    ClearStage();

    // Spawned instead of built, this golem owes the player nothing, and the same blow makes him
    // its prey at once.
    CreatureBrains& stranger = Spawn(EntityId::IronGolem, At(0, 0, 6));
    Hit(stranger, 1);
    EXPECT_EQ(PreyOf(stranger), &Body());
}

TEST_F(Villagers, MinigameStaffStandUnhurtAndServeWithinThreeBlocks) {
    for (const auto& [kind, button] : {std::pair(EntityId::Shopkeeper, UIElement::ItemShopTitle),
                                       std::pair(EntityId::Distributor, UIElement::UpgradeButton)}) {
        CreatureBrains& staff = Spawn(kind, At(0, 0, 3));
        Hit(staff, 5);
        Ticks(40);
        EXPECT_EQ(staff.CurHealth(), staff.MaxHealth());
        EXPECT_EQ(staff.Body().GetUsableAction(nullptr, Player()), UIElement::None) << "no game has told what";
        // Each kind takes its own configuration; for the shopkeeper even an empty list of goods is
        // enough to bring up the button.
        if (auto* keeper = dynamic_cast<Shopkeeper*>(&staff))
            keeper->SetConfiguration(std::make_shared<std::vector<ShopItem>>());
        else
            dynamic_cast<Distributor&>(staff).SetConfiguration({.Tier = 1});
        EXPECT_EQ(staff.Body().GetUsableAction(nullptr, Player()), button);
        // From 3 cells straight ahead, one step sideways makes the distance the root of 9 + 1,
        // about 3.16, just out of reach.
        StandAt(At(1));
        EXPECT_EQ(staff.Body().GetUsableAction(nullptr, Player()), UIElement::None);
        ClearStage();
    }
}

TEST_F(Villagers, ACookieTraderSoftensInWater) {
    // The stone rim of one cell keeps the 5 by 5 pool from flowing away.
    Fill(At(10, 0, -3), At(16, 0, 3), ItemId::Stone);
    Fill(At(11, 0, -2), At(15, 0, 2), ItemId::Flowing_Water);
    CreatureBrains& cookie = Spawn(EntityId::CookieGood, At(13));
    Ticks(25);
    EXPECT_THAT(cookie.MaxHealth() - cookie.CurHealth(), testing::AnyOf(1, 2));
}

}  // namespace Vantor::Cubora
