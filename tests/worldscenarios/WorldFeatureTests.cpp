/*
 * Tries out separate features in real worlds: wear of tools, concrete powder meeting water, the
 * fishing bobber, rain under a roof, and the draw order of what is held. Each fixture is
 * independent of the others. Positions are mostly offsets from the player's feet, so the player
 * has to stay put between building and checking. Several tests first assert a starting state,
 * without which their final checks would prove nothing.
 */
#include "engine/graphics/Collider.h"
#include "engine/particles/ParticleSystem.h"
#include "environment/WeatherController.h"
#include "environment/weather/Precipitation.h"
#include "environment/weather/Weather.h"
#include "items/projectiles/Bobber.h"
#include "player/avatar/hands/FPHandController.h"
#include "player/avatar/hands/TPHandController.h"
#include "shared/util/EnumNames.h"
#include "worldscenarios/WorldScenario.h"

namespace Vantor::Cubora {

// --- Wear

class ItemDurabilityTests : public WorldScenario {
protected:
    static void DigWithTools(bool wears) {
        Press({"SettingsButton", "ControlTab"});
        // The press toggles the switch, so it is made only when the setting differs from the
        // wanted one.
        if (Locator().GameSettings()->ItemDurability() != wears) Press({"ItemDurability/Switch"});
        CloseSettings();
        PlayNew({.Type = GameType::Survival, .Seed = 666});
        LookAtCell(Newcomer::Feet() + Down);
        for (ItemId id : {ItemId::Wooden_Sword, ItemId::Iron_Pickaxe}) {
            SCOPED_TRACE(ToString(id));
            const auto tool = TakeInHand(id);
            // Read anew for each tool, because the player stands lower after the first has dug.
            const int height = Newcomer::Feet().y;
            // The player digs the block underfoot and drops into the hole, so a lower height
            // proves that the tool was really used. Without that, an unworn tool would say nothing
            // about the setting.
            TouchCentre(4);
            ASSERT_LT(Newcomer::Feet().y, height) << "nothing was dug";
            // Works both ways: with wear on, the durability has to be below its maximum, and with
            // wear off it has to be untouched.
            EXPECT_EQ(tool->ItemProperties.Durability() < tool->ItemProperties.MaxDurability(), wears);
        }
    }
};

TEST_F(ItemDurabilityTests, DurabilityOn) {
    DigWithTools(true);
}

TEST_F(ItemDurabilityTests, DurabilityOff) {
    DigWithTools(false);
}

// --- Concrete

class ConcretePowderTest : public WorldScenario {};

TEST_F(ConcretePowderTest, Transformation) {
    using enum ItemId;
    PlayNew({.IsFlat = true, .Seed = 666});
    Player().EnableFly(true);
    // The offsets below count from this cell, two ahead of the player. The floor under it is dug
    // out before the water is poured.
    const Vector3i pool = Newcomer::Feet() + Vector3i(0, 0, 2);
    const auto kindAt = [&](Vector3i offset) { return Newcomer::BlockAt(pool + offset); };
    LookAtFloorOf(pool);
    DigAtCentre();
    ASSERT_EQ(kindAt(Down), Air);

    // The cells beside share a face with the pool, while the corners touch it only along an edge.
    // The fourth side, towards the player, stays open. Only the cells beside are checked right
    // after pouring; the corners are left until the water has had time to flow round.
    const Vector3i beside[] = {{-1, 0, 0}, {0, 0, 1}, {1, 0, 0}}, corners[] = {{-1, 0, 1}, {1, 0, 1}};
    for (Vector3i offset : beside) BuildBlock(pool + offset, Concrete_Powder);
    for (Vector3i offset : corners) BuildBlock(pool + offset, Concrete_Powder);
    ASSERT_EQ(kindAt(beside[0]), Concrete_Powder);
    LookAtCell(pool);
    TakeInHand(Water_Bucket);
    TouchCentre();
    Screen::Wait(2);
    ASSERT_EQ(kindAt({}), Flowing_Water);
    for (Vector3i offset : beside) EXPECT_EQ(kindAt(offset), Concrete) << offset.ToString();

    BuildBlock(pool + Vector3i(2, 0, 0), Concrete_Powder);
    // Let go three cells above the pool, this powder drops down the column into the water at
    // offset zero.
    BuildBlock(pool + Vector3i(0, 3, 0), Concrete_Powder);
    // The piston stands on the hardened block behind the pool, with powder on one side and the
    // lever on the other. Switched on, it pushes the powder from (1, 1, 1) to (2, 1, 1), where it
    // falls to (2, 0, 1). The piston's head then fills the cell that the powder left.
    BuildBlock(pool + Vector3i(0, 1, 1), Piston);
    BuildBlock(pool + Vector3i(1, 1, 1), Concrete_Powder);
    BuildBlock(pool + Vector3i(-1, 1, 1), Lever);
    Screen::Wait(1);
    EXPECT_EQ(kindAt({1, 1, 1}), Concrete_Powder) << "it lies high and dry";
    // Leaves slot 0, where the bucket was put, so that the touch works the lever instead of using
    // the bucket.
    Press({"Slots/Slot2"});
    LookAtFloorOf(pool + Vector3i(-1, 1, 1));
    TouchCentre();
    Screen::Wait(2);
    EXPECT_EQ(kindAt({}), Concrete) << "it fell into the water";
    EXPECT_EQ(kindAt({1, 1, 1}), Piston_Head);
    EXPECT_EQ(kindAt({2, 0, 1}), Concrete) << "it was pushed into the water";
    for (Vector3i offset : {corners[0], corners[1], {2, 0, 0}})
        EXPECT_EQ(kindAt(offset), Concrete) << "the water came round to " << offset.ToString();
}

// --- Fishing

class BobberTests : public WorldScenario {};

TEST_F(BobberTests, BobberFallingTest) {
    PlayNew({.IsFlat = true});
    TakeInHand(ItemId::Fishing_Rod);
    for (int pass = 0; pass < 5; pass++) {
        SCOPED_TRACE(pass);
        // The aim moves away from the feet in half cells: 0, 0.5, 1, 1.5 and 2 over the five
        // passes. This tries casts from straight down to a little ahead.
        Newcomer::LookAt(Utils::ToV3(Newcomer::Feet()) + Vector3(0, 0, 0.5f * float(pass)));
        if (pass == 0) Swipe({0.5f, 0.6f}, {0.5f, 0.3f}, 0.25f);  // as far down as the view goes
        // The same button casts the line and pulls it in, so the bobber has to exist after the
        // first press and be gone after the second.
        Press({"ActionButton"});
        Screen::Wait(0.5f);
        ASSERT_TRUE(Player().Bobber());
        // The bobber may lie on the ground but not inside it: the cell of its shown position must
        // not be solid.
        ASSERT_FALSE(Newcomer::IsSolid(Utils::ToV3i(Player().Bobber()->ShownPosition())));
        Press({"ActionButton"});
        Screen::Wait(0.5f);
        ASSERT_FALSE(Player().Bobber());
    }
}

// --- Rain

class RainGauge : public Engine::Component, public Engine::ParticleCollisionReceiver {
public:
    void OnParticleCollision(Engine::SceneObject& particles) override {
        // Once set, the flag stays set, whatever else hits the gauge later.
        Collided |= particles.Name() == "Rain" || particles.Name() == "Snow";
    }
    bool Collided = false;
};

class ParticleTests : public WorldScenario {
protected:
    // The roof is centred three cells above Roofed and reaches three cells each way, so it covers
    // z from 1 to 7. The open gauge, three cells wide around z 10, begins at 8.5 and stays clear
    // of it.
    static constexpr Vector3i Open{0, 3, 10}, Roofed{0, 3, 4};

    static void BuildRoof() {
        const Vector3i middle = Newcomer::Feet() + Roofed + Up * 3;
        for (int x = -3; x <= 3; x++)
            for (int z = -3; z <= 3; z++)
                World()
                    .GetBlockDataPosition(middle + Vector3i(x, 0, z), false)
                    .SetBlock(BlockData(ItemId::Stone), {.Render = true, .Announce = true});
    }

    static Engine::Ref<RainGauge> PutGauge(Vector3i offset) {
        const auto gauge = Engine::SceneObject::Create("RainGauge");
        gauge->SetRenderLayer(Engine::Layer::Ground);
        gauge->GetTransform().SetPosition(Utils::ToV3(Newcomer::Feet() + offset));
        // Gives the particles something to hit; the receiver added next sits on the same object.
        gauge->AddComponent<Engine::BoxCollider>()->size = Vector3::One * 3;
        return gauge->AddComponent<RainGauge>();
    }
};

TEST_F(ParticleTests, PrecipitationColliderTest) {
    Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High));
    PrepareWorld(BuildRoof);
    PlayListed("CreativeButton");
    if (Locator().WeatherController()->WeatherType() != WeatherType::Rain)
        Locator().WeatherController()->SetCreativeWeather(WeatherType::Rain);
    const Weather& weather = Weather::OfWorldObjects();
    // Messages are turned on for rain and snow alike, since the gauge accepts either.
    weather.Rain->Particle()->sendMessages = weather.Snow->Particle()->sendMessages = true;

    const auto open = PutGauge(Open), roofed = PutGauge(Roofed);
    Screen::Wait(15);
    // The wet gauge proves that something fell at all; only then does the dry one show that the
    // roof holds it off.
    EXPECT_TRUE(open->Collided);
    EXPECT_FALSE(roofed->Collided);
}

// --- Hands

class ItemRenderQueueTests : public WorldScenario {
protected:
    static void ExpectQueue(int queue, std::initializer_list<BaseHandController::RendererRef> parts) {
        for (const auto& part : parts)
            EXPECT_EQ(part->SharedMaterial()->RenderQueue(), queue) << part->GetObject().Name();
    }
};

TEST_F(ItemRenderQueueTests, ItemRenderQueueTest) {
    SetSlider("GameTab", "CamType", 0.5f);
    PlayNew({.IsFlat = true});
    TakeInHand(ItemId::Dirt);
    const auto* body = dynamic_cast<TPHandController*>(Player().Hand());
    ASSERT_TRUE(body) << "Current hand is not TPHandController but CamType is third person!";
    EXPECT_EQ(BaseHandController::HandItemRenderQueueTPC, 2000);
    // The expected number is written out here and checked against the constant above, so a changed
    // constant fails the test instead of moving the expectation with it.
    ExpectQueue(2000, {body->HandItemRenderer(), body->Bow(), body->Arrow()});

    SetSlider("GameTab", "CamType", 0);
    // Asked for again after the change of camera, because the first person view uses another type
    // of hand controller.
    const auto* arms = dynamic_cast<FPHandController*>(Player().Hand());
    ASSERT_TRUE(arms) << "Current hand is not FPHandController but CamType is first person!";
    EXPECT_EQ(BaseHandController::HandItemRenderQueueFPC, 3100);
    ExpectQueue(3100, {arms->HandItemRenderer(), arms->LeftHand(), arms->RightHand(), arms->LeftArmor(),
                       arms->RightArmor(), arms->Bow(), arms->Arrow()});
}

}  // namespace Vantor::Cubora
