/*
 * Spawns creatures and checks their ageing, changes of column, pooling, trampling, leads and
 * views. Creature gives a test its creature, Live lets ticks pass, and the outcome is then read
 * from the creature, the world, the player's backpack or the view. Bodies and views are used
 * again, so what one life leaves behind would show in the next.
 */
#include "common/Utils.h"
#include "engine/particles/ParticleSystem.h"
#include "entities/CreatureTest.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/effects/IEffectManager.h"
#include "entities/views/EntityGo.h"
#include "frame/texts/UIElement.h"
#include "items/ItemSet.h"
#include "items/PotionSet.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "player/PlayerLeashController.h"

namespace Vantor::Cubora {
namespace {

using Creatures = CreatureTest;
using Engine::Vector3;

TEST(EntityKinds, TheEditionHasFiftyFiveAndTradesShareOnePool) {
    int allowed = 0;
    for (int id = -1; id < 300; id++) allowed += SpawnManagerExtentions::IsAllowedEntityId(EntityId(id));
    EXPECT_EQ(allowed, 55);
    EXPECT_EQ(SpawnManagerExtentions::GetDefaultID(EntityId::Butcher), EntityId::Trader);
    EXPECT_EQ(SpawnManagerExtentions::GetDefaultID(EntityId::Camel), EntityId::Camel);
    EXPECT_EQ(SpawnManagerExtentions::GetMobType(EntityId::CookieGood), MobType::Trader);
}

TEST_F(Creatures, EachTickBringsAgeAndLoveNearerToRest) {
    // Below zero the value climbs and above it falls, by one a tick, and stops at 0: -2 is there
    // before the three ticks are over. 10000 is a second floor that leads to 0, so 10002 ends at 0
    // and not at 9999.
    for (auto [before, after] : {std::pair{-2, 0}, {-100, -97}, {2, 0}, {10002, 0}, {10600, 10597}}) {
        LivingCreature& pig = Creature({.Id = EntityId::Pig, .Pos = At(), .AgeLove = int16_t(before)});
        Live(3);
        EXPECT_EQ(pig.AgeLove(), after);
    }
}

TEST_F(Creatures, AreListedInTheColumnThatTheyWalkInto) {
    LivingCreature& pig = Creature(At());
    Chunk *first = pig.Chunk(), *next = World().GetChunk(At(16));
    first->Entities().Add(&pig);
    Live(1);
    // The limit ends the loop for a pig that never crosses over; the checks below then fail
    // instead of the test hanging.
    for (int frame = 0; frame < 400 && pig.Chunk() == first; frame++) pig.MoveOnTarget(At(20), {});
    EXPECT_EQ(pig.Chunk(), next);
    EXPECT_TRUE(next->Entities().Contains(&pig));
    EXPECT_FALSE(first->Entities().Contains(&pig));
}

TEST_F(Creatures, StayWholeWhileTheyAreDisposedAndComeBackAsNew) {
    Creature(At());
    SpawnManagerBase& spawner = *Locator().SpawnManager();
    auto spawn = [&] {
        Entity* entity = spawner.ObligateSpawn(World().GetChunk(At(3)), {.Id = EntityId::Cow, .Pos = At(3)});
        Ticks(2);
        return dynamic_cast<LivingCreature*>(entity);
    };
    LivingCreature* body = spawn();
    // Handle and raw pointer are both kept: the handle turns false once the cow is gone, the
    // pointer tells whether the pool gives out the same object again.
    const Pooled<LivingCreature> cow = body;
    // A copy, as the object gets a new Guid in its next life.
    const Guid firstLife = cow->Guid();
    cow->SetFire(100);
    cow->EnableLoveMode();
    cow->Effects()->AddPotion(PotionSet::GetPotion(PotionType::Swiftness, 0, false));
    cow->SetCurHealth(3);
    spawner.DisposeEntity(cow->Chunk(), body);
    // Disposed but not yet cleared away: until ticks have passed, code that still holds the cow
    // may call it.
    EXPECT_NO_THROW(cow->MoveIdle());
    Ticks(2);
    EXPECT_FALSE(cow);

    ASSERT_EQ(spawn(), body);
    EXPECT_NE(body->Guid(), firstLife);
    EXPECT_EQ(body->CurHealth(), body->MaxHealth());
    EXPECT_EQ(body->InFire(), FireState::None);
    EXPECT_FALSE(body->IsInLove());
    EXPECT_EQ(body->Effects()->AccumulatedSpeedBoost(), 1);
}

TEST_F(Creatures, TrampleTheFarmlandThatTheyLandOn) {
    World().SetBlock(At(2, -1), BlockData(ItemId::Farmland));
    World().SetBlock(At(2), BlockData(ItemId::Crops));
    Creature(At(2, 2));
    Live(20);
    EXPECT_EQ(World().GetBlockData(At(2, -1)).ItemId(), ItemId::Dirt);
    EXPECT_EQ(World().GetBlockData(At(2)).ItemId(), ItemId::Air);
}

TEST_F(Creatures, FollowALeadUntilItIsSlackOrBreaks) {
    const Vector3 fence = Utils::ToV3(At());
    World().SetBlock(At(), BlockData(ItemId::Oak_Fence));
    // Up to 10 blocks the lead holds. At 3 it is slack and the pig stays, at 6 it pulls the pig in
    // to 2.5, at 11 it breaks and the pig stays where it was.
    for (auto [distance, rest] : {std::pair{3, 3.0f}, {6, 2.5f}, {11, 11.0f}}) {
        LivingCreature& pig = Creature({.Id = EntityId::Pig,
                                        .Pos = At(distance),
                                        .LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = fence})});
        Live(60);
        EXPECT_NEAR(Distance(pig.Position(), fence), rest, 0.1f);
        EXPECT_EQ(pig.LeadKnot != nullptr, distance <= 10);
    }
}

TEST_F(Creatures, TakeALeadFromThePlayerAndGiveItBack) {
    IClientPlayerController& player = *Locator().LocalPlayer();
    player.Backpack().AddItem(ItemSet::GetItemClone(ItemId::Lead, 0, 1));
    const auto lead = player.Backpack().GetItems().back();
    EXPECT_EQ(Creature(At(2), EntityId::Zombie).GetUsableAction(lead.get(), player), UIElement::None);

    LivingCreature& pig = Creature(At(2));
    pig.DoUsableAction(lead.get(), player);
    EXPECT_EQ(player.Leash().LeashedCreatures(), std::vector{&pig});
    EXPECT_EQ(player.Backpack().GetItemCount(ItemId::Lead, 0, false), 0);
    // Without an item in hand the action unties the pig, and the lead must return to the backpack.
    pig.DoUsableAction(nullptr, player);
    EXPECT_TRUE(player.Leash().LeashedCreatures().empty());
    EXPECT_EQ(player.Backpack().GetItemCount(ItemId::Lead, 0, false), 1);
}

TEST_F(Creatures, AreShownByAViewThatFollowsBlinksBurnsAndHides) {
    LivingCreature& pig = Creature(At());
    EntityGo& view = *pig.View();
    pig.SetPosition(pig.Position() + Vector3::Right);
    view.UpdateCore();
    // One update covers a fifth of the way, so 0.8 of the 1 block is left.
    EXPECT_NEAR(pig.Position().x - view.Position().x, 0.8f, 0.001f);

    const Engine::Color usual = view.AdditionalColor();
    view.PlayBlinkOnHit();
    Live(4);
    EXPECT_EQ(view.AdditionalColor(), Engine::Color::Red);
    // Hit again while still red: the colour to return to must be the usual one, not the red of the
    // first blink.
    view.PlayBlinkOnHit();
    Live(10);
    EXPECT_EQ(view.AdditionalColor(), usual);

    const int layer = view.GetObject().RenderLayer();
    pig.SetFire(100);
    pig.Effects()->AddPotion(PotionSet::GetPotion(PotionType::Invisibility, 0, false));
    // The view is left burning, invisible and blinking, so that each of these has to be undone for
    // the next pig.
    view.PlayBlinkOnHit();
    Live(4);
    EXPECT_TRUE(view.FireParticleSystem->IsPlaying());
    EXPECT_EQ(view.GetObject().RenderLayer(), Engine::Layer::Player);

    ASSERT_EQ(Creature(At()).View(), &view) << "the next pig gets it, as good as new";
    EXPECT_FALSE(view.FireParticleSystem->IsPlaying());
    EXPECT_EQ(view.GetObject().RenderLayer(), layer);
    EXPECT_EQ(view.AdditionalColor(), usual);
}

}  // namespace
}  // namespace Vantor::Cubora
