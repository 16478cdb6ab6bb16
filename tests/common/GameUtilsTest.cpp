/*
 * Checks helpers used across the game: the order of shop materials, light comparisons, portal
 * records, delayed calls, report categories and blueprint marks, and also the small value holders
 * ReactiveValue and LateInit. Tests that need frames or stored preferences use the GameTest
 * fixture and advance time with Frames. The light test instead passes in its own locator, which
 * fixes the time of day.
 */
#include "blueprints/BlueprintMarks.h"
#include "frame/tasks/Deferred.h"
#include "items/CatalogueItems.h"
#include "services/analytics/ReportedTypes.h"
#include "world/processes/portals/PortalRecords.h"
#include "world/storage/CellAccess.h"

#include "common/spare/LateInit.h"
#include "environment/DayNightTimeManager.h"
#include "frame/records/GameData.h"
#include "frame/tasks/Task.h"
#include "player/stats/ReactiveValue.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"
#include "world/processes/PortalData.h"
#include "world/processes/portals/PortalPatternSettings.h"

using namespace Vantor::Cubora;

namespace {

struct HalfLight : DayNightTimeManager {
    using DayNightTimeManager::DayNightTimeManager;
    // A fixed factor makes the expected light levels independent of any clock.
    float SkyLightLevelNormalized() const override { return 0.5f; }
};
struct Evening : TestLocator {
    ServicePtr<DayNightTimeManager> DayNightTime() const override { return &time; }
    // Mutable because the const accessor above hands out a pointer through which the manager may
    // be changed.
    mutable HalfLight time{nullptr};
};
}  // namespace

TEST(GameUtils, MaterialsStandInTheShopByWorth) {
    using enum ItemMaterial;
    EXPECT_TRUE(Vantor::Cubora::Utils::CompareWith(Wooden, Leather));
    EXPECT_FALSE(Vantor::Cubora::Utils::CompareWith(Leather, Wooden));
    EXPECT_FALSE(Vantor::Cubora::Utils::CompareWith(Golden, Iron));
    EXPECT_TRUE(Vantor::Cubora::Utils::CompareWith(Bow, None));
    // Equal materials give false both ways, as the strict order required by std::sort demands.
    EXPECT_FALSE(Vantor::Cubora::Utils::CompareWith(Dimond, Dimond));
    EXPECT_FALSE(Vantor::Cubora::Utils::CompareWith(Dimond, Hammer));
    EXPECT_TRUE(Vantor::Cubora::Utils::CompareWith(Golden, Trident));
}

TEST(GameUtils, SkyLightCountsAsBrightAsItIsNow) {
    Evening evening;
    LightData light;
    light.SetBlockLight(5);
    light.SetSkyLight(15);  // now 7.5, which counts as 8
    EXPECT_TRUE(Vantor::Cubora::Utils::LessOrEqual(light, 8, evening));
    EXPECT_FALSE(Vantor::Cubora::Utils::LessThen(light, 8, evening));
    EXPECT_TRUE(Vantor::Cubora::Utils::MoreOrEqual(light, 8, evening));
    EXPECT_FALSE(Vantor::Cubora::Utils::MoreThen(light, 8, evening));
    // The brighter of the two lights counts: first the sky's 8 over 5, now the block's 9 over 8.
    light.SetBlockLight(9);
    EXPECT_TRUE(Vantor::Cubora::Utils::Equal(light, 9, evening));
}

TEST(GameUtils, AFoundFrameBecomesAPortal) {
    PortalPatternSettings frame(PortalPatternSettings::Axis::X, {});
    frame.PortalPosition = {1, 2, 3};
    frame.PlayerPosition = {4, 5, 6};
    frame.Corners.resize(4);
    // The frame does not know its dimension, so the caller supplies it; the axis, both positions
    // and the corners are carried over.
    const PortalData portal = Vantor::Cubora::Utils::ToPortalData(frame, DimensionType::Nether);
    EXPECT_EQ(Vantor::Cubora::Utils::AsString(portal),
              "Portal at [1,2,3] in Nether, along x, player at [4,5,6], 0 waiting");
    EXPECT_EQ(portal.Corners, frame.Corners);
}

TEST_F(GameTest, DeferredCallsComeInTheirTime) {
    std::string heard;
    Vantor::Cubora::Utils::DeferredCall(1, [&] { heard += "second "; });
    // Stopping through the returned handle must keep the callback from running. The call after it
    // shows that a null callback is accepted.
    Vantor::Cubora::Utils::DeferredCall(1, [&] { heard += "stopped "; }).Stop();
    Vantor::Cubora::Utils::DeferredCall(1, nullptr);
    Vantor::Cubora::Utils::SkipFrames(3, [&] { heard += "frames "; });
    Frames(3);
    EXPECT_EQ(heard, "");
    // Skipping 3 frames means that three pass in full and the callback comes in the fourth.
    Frames(1);
    EXPECT_EQ(heard, "frames ");
    Frames(60);
    EXPECT_EQ(heard, "frames second ");
}

TEST(GameUtils, ReportsTellTheKindsOfPlayApart) {
    GameData game;
    EXPECT_EQ(Vantor::Cubora::Utils::ToGameTypeExt(game), GameTypeExt::Survival);
    game.WorldData.MultiplayerType = MultiplayerType::EggWars;
    // The multiplayer type counts only once the world has a shared id; until then the game is
    // reported as Survival.
    EXPECT_EQ(Vantor::Cubora::Utils::ToGameTypeExt(game), GameTypeExt::Survival) << "not shared";
    game.WorldData.SharedInfo.UniqeId = "x";
    EXPECT_EQ(Vantor::Cubora::Utils::ToGameTypeExt(game), GameTypeExt::MultiplayerEggWars);
    game.WorldData.MultiplayerType = MultiplayerType::None;
    EXPECT_EQ(Vantor::Cubora::Utils::ToGameTypeExt(game), GameTypeExt::NoneOrBenchmark);
    // The peer-to-peer flag outweighs the type, which alone would give NoneOrBenchmark.
    game.IsPeer2PeerClient = true;
    EXPECT_EQ(Vantor::Cubora::Utils::ToGameTypeExt(game), GameTypeExt::MultiplayerPeer2Peer);

    // The bounds belong to the lower interval: 0 is still LessThen0, 0.25 is in 0_25 and 1 is in
    // 76_100. The argument is a fraction, although the names speak of percent.
    EXPECT_EQ(Vantor::Cubora::Utils::To100_25(0), Interval100_25Type::Interval_LessThen0);
    EXPECT_EQ(Vantor::Cubora::Utils::To100_25(0.25f), Interval100_25Type::Interval_0_25);
    EXPECT_EQ(Vantor::Cubora::Utils::To100_25(1), Interval100_25Type::Interval_76_100);
    EXPECT_EQ(Vantor::Cubora::Utils::To100_25(1.01f), Interval100_25Type::Interval_MoreThen100);
}

TEST_F(GameTest, BlueprintsRememberTheirCompletion) {
    EXPECT_FALSE(Vantor::Cubora::Utils::IsBlueprintBuilt("hut"));
    // The mark is set from another thread, and the check waits two frames so that the main thread
    // can take it over.
    std::thread([] { Vantor::Cubora::Utils::SetBlueprintAsBuilt("hut"); }).join();
    Frames(2);
    EXPECT_TRUE(Vantor::Cubora::Utils::IsBlueprintBuilt("hut"));
    EXPECT_FALSE(Vantor::Cubora::Utils::IsUnlockUsed("hut"));
    // This key is what is stored for the player, so changing its pattern would lose the marks
    // already saved.
    EXPECT_EQ(Engine::Preferences::GetInt("Blueprints._hut.Built"), 1);
}

TEST(ReactiveValue, TellsChangesAndLateListeners) {
    ReactiveValue<int> value;
    std::vector<int> heard;
    value.SubscribeOnChange([&](int now) { heard.push_back(now); });
    // Setting the default value makes the holder inited but calls no listener, since 0 equals what
    // it held.
    value.SetValue(0);
    EXPECT_TRUE(value.Inited());
    EXPECT_TRUE(heard.empty()) << "nothing changed";
    value.SetValue(3);
    // A listener that comes late is told the current value at once, here 3 + 100, and the first
    // one is not called again. After Dispose a new listener hears nothing.
    value.SubscribeOnChange([&](int now) { heard.push_back(now + 100); });
    EXPECT_EQ(heard, (std::vector{3, 103}));
    value.Dispose();
    value.SubscribeOnChange([&](int now) { heard.push_back(now); });
    EXPECT_EQ(heard.size(), 2u);

    int asked = 0;
    LateInit<int> late([&] { return ++asked; });
    // The factory runs on the first Value and its result is kept, so the sum is 1 + 1; running it
    // twice would give 3. Reinit runs it again and returns 2.
    EXPECT_EQ(late.Value() + late.Value(), 2);
    EXPECT_EQ(late.Reinit(), 2);
}
