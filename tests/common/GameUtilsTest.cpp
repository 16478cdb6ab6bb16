#include "common/GameUtils.h"

#include "common/LateInit.h"
#include "common/ReactiveValue.h"
#include "environment/DayNightTimeManager.h"
#include "frame/records/GameData.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {

struct HalfLight : DayNightTimeManager {
    using DayNightTimeManager::DayNightTimeManager;
    float SkyLightLevelNormalized() const override { return 0.5f; }
};
struct Evening : TestLocator {
    DayNightTimeManager* DayNightTime() const override { return &time; }
    mutable HalfLight time{nullptr};
};
struct Number {
    int value;
    bool CheckIfLessThen(const Number& other) const { return value < other.value; }
};

}  // namespace

TEST(GameUtils, MaterialsStandInTheShopByWorth) {
    using enum ItemMaterial;
    EXPECT_TRUE(Utils::CompareWith(Wooden, Leather));
    EXPECT_FALSE(Utils::CompareWith(Leather, Wooden));
    EXPECT_FALSE(Utils::CompareWith(Golden, Iron));
    EXPECT_TRUE(Utils::CompareWith(Bow, None));
    EXPECT_FALSE(Utils::CompareWith(Dimond, Dimond));
    EXPECT_FALSE(Utils::CompareWith(Dimond, Hammer));
    EXPECT_TRUE(Utils::CompareWith(Golden, Trident));

    std::vector<std::shared_ptr<Number>> numbers;
    for (int i = 0; i < 100; i++) numbers.push_back(std::make_shared<Number>(Number{i * 37 % 100}));
    Utils::ShellSort(numbers);
    for (int i = 0; i < 100; i++) EXPECT_EQ(numbers[i]->value, i);
}

TEST(GameUtils, SkyLightCountsAsBrightAsItIsNow) {
    Evening evening;
    LightData light;
    light.SetBlockLight(5);
    light.SetSkyLight(15);  // now 7.5, which counts as 8
    EXPECT_TRUE(Utils::LessOrEqual(light, 8, evening));
    EXPECT_FALSE(Utils::LessThen(light, 8, evening));
    EXPECT_TRUE(Utils::MoreOrEqual(light, 8, evening));
}

TEST(GameUtils, ReportsTellTheKindsOfPlayApart) {
    GameData game;
    EXPECT_EQ(Utils::ToGameTypeExt(game), GameTypeExt::Survival);
    game.WorldData.MultiplayerType = MultiplayerType::EggWars;
    EXPECT_EQ(Utils::ToGameTypeExt(game), GameTypeExt::Survival) << "not shared";
    game.WorldData.SharedInfo.UniqeId = "x";
    EXPECT_EQ(Utils::ToGameTypeExt(game), GameTypeExt::MultiplayerEggWars);
    game.WorldData.MultiplayerType = MultiplayerType::None;
    EXPECT_EQ(Utils::ToGameTypeExt(game), GameTypeExt::NoneOrBenchmark);
    game.IsPeer2PeerClient = true;
    EXPECT_EQ(Utils::ToGameTypeExt(game), GameTypeExt::MultiplayerPeer2Peer);

    EXPECT_EQ(Utils::To100_25(0), Interval100_25Type::Interval_LessThen0);
    EXPECT_EQ(Utils::To100_25(0.25f), Interval100_25Type::Interval_0_25);
    EXPECT_EQ(Utils::To100_25(1), Interval100_25Type::Interval_76_100);
    EXPECT_EQ(Utils::To100_25(1.01f), Interval100_25Type::Interval_MoreThen100);
}

TEST_F(GameTest, BlueprintsRememberTheirCompletion) {
    EXPECT_FALSE(Utils::IsBlueprintBuilt("hut"));
    std::thread([] { Utils::SetBlueprintAsBuilt("hut"); }).join();
    Frames(2);
    EXPECT_TRUE(Utils::IsBlueprintBuilt("hut"));
    EXPECT_FALSE(Utils::IsUnlockUsed("hut"));
    EXPECT_EQ(Engine::Preferences::GetInt("Blueprints._hut.Built"), 1);
}

TEST(ReactiveValue, TellsChangesAndLateListeners) {
    ReactiveValue<int> value;
    std::vector<int> heard;
    value.SubscribeOnChange([&](int now) { heard.push_back(now); });
    value.SetValue(0);
    EXPECT_TRUE(value.Inited());
    EXPECT_TRUE(heard.empty()) << "nothing changed";
    value.SetValue(3);
    value.SubscribeOnChange([&](int now) { heard.push_back(now + 100); });
    EXPECT_EQ(heard, (std::vector{3, 103}));
    value.Dispose();
    value.SubscribeOnChange([&](int now) { heard.push_back(now); });
    EXPECT_EQ(heard.size(), 2u);

    int asked = 0;
    LateInit<int> late([&] { return ++asked; });
    EXPECT_EQ(late.Value() + late.Value(), 2);
    EXPECT_EQ(late.Reinit(), 2);
}
