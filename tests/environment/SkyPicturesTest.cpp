/*
 * Takes pictures of the sky at chosen hours, in weather, under water and in the Nether, and checks
 * a few by their colours. SetUp builds the world from a fixed seed; a test then hovers at a place
 * until its chunks are there, moves the clock or the weather, and calls Take. Between pictures the
 * frame stays at 16 by 9 pixels, which keeps the many waiting ticks cheap.
 */
#include "EnvironmentTest.h"
#include "engine/ui/Canvas.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

// One place on generated land, through the game's own clock and weather. Only the frames of pictures are drawn.
class SkyPictures : public EnvironmentTest {
protected:
    static constexpr int64_t Seed = 2;
    static constexpr Vector3i Shore{150, 78, 100}, Sea{60, 70, 100}, NetherCave{40, 44, -200};
    static constexpr float East = 90, West = 270;

    SkyPictures() : EnvironmentTest(Pictures::Options(1280, 720)) {}
    void SetUp() override {
        Engine::Graphics::Resize(16, 9);
        StartProgram(Pictures::Folder() ? 17 : 9);
        CreateWorld(Seed);
        EnterWorld();
        Until([] { return World().IsWorldBuilded(); });
        Forecast().DisableWether();  // no weather but the chosen one
    }
    void Hover(Vector3i place) {
        Place(Utils::ToV3(place), West);
        // The world was already built at the old place, so the wait could end at once if it began
        // right after the move. The ticks after it let the view settle.
        Ticks(20);
        Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        Ticks(40);
    }
    // The cell around there with the longest free sight.
    static Vector3i FindViewToTheEast(Vector3i around) {
        constexpr int Reach = 24;
        const auto isFree = [](Vector3i feet) {
            return World().GetBlockData(feet).ItemId() == ItemId::Air &&
                   World().GetBlockData(feet + Vector3i::Up).ItemId() == ItemId::Air;
        };
        Vector3i best = around;
        int longest = 0;
        for (int z = -Reach; z <= Reach; z++) {
            // Runs from east to west, so sight is the number of free cells in a row from this cell
            // eastwards; a blocked cell sets it back to 0, and each row starts anew.
            for (int x = Reach, sight = 0; x >= -Reach; x--) {
                const Vector3i cell = around + Vector3i(x, 0, z);
                sight = isFree(cell) ? sight + 1 : 0;
                if (sight > longest) best = cell, longest = sight;
            }
        }
        // Steps one cell in from the western end of the free run. With x from 3 down to -2 free,
        // sight reaches 6 at -2 and the result is -1.
        return best + Vector3i::Right;
    }
    static void Turn(float yaw, float pitch) {
        LookAt(Player().Head()->Position() + Engine::Quat::Euler(pitch, yaw, 0) * Engine::Vector3(0, 0, 50));
    }
    static Engine::Picture Take(const std::string& name, float yaw, float pitch = -8) {
        Turn(yaw, pitch);
        const Engine::Options frame = Pictures::Options(1280, 720);
        Engine::Graphics::Resize(frame.width, frame.height);
        // The canvases stay off after the picture; only the frame size is put back.
        for (const auto& canvas : Engine::Scenes::FindAll<Engine::Canvas>()) canvas->SetEnabled(false);
        Engine::Picture picture = Pictures::Take(name);
        Engine::Graphics::Resize(16, 9);
        return picture;
    }
    // The mean of a row; 0 is the picture's bottom, 1 its top.
    static Engine::Color RowOf(const Engine::Picture& picture, float height) {
        Engine::Color sum;
        // The last row is height - 1, so a height of 1 stays inside the picture. In 720 rows, 0.85
        // gives row 611.
        for (int x = 0; x < picture.width; x++) sum = sum + picture.At(x, int(height * float(picture.height - 1)));
        return sum * (1 / float(picture.width));
    }
};

TEST_F(SkyPictures, ADayPasses) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    Hover(Shore);
    const auto at = [](int64_t tick, const std::string& name, float yaw, float pitch = -8) {
        // The last 60 ticks before the picture are played and not skipped, so that whatever
        // changes gradually can catch up after the jump.
        GoToTick(tick - 60);
        Ticks(60);
        return Take(name, yaw, pitch);
    };
    at(24050, "day 1 sunrise", East);
    at(25800, "day 2 morning", East, -14);
    const Engine::Picture noon = at(30000, "day 3 noon", West);
    at(35200, "day 4 evening", West);
    const Engine::Picture sunset = at(35900, "day 5 sunset", West);
    at(36250, "day 6 afterglow", West);
    const Engine::Picture night = at(38000, "day 7 night", East, -16);

    // High up, noon must be clearly blue; at mid-height, sunset must be redder than blue.
    EXPECT_GT(RowOf(noon, 0.85f).b, RowOf(noon, 0.85f).r + 0.15f);
    EXPECT_GT(RowOf(sunset, 0.5f).r, RowOf(sunset, 0.5f).b);
    EXPECT_LT(Pictures::Brightness(night), Pictures::Brightness(noon) / 2);
}

TEST_F(SkyPictures, WeatherWaterAndTheNetherHaveTheirOwnAir) {
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    Hover(Shore);
    GoToTick(4000);
    // Only the blue of fair weather is kept, as the measure for the rain, which must lie at least
    // 0.1 below it.
    const float fairSky = RowOf(Take("", East), 0.9f).b;
    Forecast().SetCreativeWeather(WeatherType::Rain);
    Ticks(120);
    EXPECT_LT(RowOf(Take("air 1 rain", East), 0.9f).b, fairSky - 0.1f);
    Forecast().SetCreativeWeather(WeatherType::Lightning);
    Ticks(22);
    Take("air 2 thunderstorm", East, -16);

    // A roof of 11 by 11 planks, 4 above the place. It is taken away again before the snow.
    Fill(Shore + Vector3i(-5, 4, -5), Shore + Vector3i(5, 4, 5), ItemId::Wooden_Planks);
    Ticks(40);
    Take("air 3 under a roof", East);
    Fill(Shore + Vector3i(-5, 4, -5), Shore + Vector3i(5, 4, 5), ItemId::Air);
    Forecast().SetCreativeWeather(WeatherType::Snow);
    Ticks(220);
    Take("air 4 snow", East);

    Hover(Sea);
    // The first Hover loads the chunk whose height is read here. The column within it comes from
    // the low four bits: 60 & 15 is 12 and 100 & 15 is 4. Two above that height is still under
    // water.
    Hover({Sea.x, World().GetChunk(Sea)->GetHeight(Sea.x & 15, Sea.z & 15) + 2, Sea.z});
    EXPECT_TRUE(Environment().IsInWater());
    Take("air 5 under water", West, 0);

    Player().PlayerData()->DimensionType = DimensionType::Nether;
    Hover(NetherCave);
    // The search reads blocks, so the cave has to be loaded by the Hover before it.
    Hover(FindViewToTheEast(NetherCave));
    World().WorldBuilded.Fire();  // as at the end of a portal's loading screen
    Ticks(2);
    // In the Nether the visible sky light is 15 whatever the hour, and the weather stands by.
    EXPECT_TRUE(Environment().IsInNether());
    EXPECT_EQ(Clock().VisualSkyLightLevel(), 15);
    EXPECT_EQ(Forecast().WeatherType(), WeatherType::WaitForEvent);
    Take("air 6 the Nether", East, 8);
}

}  // namespace Vantor::Cubora
