/*
 * Checks what the time of day does to light, sky, fog and clouds. A test moves the clock with
 * GoToTick, lets ticks or frames pass and compares the clock's state with what the scene shows. A
 * day has 24000 ticks, and the tests name ticks of several days, even negative ones, so the clock
 * has to wrap them.
 */
#include "EnvironmentTest.h"
#include "engine/particles/ParticleSystem.h"
#include "environment/sky/CelestialBodies.h"
#include "environment/sky/CloudController.h"
#include "environment/sky/SkyController.h"

namespace Vantor::Cubora {

class DayAndNight : public EnvironmentTest {};

TEST_F(DayAndNight, LightFollowsTheTickOfTheDay) {
    Locator().GameSettings()->SetBrightness(0.5f);
    // Night and day time are not opposites: at Dusk both are false, at Dawn both are true. The
    // shader gets the level as a share of 15, so 4.5 becomes 0.3. Tick -18000 is 6000 ticks into
    // its day and reads like the middle of any other.
    struct {
        int64_t tick;
        DayNightInterval state;
        float level;
        bool isNight, isDayTime;
    } const cases[] = {
        {24225, DayNightInterval::Day, 15, false, true},       {35775, DayNightInterval::Dusk, 15, false, false},
        {36000, DayNightInterval::Dusk, 11.25f, false, false}, {36225, DayNightInterval::Night, 4.5f, true, false},
        {47775, DayNightInterval::Dawn, 4.5f, true, true},     {48000, DayNightInterval::Dawn, 11.25f, true, true},
        {42000, DayNightInterval::Night, 4.5f, true, false},   {-18000, DayNightInterval::Day, 15, false, true},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.tick);
        GoToTick(expected.tick);
        EXPECT_EQ(Clock().State(), expected.state);
        EXPECT_FLOAT_EQ(Clock().SkyLightLevel(), expected.level);
        EXPECT_FLOAT_EQ(Engine::Shader::GlobalFloat("_GlobalSkyLight"), expected.level / 15);
        EXPECT_EQ(Clock().IsNight(), expected.isNight);
        EXPECT_EQ(Clock().IsDayTime(), expected.isDayTime);
    }
}

TEST_F(DayAndNight, ForcedDayAndACancelledSleepGiveTheNightBack) {
    int nights = 0;
    const auto counting = Clock().NightHasStarted.Add([&] { nights++; });
    GoToTick(18000);
    // Further ticks of the same night must not announce it again.
    Ticks(3);
    EXPECT_EQ(nights, 1);
    const float night = Clock().SkyLightLevel();

    // Forced day lifts the light to 15 and leaves the real time of day alone.
    Clock().ChangeAlwaysDayTmp(true);
    EXPECT_EQ(Clock().SkyLightLevel(), 15);
    EXPECT_FALSE(Clock().IsDayTime()) << "nothing burns because a map is open";
    Clock().ChangeAlwaysDayTmp(false);
    EXPECT_EQ(Clock().SkyLightLevel(), night);

    Clock().FallAsleep();
    Environment().FogController()->FallAsleep();
    // The clock has to cancel first, because the environment is then handed the state the clock
    // has gone back to.
    Clock().CancelSleep();
    Environment().CancelSleep(Clock().State());
    EXPECT_EQ(Clock().SkyLightLevel(), night);
    // Color32 has 8 bits a channel, so tiny float differences left by blending do not count.
    EXPECT_EQ(Engine::Color32(Engine::Graphics::Fog().color), Engine::Color32(SkyController::NightColor));
    // The first nightfall counts once, and the two returns to night bring the count to 3.
    EXPECT_EQ(nights, 3);
    // The handler refers to a local counter and must be gone before the test returns.
    Clock().NightHasStarted.Remove(counting);
}

TEST_F(DayAndNight, SunMoonAndStarsKeepTheirHours) {
    const auto stars = Environment().Sky()->GetObject().GetComponentInChildren<Engine::ParticleSystem>();
    const auto heightOf = [](const Engine::Component& body) {
        return body.GetTransform().Position().y - Player().TrPosition().y;
    };
    GoToTick(18000);
    Ticks(1);
    // A body straight overhead is as high above the player as it is far away. That holds for the
    // moon at 18000 and for the sun at 30000, which is 6000 of the next day.
    EXPECT_NEAR(heightOf(*Environment().Moon()), Environment().Moon()->DistanceToBody(), 0.5f);
    EXPECT_TRUE(stars->IsPlaying());
    GoToTick(30000);
    EXPECT_NEAR(heightOf(*Environment().Sun()), Environment().Sun()->DistanceToBody(), 0.5f);
    EXPECT_FALSE(stars->IsAlive());
}

TEST_F(DayAndNight, WaterClosesTheViewUntilTheEyeIsOutOfIt) {
    GoToTick(6000);
    // A copy, taken before the water comes, to compare with once it is gone.
    const Engine::FogSettings open = Engine::Graphics::Fog();
    const Vector3i eye = RoundToV3i(Player().CameraTr()->Position());
    Fill(eye, eye + Vector3i::Up, ItemId::Flowing_Water);
    Ticks(1);
    EXPECT_TRUE(Environment().IsInWater());
    EXPECT_EQ(Engine::Graphics::Fog().start, 0);
    EXPECT_LT(Engine::Graphics::Fog().end, open.end);
    EXPECT_FALSE(Environment().Sun()->GetObject().ActiveSelf());

    Fill(eye, eye + Vector3i::Up, ItemId::Air);
    Ticks(1);
    EXPECT_EQ(Engine::Graphics::Fog().end, open.end);
    EXPECT_EQ(Engine::Graphics::Fog().color, open.color);
    EXPECT_TRUE(Environment().Sun()->GetObject().ActiveSelf());
}

TEST_F(DayAndNight, NoFrameShowsTheOtherSideOfTheWatersFace) {
    const Engine::Vector3 place = Body().Position();
    const Vector3i eye = RoundToV3i(Player().CameraTr()->Position());
    Fill(eye, eye, ItemId::Flowing_Water);
    for (int frame = 0; frame < 24; frame++) {
        // Three frames under water, then three out of it. The check follows the very step that
        // moved the player, so being one frame late fails.
        const bool dives = frame % 6 < 3;
        Player().Camera()->InstantMove = true;
        Body().SetTransform(place + Engine::Vector3::Up * (dives ? 0.0f : 2.0f));
        Engine::Step(0.01f);
        EXPECT_EQ(Environment().IsInWater(), dives) << frame;
    }
}

TEST_F(DayAndNight, CloudsDriftWithoutJumping) {
    GoToTick(11000);  // the wind blows towards -x
    const auto clouds = Environment().Clouds()->GetObject().GetComponentsInChildren<Engine::MeshRenderer>();
    const auto cloud = std::ranges::find_if(clouds, [](const auto& one) {
        return one->Enabled() && Distance(one->GetTransform().Position(), Player().TrPosition()) < 170;
    });
    ASSERT_NE(cloud, clouds.end());
    const Engine::Transform& place = (*cloud)->GetTransform();
    const float firstX = place.Position().x;
    for (int i = 0; i < 450; i++) {
        const Engine::Vector3 before = place.Position();
        Ticks(1);
        // The two limits work together: no tick may move the cloud by 0.06 or more, yet 450 ticks
        // must carry it over 16, about 0.036 a tick. A cloud that is put back elsewhere fails the
        // first, one that stands still the second.
        ASSERT_LT(Distance(before, place.Position()), 0.06f);
    }
    EXPECT_LT(place.Position().x, firstX - 16);
}

}  // namespace Vantor::Cubora
