/*
 * Plays through the life of tamed animals: winning them over, riding, fighting, breeding, and
 * being saved and loaded with their owner. The FollowingWolf tests begin with a tame wolf that
 * follows and save the player on each tick, so that a moment in which the wolf is missing from the
 * player's record shows up at the end. The Companions tests start from a plain game and tame or
 * spawn what they need. Since loading builds the creatures anew, they are looked up again by kind
 * after PlayAgain.
 */
#include "animals/AnimalTest.h"
#include "entities/catalogue/animals/Horse.h"
#include "entities/catalogue/animals/Ocelot.h"
#include "entities/catalogue/animals/Wolf.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/UIElement.h"
#include "shared/types/PlayerData.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {
namespace {

using Companions = AnimalTest;

struct FollowingWolf : AnimalTest {
    void SetUp() override {
        AnimalTest::SetUp();
        auto& wolf = Spawn<Wolf>(EntityId::Wolf, At(0, 0, 3));
        // One bone may not be enough, so the loop below goes on until the wolf has an owner.
        Give(ItemId::Bone, 40);
        while (!wolf.HasOwner()) Use(wolf.Body());
        // A wolf sits once it is tamed; this further use makes it get up and follow.
        Use(wolf.Body());
        // Subscribed after the taming, because a save before it would count no mobs and pull the
        // minimum down to 0 for good.
        _saving = Locator().EngineEvents()->OnTick().Subscribe([this](int64_t) {
            Player().SavePlayer();
            _fewestSaved = std::min(_fewestSaved, Player().PlayerData()->PlayerMobs.size());
        });
    }
    void TearDown() override {
        // The handler holds `this` and reads the player, so it has to go before the base class
        // takes the game down.
        Locator().EngineEvents()->OnTick().Unsubscribe(_saving);
        EXPECT_EQ(_fewestSaved, 1u) << "whichever tick a save falls on";
        AnimalTest::TearDown();
    }
    // Moves in jumps with eight ticks after each, in which the wolf can catch up: 15 steps of 10
    // make 150 blocks.
    static void Walk(Vector3i step, int steps) {
        for (int i = 0; i < steps; i++) {
            StandAt(Player().CurrentPosWorld() + step);
            Ticks(8);
        }
    }
    static size_t Wolves() { return All(EntityId::Wolf).size(); }

private:
    Engine::HandlerToken _saving;
    // Starts at 1 and can only fall, so it reveals a lost wolf but not a doubled one. The tests
    // count with Wolves() for that.
    size_t _fewestSaved = 1;
};

TEST_F(FollowingWolf, ComesAlongThroughANewPortalAndBack) {
    // A slab of obsidian, 4 wide and 5 high, from which the next line cuts the 2 x 3 opening. That
    // leaves a frame of 14 blocks.
    Fill(At(4, -1, 8), At(7, 3, 8), ItemId::Obsidian);
    Fill(At(5, 0, 8), At(6, 2, 8), ItemId::Air);
    PortalManager& portals = *Locator().PortalManager();
    ASSERT_TRUE(portals.ActivatePortal(At(5, 0, 8)));
    for (size_t end : {0, 1}) {
        // A copy, taken anew on each pass: the portal at index 1 is asked for only after the first
        // journey.
        const PortalData portal = portals.Portals().at(end);
        StandAt(portal.Corners[0]);
        Until([&] {
            return Player().PlayerData()->DimensionType != portal.DimensionType && !Player().IsEnteringPortal();
        });
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        // Some ticks for the wolf to arrive, or for a second one to show itself, before they are
        // counted.
        Ticks(20);
        EXPECT_EQ(Wolves(), 1u) << end;
    }
}

TEST_F(FollowingWolf, IsThereAgainAfterADeathFarAway) {
    Player().PlayerData()->RespawnPosition = At();
    // The player respawns at the start, so the deaths happen 150 and then 300 blocks away from it.
    for (int steps : {15, 30}) {
        Walk({10, 0, 0}, steps);
        Until([] { return MissingChunks() == 0; });
        Stats().ReceiveDamage(100, DamageType::Falling, EntityId::NotSet);
        Until([] { return Screen::Shows("OkButton"); });
        Screen::Wait(3);
        ASSERT_TRUE(Screen::Tap("OkButton"));
        Until([] { return !Stats().IsDead() && World().IsWorldBuilded(); });
        Ticks(40);
        EXPECT_EQ(Wolves(), 1u) << steps;
    }
}

TEST_F(FollowingWolf, IsNotLeftBehindOnTheShore) {
    for (int z = 0; z <= 240; z += 8) {
        // A pool of 3 x 3 x 3 under the next stop. The player stands in water at all 31 stops,
        // from 0 to 240, so the wolf has to keep up without finding its owner on dry ground.
        Fill(At(-1, -3, z - 1), At(1, -1, z + 1), ItemId::Flowing_Water);
        StandAt(At(0, -1, z));
        Ticks(8);
    }
    EXPECT_EQ(Wolves(), 1u);
}

TEST_F(Companions, AWolfIsTamedFightsFollowsAndIsSavedOnce) {
    auto& wolf = Spawn<Wolf>(EntityId::Wolf, At(0, 0, 3));
    // The assertion in the loop below also ends it when the bones run out and the offer changes; a
    // bare loop could then run forever.
    Give(ItemId::Bone, 40);
    while (!wolf.HasOwner()) ASSERT_EQ(Use(wolf.Body()), UIElement::UseMobTame);
    EXPECT_TRUE(wolf.IsSitting());
    EXPECT_EQ(wolf.CurHealth(), 20);
    EXPECT_EQ(Use(wolf.Body()), UIElement::UseMobFollow);

    // It flees further than the wolf goes without a reason.
    const Pooled<LivingCreature> prey = &Spawn({.Id = EntityId::Cow, .Pos = At(9, 0, 0)});
    // The player's blow marks the cow as a target. The wolf has joined in once the last hit on the
    // cow is its own.
    prey->ProduceImpact(1, Engine::Vector3::Right, nullptr, DamageType::Player, &Body());
    EXPECT_TRUE(Within(200, [&] { return prey->LastHitType == DamageType::Wolf; }));
    Remove(*prey);

    StandAt(At(-16, 0, 0));
    EXPECT_TRUE(Within(400, [&] { return Apart(wolf.Body(), Body()) < 10; }));
    // About 60 blocks from the last place, with 60 ticks to get within 3: nearly a block a tick,
    // so following on foot won't do.
    StandAt(At(34, 0, 34));
    EXPECT_TRUE(Within(60, [&] { return Apart(wolf.Body(), Body()) < 3; }));
    // A wolf that was moved so far must also be registered in the chunk where it now is.
    EXPECT_EQ(wolf.Chunk(), World().GetChunk(wolf.VoxelPosition()));

    for (bool sits : {false, true}) {
        // Looked up again because `wolf` belongs to the world before PlayAgain. The first pass
        // stores the wolf on its feet, the second one sitting.
        if (sits) Use(*All(EntityId::Wolf).at(0));
        // As if its owner's id had to be replaced.
        PrefsManager::I().FormerOfflineId.Set(Player().PlayerOfflineId());
        // The current id was copied to FormerOfflineId first, since this line overwrites it.
        PrefsManager::I().PlayerOfflineId.Set("");
        PlayAgain();
        Ticks(20);
        ASSERT_EQ(All(EntityId::Wolf).size(), 1);
        const auto& stored = dynamic_cast<Wolf&>(*All(EntityId::Wolf)[0]->Controller());
        EXPECT_TRUE(stored.IsOwner(Player()));
        EXPECT_EQ(stored.IsSitting(), sits);
    }
}

TEST_F(Companions, AWolfEatsOnlyWhatDoesItGood) {
    auto& wolf = Spawn<Wolf>(EntityId::Wolf, At(0, 0, 3));
    Give(ItemId::Bone, 40);
    while (!wolf.HasOwner()) Use(wolf.Body());
    Give(ItemId::Steak, 2);
    // The first steak is eaten. The second use finds no need for food, falls back to the offer to
    // follow and leaves one steak of two.
    EXPECT_EQ(Use(wolf.Body()), UIElement::UseMobFeed);
    EXPECT_EQ(Use(wolf.Body()), UIElement::UseMobFollow) << "it is in love already";
    EXPECT_EQ(Owned(ItemId::Steak), 1);
}

TEST_F(Companions, AnOcelotFleesThenBegsAndBecomesACat) {
    auto& ocelot = Spawn<Ocelot>(EntityId::Ocelot, At(0, 0, 3));
    EXPECT_TRUE(Within(100, [&] { return Apart(ocelot.Body(), Body()) > 9; }));
    // Seven blocks off, with fish in the hand from the next line on: the same ocelot that ran from
    // the player now has to come up by itself.
    StandAt(ocelot.VoxelPosition() + Vector3i::Back * 7);
    Give(ItemId::Raw_Fish, 40);
    ASSERT_TRUE(Within(200, [&] { return Apart(ocelot.Body(), Body()) < 3; }));
    while (!ocelot.HasOwner()) ASSERT_EQ(Use(ocelot.Body()), UIElement::UseMobTame);
    EXPECT_GT(ocelot.TextureVariant(), 0);

    // With the fish gone there is nothing left to beg for, so the cat is free to seek out the
    // burning furnace and sit down of its own accord.
    EmptyHand();
    Put(ocelot.VoxelPosition() + Vector3i::Right * 2, BlockData(ItemId::Burning_Furnace));
    EXPECT_TRUE(Within(1200, [&] { return ocelot.SitMode() == SitModeType::Self; }));
}

TEST_F(Companions, AHorseGivesInIsRiddenJumpsAndKeepsItsRider) {
    auto& horse = Spawn<Horse>(EntityId::Horse, At(0, 0, 3));
    Use(horse.Body());
    EXPECT_EQ(std::pair(horse.HasOwner(), horse.Tamper()), std::pair(false, 5));
    Ticks(15);
    while (!horse.HasOwner()) ASSERT_EQ(Use(horse.Body()), UIElement::UseMobTame);
    // Taming ends with the player on its back, and the keys further down rely on that.
    EXPECT_EQ(horse.Rider(), &Body());
    for (ItemId gear : {ItemId::Saddle, ItemId::HorseArmorIron, ItemId::HorseArmorDiamond}) {
        Give(gear);
        Use(horse.Body());
    }
    // The diamond armour takes the place of the iron one, which returns to the backpack: 11 points
    // of armour and one iron piece owned.
    EXPECT_EQ(std::pair(horse.GetArmor(), Owned(ItemId::HorseArmorIron)), std::pair(11, 1));

    const Engine::Vector3 start = horse.Position();
    HoldKeys({'w'}, 30);
    // Only progress in the direction the player looks counts, not a drift to the side.
    EXPECT_GT(Dot(horse.Position() - start, Body().Forward()), 8);
    HoldKeys({' '}, 9);
    EXPECT_TRUE(Within(20, [&] { return horse.Position().y > start.y + 3; }));
    Ticks(40);

    PlayAgain();
    Ticks(20);
    // The horse must come back once, as the rider's vehicle, and not a second time from its chunk.
    ASSERT_EQ(All(EntityId::Horse).size(), 1);
    ASSERT_TRUE(Body().Vehicle());
    EXPECT_EQ(&Body().Vehicle()->Entity(), All(EntityId::Horse)[0]);
}

TEST_F(Companions, TheYoungOfWolvesAreTameAndThoseOfHorsesWild) {
    for (const auto& [kind, food] :
         {std::pair(EntityId::Wolf, ItemId::Steak), std::pair(EntityId::Horse, ItemId::Golden_Apple)}) {
        Give(food, 2);
        for (int x : {-1, 1}) {
            EntityData parent{.Id = kind, .Pos = At(x, 0, 3)};
            // The owner's id in the record makes the parents tame from the start, without bones or
            // rides.
            parent.StrData = Player().PlayerOfflineId();
            LivingCreature& body = Spawn(parent);
            // Full health first, so that the single meal for each parent isn't spent on healing.
            body.RestoreHealth(100);
            EXPECT_EQ(Use(body), UIElement::UseMobFeed);
        }
        ASSERT_TRUE(Within(400, [id = kind] { return All(id).size() == 3; })) << int(kind);
        // The young one is the last to join the spawner's entities, hence back().
        EXPECT_FALSE(All(kind).back()->IsAdult());
        EXPECT_EQ(All(kind).back()->HasOwner(), kind == EntityId::Wolf);
        // All returns a vector of its own, so removing creatures doesn't disturb the loop.
        for (LivingCreature* creature : All(kind)) Remove(*creature);
    }
}

TEST_F(Companions, AnElephantHasFoodOfItsOwnAndWearsNoHorseArmour) {
    EntityData record{.Id = EntityId::Elephant, .Pos = At(0, 0, 4)};
    record.StrData = Player().PlayerOfflineId();
    LivingCreature& elephant = Spawn(record);
    // The order matters: melon is eaten, wheat isn't its food and so the player mounts, and with
    // the horse armour in hand the player is already riding and is offered to get off.
    for (const auto& [held, offer] :
         {std::pair(ItemId::Melon, UIElement::UseMobFeed), std::pair(ItemId::Wheat, UIElement::UseVehicleBoard),
          std::pair(ItemId::HorseArmorIron, UIElement::UseVehicleLeave)}) {
        Give(held);
        EXPECT_EQ(Use(elephant), offer) << int(held);
    }

    // Its own armour is no item of this edition, but a record may name it.
    dynamic_cast<Horse&>(*elephant.Controller()).SetArmor(ItemId::ElephantArmorIron);
    EXPECT_EQ(dynamic_cast<Horse&>(*elephant.Controller()).GetArmor(), 5);
}

}  // namespace
}  // namespace Vantor::Cubora
