/*
 * Works a farm with the player's hands: feeding, breeding, milking, dyeing, shearing, leading and
 * riding. The tests read the offer that Use returns, then count items in the backpack or on the
 * ground to see that an action took exactly what it should. Waiting in ticks between the steps
 * gives the animals time to walk, graze, lay or grow.
 */
#include "animals/AnimalTest.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Renderer.h"
#include "entities/SpawnEgg.h"
#include "entities/catalogue/animals/Chicken.h"
#include "entities/catalogue/animals/Pig.h"
#include "entities/catalogue/animals/Sheep.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {
namespace {

using Farm = AnimalTest;

TEST_F(Farm, TwoFedCowsHaveOneCalfThatGrowsUp) {
    LivingCreature &first = Spawn({.Id = EntityId::Cow, .Pos = At(-3, 0, 5)}),
                   &second = Spawn({.Id = EntityId::Cow, .Pos = At(3, 0, 5)});
    Give(ItemId::Wheat, 20);
    StandAt(At(0, 0, 1));
    // The wheat in the player's hand draws both cows near, which also brings them together for
    // breeding.
    EXPECT_TRUE(Within(200, [&] { return Apart(first, Body()) < 3 && Apart(second, Body()) < 3; }));
    EXPECT_EQ(Use(first), UIElement::UseMobFeed);
    // A cow that has just been fed refuses more, so two meals for two cows leave 18 of 20 wheat.
    EXPECT_EQ(Use(first), UIElement::None);
    Use(second);
    EXPECT_EQ(Owned(ItemId::Wheat), 18);

    ASSERT_TRUE(Within(400, [] { return All(EntityId::Cow).size() > 2; }));
    // Time in which a surplus calf would appear before the count.
    Ticks(100);
    ASSERT_EQ(All(EntityId::Cow).size(), 3);
    EXPECT_EQ(Use(second), UIElement::None);
    LivingCreature& calf = *All(EntityId::Cow).back();
    // The calf is still young before each of the ten meals, and the last one brings its age to
    // exactly 0.
    for (int meal = 0; meal < 10; meal++) {
        EXPECT_FALSE(calf.IsAdult());
        Use(calf);
    }
    EXPECT_EQ(calf.AgeLove(), 0);

    Give(ItemId::Bucket);
    EXPECT_EQ(Use(calf), UIElement::UseMobMilk);
    EXPECT_EQ(std::pair(Owned(ItemId::Bucket), Owned(ItemId::Milk_Bucket)), std::pair(0, 1));
}

TEST_F(Farm, ASheepIsDyedShornAndGrazesItsWoolBack) {
    auto& sheep = Spawn<Sheep>(EntityId::Sheep, At(0, 0, 6));
    // Dyes are numbered against the wool colours: colour n is dye 15 - n, so colour 0 takes dye
    // 15.
    Give(ItemId::Dye, 2, 15 - uint8_t(ColorId::Blue));
    Use(sheep.Body());
    // The wool has this colour already, so the second use must not cost a dye.
    Use(sheep.Body());
    EXPECT_EQ(std::pair(sheep.WoolColor(), Owned(ItemId::Dye)), std::pair(ColorId::Blue, 1));

    Give(ItemId::Shears);
    EXPECT_EQ(Use(sheep.Body()), UIElement::UseMobShear);
    EXPECT_EQ(Use(sheep.Body()), UIElement::None);
    Ticks(2);
    EXPECT_TRUE(Around(ItemId::Wool) >= 1 && Around(ItemId::Wool) <= 3);

    // Noted before grazing, because the sheep may have walked on by the time the block is checked.
    const Vector3i pasture = sheep.VoxelPosition() + Vector3i::Down;
    ASSERT_TRUE(sheep.TryEatBlock());
    EXPECT_TRUE(Within(80, [&] { return sheep.Wool(); }));
    EXPECT_EQ(World().GetBlockData(pasture).ItemId(), ItemId::Dirt);

    // What is built there meanwhile isn't eaten.
    Put(sheep.VoxelPosition() + Vector3i::Down, BlockData(ItemId::Grass_Block));
    const Vector3i built = sheep.VoxelPosition() + Vector3i::Down;
    ASSERT_TRUE(sheep.TryEatBlock());
    // Exchanged after the sheep has begun to graze but before it finishes, so the block has to be
    // looked at again at the end of the meal.
    Put(built, BlockData(ItemId::Stone));
    Ticks(40);
    EXPECT_EQ(World().GetBlockData(built).ItemId(), ItemId::Stone);
}

TEST_F(Farm, AChickenFromAnEggLaysFallsUnhurtAndIsLed) {
    Give(ItemId::Spawn_Egg, 2, SpawnEgg::GetDecorId(EntityId::Chicken));
    Spawn({.Id = EntityId::Pig, .Pos = At(-12)});
    LookAt(At(0, -1, 3));
    Tap();
    ASSERT_TRUE(Within(5, [] { return All(EntityId::Chicken).size() == 1; }));
    EXPECT_EQ(Owned(ItemId::Spawn_Egg), 1);

    // Twelve blocks up, so that one wait covers both the fall and the egg.
    auto& hen = Spawn<Chicken>(EntityId::Chicken, At(2, 12, 2));
    // Due after 60 of the next 65 ticks. The timer then starts afresh and must still be above
    // 5900.
    hen.SetEggLay(60);
    Ticks(65);
    EXPECT_EQ(Around(ItemId::Egg), 1);
    EXPECT_GT(hen.EggLay(), 5900);
    EXPECT_EQ(hen.CurHealth(), hen.MaxHealth());

    StandAt(hen.VoxelPosition() + Vector3i::Back);
    Give(ItemId::Lead);
    EXPECT_EQ(Use(hen.Body()), UIElement::Leash);
    Ticks(2);
    int visible = 0;
    // Adds one for each line of that name that is fully opaque; a faded line doesn't count as
    // visible.
    for (const auto& line : Engine::Scenes::FindAll<Engine::LineRenderer>())
        visible += line->GetObject().Name() == "LeadLine" && line->OwnMaterial()->GetColor().a == 1;
    EXPECT_EQ(visible, 1);

    const Engine::Vector3 start = hen.Position();
    // Short walks with pauses, so that the hen can catch up and the lead holds.
    for (int leg = 0; leg < 8; leg++) {
        HoldKeys({'w'}, 10);
        Ticks(20);
    }
    EXPECT_TRUE(hen.Body().LeadKnot);
    EXPECT_GT(Distance(hen.Position(), start), 9);
}

TEST_F(Farm, ASaddledPigFollowsTheCarrot) {
    auto& pig = Spawn<Pig>(EntityId::Pig, At(0, 0, 2));
    EXPECT_EQ(Use(pig.Body()), UIElement::None);
    Give(ItemId::Saddle);
    EXPECT_EQ(Use(pig.Body()), UIElement::UseMobSaddle);
    Give(ItemId::Carrot_On_A_Stick);
    EXPECT_EQ(Use(pig.Body()), UIElement::UseVehicleBoard);
    // Returns how far the pig went in the player's direction of view in 40 ticks, and checks that
    // the rider is still on it.
    auto ride = [&] {
        const Engine::Vector3 start = pig.Position();
        Ticks(40);
        EXPECT_LT(Apart(pig.Body(), Body()), 2);
        return Dot(pig.Position() - start, Body().Forward());
    };
    const float trot = ride();
    EXPECT_GT(trot, 4);
    EXPECT_EQ(Use(pig.Body()), UIElement::UseMobBoost);
    // Compared with the unboosted ride: after a trot of 5 blocks the boosted one must exceed 8.5.
    EXPECT_GT(ride(), trot * 1.7f);
    EXPECT_LT(Vector3i::Distance(Player().CurrentPosWorld(), pig.VoxelPosition()), 4);

    EXPECT_EQ(Use(pig.Body()), UIElement::UseVehicleLeave);
    EXPECT_FALSE(Body().Vehicle());
    // Without the carrot in hand, the use mounts the saddled pig again. It then dies under its
    // rider, who must be set free, and its saddle must drop once.
    EmptyHand();
    Use(pig.Body());
    Kill(pig.Body());
    Ticks(60);
    EXPECT_FALSE(Body().Vehicle());
    EXPECT_EQ(Around(ItemId::Saddle), 1);
    // A new pig may be the dead one reused, and must not inherit its saddle.
    EXPECT_FALSE(Spawn<Pig>(EntityId::Pig, At(0, 0, 2)).IsSaddled());
}

}  // namespace
}  // namespace Vantor::Cubora
