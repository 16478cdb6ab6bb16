/*
 * Checks the light that helpers and scene objects see, for a sky whose level the test sets by
 * hand. SkyGame replaces the clock with SetSky, and the fixture registers the game with the
 * service locator before it loads chunks. The tests then compare a cell under the sky, one in the
 * ground and one that is not loaded. After a block is placed its light is recalculated by an
 * explicit DoLight.
 */
#include "StorageGame.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Assets.h"
#include "environment/DayNightTimeManager.h"

namespace Vantor::Cubora {

namespace {

constexpr Vector3i Open(8, 70, 8), Hollow(8, 40, 8), Unloaded(500, 70, 8);

// Both levels return the same number, so no clock time is involved.
struct SetSky : DayNightTimeManager {
    float Level = 15;

    SetSky() : DayNightTimeManager(nullptr) {}
    float SkyLightLevel() const override { return Level; }
    float VisualSkyLightLevel() const override { return Level; }
};

struct SkyGame : StorageGame {
    mutable SetSky Sky;

    ServicePtr<DayNightTimeManager> DayNightTime() const override { return &Sky; }
};

class BlockLightTest : public GameTest {
protected:
    BlockLightTest() {
        IServiceLocator::SetInstance(&Game);
        Game.LoadAround();
    }
    // Waits for running work before the locator loses the game, since that work may still look it
    // up.
    ~BlockLightTest() override {
        Engine::Settle();
        IServiceLocator::SetInstance(nullptr);
    }

    SkyGame Game;
};

}  // namespace

TEST_F(BlockLightTest, SkyLightFollowsTheTimeOfDay) {
    // Sky light is rounded, halves to the even number: 8.5 and 7.5 both give 8. Block light is
    // full only at exactly 15; at 14.9 it is already 0.
    const struct {
        float Level;
        int SkyLight, BlockLight;
    } cases[] = {{15, 15, 15}, {14.9f, 15, 0}, {8.5f, 8, 0}, {7.5f, 8, 0}};
    for (const auto& c : cases) {
        Game.Sky.Level = c.Level;
        EXPECT_EQ(BlockHelper::GetSkyLight(Open, Game, -1), c.SkyLight) << c.Level;
        EXPECT_EQ(BlockHelper::GetBlockLight(Open, Game), c.BlockLight) << c.Level;
    }
    EXPECT_EQ(BlockHelper::GetSkyLight(Hollow, Game, -1), 0);
    // Height 128 is above the world, so the given default of -1 comes back, as for an unloaded
    // column.
    EXPECT_EQ(BlockHelper::GetSkyLight({8, 128, 8}, Game, -1), -1);
    EXPECT_EQ(BlockHelper::GetSkyLight(Unloaded, Game, -1), -1);
    // Block light takes no default and calls an unloaded cell fully bright.
    EXPECT_EQ(BlockHelper::GetBlockLight(Unloaded, Game), 15);
}

TEST_F(BlockLightTest, OnlyTheCarvedPumpkinGlows) {
    // The second pass overwrites the glowing pumpkin, so it also checks that the earlier light is
    // gone.
    for (uint8_t decor : {0, 1}) {
        Game.Blocks.SetBlock(Hollow + Vector3i::Up, BlockData(ItemId::Pumpkin, decor), {.Render = true});
        Game.Blocks.GetChunk(Hollow)->LightProcessor().DoLight(false);
        EXPECT_EQ(BlockHelper::GetBlockLight(Hollow, Game) > 0, decor == 0);
    }
}

TEST_F(BlockLightTest, LeadKnotIsAsBrightAsItsCell) {
    auto knot = Engine::Instantiate(*Engine::Assets::Load<Engine::SceneObject>("LeadKnot"));
    // Moves the knot, lets two frames pass so that it can take on the new cell's light, and
    // returns its red value on a scale of 255.
    auto brightnessAt = [&](Vector3i cell) {
        knot->GetTransform().SetPosition(Utils::ToV3(cell));
        Frames(2);
        return knot->GetComponent<Engine::Renderer>()->OwnMaterial()->GetColor().r * 255;
    };
    EXPECT_NEAR(brightnessAt(Open), 240, 1);
    EXPECT_NEAR(brightnessAt(Hollow), 10, 1);
    EXPECT_NEAR(brightnessAt(Unloaded), 10, 1);
    Game.Sky.Level = 7.5f;
    // Level 7.5 is half of 15, but the expected factor is 0.65, so 156 and not 120.
    EXPECT_NEAR(brightnessAt(Open), 240 * 0.65f, 1) << "half the sky's light looks like more";
    Engine::Destroy(knot);
}

}  // namespace Vantor::Cubora
