/*
 * Plays a world forward by ticks and checks when rain, snow and lightning show and what they do to
 * blocks. The forecast holds a window with a start and an end tick, and a weather chosen by hand
 * takes precedence over it. Most tests read that window first, move the clock relative to it, and
 * then look at the player's view, the sounds playing or the blocks. The numbers of ticks matter,
 * since several effects set in only after a delay.
 */
#include "EnvironmentTest.h"
#include "environment/weather/Precipitation.h"
#include "environment/weather/Weather.h"
#include "environment/weather/WeatherViewController.h"
#include "world/generation/Biome.h"

namespace Vantor::Cubora {

class WeatherTest : public EnvironmentTest {
protected:
    static bool RainIsShown() { return Player().WeatherView()->RainController.IsActive(); }
    static ItemId KindAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    // Lays the ground before the fire that stands on it, then hands the position of the fire to
    // the forecast, whose rain is to find it there.
    static void Light(Vector3i cell, ItemId ground) {
        Put(cell + Vector3i::Down, BlockData(ground, 0));
        World().SetBlock(cell, BlockData(ItemId::Fire, 0));
        Forecast().AddFireToProcess(World().GetBlockDataPosition(cell, false));
    }
};

TEST_F(WeatherTest, ComesAndGoesWithItsWindow) {
    const WeatherData first = Forecast().WeatherData();
    // The start belongs to the window and the end does not: it is dry one tick before the start,
    // rains on the start itself and is over on the end tick.
    GoToTick(first.TimeWhenStartWeatherEvent - 1);
    EXPECT_EQ(Forecast().WeatherType(), WeatherType::WaitForEvent);
    GoToTick(first.TimeWhenStartWeatherEvent);
    EXPECT_EQ(Forecast().WeatherType(), WeatherType::Rain);
    GoToTick(first.TimeWhenEndWeatherEvent);
    EXPECT_FALSE(RainIsShown());

    // Jumps over the whole next window to one tick past its end. A window that was never entered
    // must still be replaced by one that lies ahead.
    const int64_t overslept = Forecast().WeatherData().TimeWhenEndWeatherEvent + 1;
    GoToTick(overslept);
    EXPECT_GT(Forecast().WeatherData().TimeWhenStartWeatherEvent, overslept) << "it never rains again";
}

TEST_F(WeatherTest, TimeAndRainSurviveLeaving) {
    GoToTick(15000);
    Forecast().DisableWether();  // choosing the rain that falls already would end it
    Forecast().SetCreativeWeather(WeatherType::Rain);
    PlayAgain();
    Ticks(20);
    EXPECT_THAT(Clock().Now(), testing::AllOf(testing::Gt(15000), testing::Lt(16000)));
    EXPECT_EQ(Forecast().WeatherType(), WeatherType::Rain);
    EXPECT_TRUE(RainIsShown());
    ASSERT_EQ(Playing("Raining").size(), 1);
    EXPECT_GT(Playing("Raining")[0]->Volume(), 0);

    // Choosing the weather that is already chosen works as a switch: it ends the rain and its
    // sound and hands control back to the automatic forecast.
    Forecast().SetCreativeWeather(WeatherType::Rain);
    EXPECT_FALSE(RainIsShown());
    EXPECT_TRUE(Playing("Raining").empty());
    EXPECT_EQ(Forecast().WeatherData().CreativeWeatherType, WeatherType::Automatic);
}

TEST_F(WeatherTest, FollowsOnlyWhoStaysInAnotherClimate) {
    const Vector3i desert = At(32, 0, 0);
    World().GetChunk(desert)->Biome().Init(BiomeId::Desert);
    GoToTick(Forecast().WeatherData().TimeWhenStartWeatherEvent);
    Ticks(20);
    // A stay of 60 ticks is too short to change the weather and 120 are enough. The three stays in
    // the desert add up to 180 ticks, so the time must be counted afresh after each return.
    for (int step = 0; step < 6; step++) {
        StandAt(step % 2 == 0 ? desert : At());
        Ticks(60);
        EXPECT_TRUE(RainIsShown());
    }
    StandAt(desert);
    Ticks(120);
    EXPECT_FALSE(RainIsShown());

    StandAt(At());
    // Only 20 ticks after the return the desert's clear sky still holds and the stroke is not
    // heard. With 120 more the climate of home is back and the same call is.
    for (bool isAtHome : {false, true}) {
        Ticks(isAtHome ? 120 : 20);
        Forecast().ShowLighting(LightningType::LinkToBlock, At(0, 0, 9), false);
        Ticks(30);
        EXPECT_EQ(!Playing("Lightning").empty(), isAtHome) << "none out of a clear sky";
    }
}

TEST_F(WeatherTest, TheChosenWeatherRestsWhileFriendsPlayAlong) {
    Forecast().SetCreativeWeather(WeatherType::Rain);
    // Opening the world to friends hides the chosen rain but does not forget it, so it is back
    // within three ticks of closing.
    for (bool isOpen : {true, false}) {
        Locator().GameData()->IsPeer2PeerServer = isOpen;
        Ticks(3);
        EXPECT_EQ(RainIsShown(), !isOpen);
    }
    Locator().GameData()->IsPeer2PeerServer = true;
    Ticks(3);
    PlayAgain();
    Ticks(3);
    EXPECT_TRUE(RainIsShown()) << "also when he left while it was open";
}

TEST_F(WeatherTest, WhoComesBackFromTheNetherFindsWhatIsOnByThen) {
    auto travelTo = [](DimensionType dimension) {
        Player().TeleportToAnotherDimension(dimension);
        Until([&] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        Ticks(5);
    };
    const WeatherData shower = Forecast().WeatherData();
    GoToTick(shower.TimeWhenStartWeatherEvent);
    ASSERT_TRUE(RainIsShown());
    // The first return falls inside the window and finds the rain again. During the second stay
    // the clock passes the end of the window, so the return finds it dry.
    for (bool isOver : {false, true}) {
        travelTo(DimensionType::Nether);
        EXPECT_FALSE(RainIsShown());
        if (isOver) GoToTick(shower.TimeWhenEndWeatherEvent + 1);
        travelTo(DimensionType::Upper);
        EXPECT_EQ(RainIsShown(), !isOver);
    }

    travelTo(DimensionType::Nether);
    // A choice made in the Nether is kept but shows nothing there, and takes effect on the return
    // to the upper world.
    Forecast().SetCreativeWeather(WeatherType::Rain);
    Ticks(20);
    EXPECT_FALSE(RainIsShown());
    travelTo(DimensionType::Upper);
    EXPECT_TRUE(RainIsShown());
}

TEST_F(WeatherTest, ANonsensicalRecordGivesFairWeatherAndANewWindow) {
    // A window at the very end of the 64-bit range would never be reached, and adding to its end
    // would overflow. Loading has to replace both the types and the times.
    Locator().GameData()->WorldData.WeatherData = {WeatherType(77), INT64_MAX - 1, INT64_MAX, WeatherType(-3)};
    PlayAgain();
    const WeatherData data = Forecast().WeatherData();
    EXPECT_EQ(data.WeatherType, WeatherType::WaitForEvent);
    EXPECT_EQ(data.CreativeWeatherType, WeatherType::Automatic);
    EXPECT_LT(data.TimeWhenEndWeatherEvent, 40000);
}

TEST_F(WeatherTest, RainPutsOutFiresUnderTheOpenSkyAndNothingElse) {
    World().TurnOffEvolution();
    const Vector3i open = At(4, 0, 0), roofed = At(4, 0, 3), fed = At(-4, 0, 0), builtOver = At(-4, 0, 3);
    for (Vector3i cell : {open, roofed, builtOver}) Light(cell, ItemId::Stone);
    Light(fed, ItemId::Netherrack);
    // One pane of glass 20 blocks up is enough of a roof, so neither the distance nor the
    // transparency may let the rain through.
    Put(roofed + Vector3i::Up * 20, BlockData(ItemId::Glass, 0));
    // The position stays listed as a fire although a block now fills it. The rain has to look at
    // what is there before it clears the cell.
    World().SetBlock(builtOver, BlockData(ItemId::Cobblestone, 0));

    Forecast().SetCreativeWeather(WeatherType::Rain);
    // Stops at the ticks 210, 410 and so on up to 16010, which gives the rain 80 occasions to put
    // out the open fire.
    for (int pass = 1; pass <= 80; pass++) GoToTick(pass * 200 + 10);
    EXPECT_EQ(KindAt(open), ItemId::Air);
    EXPECT_EQ(KindAt(roofed), ItemId::Fire);
    EXPECT_EQ(KindAt(fed), ItemId::Fire);
    EXPECT_EQ(KindAt(builtOver), ItemId::Cobblestone);
}

TEST_F(WeatherTest, DropsEndOnARoofBuiltInTheRain) {
    Forecast().SetCreativeWeather(WeatherType::Rain);
    Fill(At(-5, 8, -5), At(5, 8, 5), ItemId::Glass);
    int under = 0, beside = 0;
    for (int i = 0; i < 120; i++) {
        Ticks(1);
        for (const auto& drop : Weather::OfWorldObjects().Rain->Particle()->Particles()) {
            // The offset is counted in cells from the player, with the roof at height 8. A drop at
            // (3, 7, -5) is under it, one at (6, 7, 0) is beside it, and higher ones are not
            // counted.
            const Vector3i way = RoundToV3i(drop.position) - At();
            if (way.y < 8) (std::abs(way.x) <= 5 && std::abs(way.z) <= 5 ? under : beside)++;
        }
    }
    EXPECT_EQ(under, 0);
    // Without this the test would also pass if no drop fell at all.
    EXPECT_GT(beside, 100);
}

TEST_F(WeatherTest, SnowArrivesSoonAfterItWasAskedFor) {
    Forecast().SetCreativeWeather(WeatherType::Snow);
    Ticks(80);
    EXPECT_TRUE(std::ranges::any_of(Weather::OfWorldObjects().Snow->Particle()->Particles(),
                                    [](const auto& flake) { return flake.position.y < Player().TrPosition().y + 1; }));
}

TEST_F(WeatherTest, LightningSetsFireToWhatStandsHighestAheadButNotToWater) {
    World().TurnOffEvolution();
    const Vector3i mast = At(0, 6, 24), pond = At(-6, -1, 0);
    Put(mast, BlockData(ItemId::Stone, 0));
    Put(pond, BlockData(ItemId::Flowing_Water, 0));
    LookAt(Utils::ToV3(mast));
    Forecast().SetCreativeWeather(WeatherType::Lightning);
    // This stroke is aimed at the block below the water, while the weather itself sends the other
    // one to the mast the player looks at. Two sounds must therefore be playing, and the fire is
    // looked for only 35 ticks later.
    Forecast().ShowLighting(LightningType::LinkToBlock, pond + Vector3i::Down, true);
    Ticks(30);
    EXPECT_EQ(Playing("Lightning").size(), 2);
    Ticks(35);
    EXPECT_EQ(KindAt(mast + Vector3i::Up), ItemId::Fire);
    EXPECT_EQ(KindAt(pond + Vector3i::Up), ItemId::Air);
}

}  // namespace Vantor::Cubora
