/*
 * Checks stored preferences and the game settings, device ratings and player ids that rest on
 * them. Tests write either through PrefsManager's components or straight into the raw store, and
 * PrefsManager::Reload() stands in for a restart, making the components read the store afresh.
 * GameSettings gets its services from a locator whose world pointer and game data the tests change
 * under it, so one settings object can be seen in the menu, in a world and as a client. A second
 * object built on the same locator shows what was really stored and not merely held in memory.
 */
#include <cmath>
#include <thread>

#include "engine/platform/Preferences.h"
#include "frame/CPUAnalyzer.h"
#include "frame/WorkingFolder.h"
#include "frame/records/GameData.h"
#include "frame/settings/DeviceAnalyzer.h"
#include "frame/settings/GameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "frame/spare/LongPrefStore.h"
#include "network/PlayerCodes.h"
#include "network/webapi/UserData.h"
#include "shared/types/PlayerData.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;
using namespace std::chrono_literals;
namespace Store = Engine::Preferences;

namespace {
// Settings in the menu, or in a world once there is one.
struct SettingsLocator : TestLocator {
    Vantor::Cubora::GameData data;
    // Null stands for the menu.
    IWorld* world = nullptr;
    ServicePtr<Vantor::Cubora::GameData> GameData() const override {
        // Hands out the locator's own data in spite of the const, so what a test changes in
        // locator.data is what the settings see, and the other way round.
        return const_cast<Vantor::Cubora::GameData*>(&data);
    }
    ServicePtr<IWorld> World() const override { return world; }
};

struct SettingsTest : GameTest {
    SettingsLocator locator;
    // Only a pointer that isn't null is needed to be in a world. It points at the locator and not
    // at a real world, so nothing may be called through it.
    void EnterWorld() { locator.world = reinterpret_cast<IWorld*>(&locator); }
};
using PrefsTest = GameTest;
}  // namespace

// A value set on a worker can be read at once, but the store and the listeners get it on the main
// thread, which has its turn in Settle().
TEST_F(PrefsTest, AValueFromAWorkerIsThereAtOnceAndStoredOnTheMainThread) {
    auto& coins = PrefsManager::I().CoinsCount;
    std::vector<int> heard;
    coins.ValueChanged.Add([&](int value) {
        EXPECT_TRUE(Engine::OnMainThread());
        heard.push_back(value);
    });
    std::thread([&] {
        coins.Set(3);
        coins.Set(5);
    }).join();
    EXPECT_EQ(coins.Get(), 5);
    // The key is still missing because the main thread hasn't yet run what the worker left for it.
    EXPECT_FALSE(coins.HasKey());
    Engine::Settle();
    EXPECT_TRUE(coins.HasKey());
    // Both calls of Set are told, but only after the second one, and each notice carries the value
    // of that moment: 5 and 5, not 3 and 5.
    EXPECT_EQ(heard, (std::vector{5, 5}));
    EXPECT_EQ(Store::GetInt("CoinsCount"), 5);
    coins.Delete();
    EXPECT_EQ(coins.Get(), 0);
    EXPECT_FALSE(coins.HasKey());
}

TEST_F(PrefsTest, OddStoredValuesGiveTheDefault) {
    // The flag lies in the store as a number, and 2 is neither of the two that a flag can have.
    Store::SetInt("LeftHand", 2);
    // Among these are a month 13, a 30 February, an hour 0 on the twelve-hour clock, a sign left
    // over after a good date and a year too big for a date. A reader that skips one of these
    // checks would give some other date instead of 0.
    for (const char* text : {"", "x", "13/1/2020 1:00:00 AM", "2/30/2020 1:00:00 AM", "1/1/2020 0:00:00 AM",
                             "1/1/2020 1:00:00 AM!", "99999999999/1/1 1:1:1 PM"}) {
        Store::SetText("GameAnalyticsDistinctMobKilledSentDate", text);
        PrefsManager::Reload();
        EXPECT_EQ(PrefsManager::I().GameAnalyticsDistinctMobKilledSentDate.Get(), 0) << text;
    }
    EXPECT_FALSE(PrefsManager::I().LeftHand.Get());
}

TEST_F(PrefsTest, DatesSurviveARestartToTheSecond) {
    // Dates count steps of 100 nanoseconds from the start of year 1, so a second has ten million
    // of them.
    constexpr int64_t Second = 10'000'000, Noon = 637'450'992'000'000'000;  // 1 January 2021, 12:00
    // The text has a twelve-hour clock, where both noon and midnight are written as 12. Noon plus
    // 12 hours is 12:00:00 AM of the next day, and noon less a second is 11:59:59 AM. Zero is also
    // what a missing date gives.
    for (int64_t date : {Noon, Noon + 12 * 3600 * Second, Noon - 1 * Second, int64_t{0}}) {
        PrefsManager::I().GameAnalyticsDistinctMobKilledSentDate.Set(date);
        PrefsManager::Reload();
        EXPECT_EQ(PrefsManager::I().GameAnalyticsDistinctMobKilledSentDate.Get(), date);
    }
    PrefsManager::I().GameAnalyticsDistinctMobKilledSentDate.Set(Noon);
    EXPECT_EQ(Store::GetText("GameAnalyticsDistinctMobKilledSentDate"), "1/1/2021 12:00:00 PM");
}

TEST_F(PrefsTest, UnsignedAndLongNumbersLieInSignedOnes) {
    UintPrefComponent crc("crc", 0);
    EXPECT_EQ(crc.Get(), 0u);
    crc.Set(4294967295);
    // The store holds the number less 2147483648, so that the whole unsigned range fits a signed
    // one: 4294967295 lies there as 2147483647, and 0 as INT32_MIN.
    EXPECT_EQ(Store::GetInt("crc"), 2147483647);
    // One more than the greatest number wraps round to 0.
    crc.Increment();
    EXPECT_EQ(Store::GetInt("crc"), INT32_MIN);
    // A stored 0 counts as a value, so the default 5 isn't used.
    EXPECT_EQ(UintPrefComponent("crc", 5).Get(), 0u);

    LongPrefComponent big("big", -1);
    EXPECT_EQ(big.Get(), -1);
    big.Set(0x2'FFFF'FFFE);
    // The lower 32 bits lie under L and the upper ones under R. 0xFFFFFFFE is -2 as a signed
    // number, and that sign must not spill into the upper half when the two are joined again.
    EXPECT_EQ(std::pair(Store::GetInt("bigL"), Store::GetInt("bigR")), std::pair(-2, 2));
    EXPECT_EQ(LongPrefComponent("big", 0).Get(), 0x2'FFFF'FFFE);
    big.Delete();
    EXPECT_FALSE(LongPrefComponent("big", 0).HasKey());
}

TEST_F(PrefsTest, SecretsLeaveThePlainStore) {
    PrefsManager::I().PrivateKey.Set("open sesame");
    PrefsManager::I().NickName.Set("anna");
    Engine::Step(0);
    std::string plain = TextOf(Engine::Folders::Persistent() + "/preferences.json");
    // Finding the nickname proves that the file has been written. Without it the missing key below
    // would show nothing.
    EXPECT_NE(plain.find("anna"), std::string::npos);
    EXPECT_EQ(plain.find("sesame"), std::string::npos);
    PrefsManager::Reload();
    EXPECT_EQ(PrefsManager::I().PrivateKey.Get(), "open sesame");
}

// Sessions send it as a number.
TEST_F(PrefsTest, ADeviceIdThatNoNumberExpressesIsReplacedOnce) {
    const UserData& user = UserData::Instance();
    for (const std::string old : {"", "ab12ca", "Ab12cd", "ab12", "zzzzzzzzzzzz9"}) {
        PrefsManager::I().PlayerOfflineId.Set(old);
        // Asking for the id is what replaces an unfit one. The new id must be in the file when the
        // call returns, so the test reads the file without letting a frame pass.
        const std::string id = user.DeviceId();
        EXPECT_NE(TextOf(Engine::Folders::Persistent() + "/preferences.json").find(id), std::string::npos)
            << "worlds are saved under it before the frame ends";
        int64_t number = 0;
        // A fit id comes back unchanged after being turned into a number and back.
        EXPECT_TRUE(Helper::CodePlayerId(id, number) && Helper::DecodePlayerId(number) == id) << id;
        EXPECT_TRUE(id != old && user.DeviceId() == id && user.PlayerId() == id);
        // What belonged to the old id now goes to the new one. Without an old id there is no owner
        // to rename.
        EXPECT_EQ(user.RenamedOwner(old), old.empty() ? "" : id);
        // The present id counts as a former one too, so a caller needs just this one question to
        // know the player's own.
        EXPECT_TRUE(user.IsFormerId(old) && user.IsFormerId(id) && !user.IsFormerId("another"));
    }
}

TEST_F(PrefsTest, AWorldKnowsThePlayerWhoseAccountWasReplaced) {
    UserData& user = UserData::Instance();
    for (const char* account : {"oldhand", "newhand"}) user.SetPlayerPublicKey(account);
    GameData world;
    bool isNew = true;
    // Another player's record comes first, so that taking simply the first one in the world would
    // fail.
    world.GetPlayerData("friend", isNew);
    world.GetPlayerData("oldhand", isNew)->HealthLevel = 7;
    // The account is now "newhand", which has no record here. The one of the replaced account is
    // found by way of the former ids, and no new record is made.
    EXPECT_EQ(world.GetOwnPlayerData(isNew)->HealthLevel, 7);
    EXPECT_FALSE(isNew);
}

TEST_F(SettingsTest, StoredNonsenseIsBroughtIntoRange) {
    for (const char* key :
         {"CamType", "Difficulty", "RenderDistance", "PerformanceAfterTests", "MaxBlueprintSizeY:High"}) {
        Store::SetInt(key, -1000000);
    }
    // Comparisons with NaN are false, so a range check made of comparisons alone would let it
    // through. Silence is expected instead.
    Store::SetFloat("Volume", NAN);
    Store::SetFloat("FieldOfView", 1e30f);
    Store::SetText("Gender", "nobody");
    // The values went straight into the store, so the components must read them again before the
    // settings are built on them.
    PrefsManager::Reload();
    GameSettings settings(&locator);
    EXPECT_EQ(settings.CamType(), 0);
    EXPECT_EQ(settings.Difficulty(), LevelDifficulty::Peaceful);
    EXPECT_EQ(settings.Performance(), DevicePerformance::ExtraLow);
    EXPECT_EQ(settings.RenderDistance(), 9);
    EXPECT_EQ(settings.MaxBlueprintSizeY(), 16);
    EXPECT_EQ(settings.SoundVolume(), 0);
    EXPECT_EQ(settings.FieldOfView(), 100);
}

TEST_F(SettingsTest, TheRenderDistanceFollowsTheClass) {
    GameSettings settings(&locator);
    std::vector<std::pair<int, int>> heard;
    settings.OnRenderDistanceChange.Add([&](int old, int value) { heard.emplace_back(old, value); });
    EXPECT_EQ(settings.RenderDistance(), 11);
    // 12 doesn't take: nobody hears of it, and the next notice still gives 11 as the old size.
    settings.SetRenderDistance(12);
    settings.SetRenderDistance(13);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{11, 13}}));
    // The lower class allows no more than 11, but the chosen 13 stays in the store and is back
    // with the High class below.
    settings.SetPerformance(DevicePerformance::Low);
    EXPECT_EQ(settings.RenderDistance(), 11) << "the stored size, within the new range";
    EXPECT_EQ(settings.MinRenderDistance(), 9);
    settings.SetPerformance(DevicePerformance::High);
    EXPECT_EQ(settings.RenderDistance(), 13);
    EXPECT_EQ(settings.MaxWorldSize(), 25);
    EXPECT_EQ(settings.MaxBlueprintSizeXZ(), 32);
    settings.SetMaxBlueprintSizeXZ(20);
    EXPECT_EQ(settings.MaxBlueprintSizeXZ(), 20);
}

TEST_F(SettingsTest, EternalDayBelongsToTheWorldWhileThereIsOne) {
    GameSettings settings(&locator);
    std::string heard;
    settings.OnAlwaysDayChange.Add([&](bool value) { heard += value ? "D" : "d"; });
    settings.OnAlwaysNightChange.Add([&](bool value) { heard += value ? "N" : "n"; });
    settings.SetAlwaysNight(true);
    settings.SetAlwaysDay(true);
    // Day and night exclude each other: switching on the day first switches off the night, which
    // is told before it.
    EXPECT_EQ(heard, "NnD");
    EXPECT_TRUE(Store::GetInt("AlwaysDay"));

    GameSettings fresh(&locator);
    // Makes the value of the menu false already. Were the later call compared with that one and
    // not with the world's, it would seem to change nothing and the world would keep its eternal
    // day.
    fresh.SetAlwaysDay(false);
    EnterWorld();
    locator.data.WorldData.AlwaysDay = true;
    fresh.SetAlwaysDay(false);
    EXPECT_FALSE(locator.data.WorldData.AlwaysDay) << "a world stored with eternal day can be switched off";
}

TEST_F(SettingsTest, AClientFollowsTheHostsDifficulty) {
    GameSettings settings(&locator);
    settings.SetDifficulty(LevelDifficulty::Normal);
    locator.data.IsPeer2PeerClient = true;
    // As a client the player takes over the difficulty without storing it, so the own choice,
    // Normal, is there again once the session is over.
    settings.SetDifficulty(LevelDifficulty::Hard);
    EXPECT_EQ(settings.Difficulty(), LevelDifficulty::Hard);
    locator.data.IsPeer2PeerClient = false;
    EXPECT_EQ(settings.Difficulty(), LevelDifficulty::Normal);
}

TEST_F(SettingsTest, AResetKeepsALockedChat) {
    for (const char* password : {"", "secret"}) {
        GameSettings settings(&locator);
        PrefsManager::I().ChatPassword.Set(password);
        settings.SetChatStatus(false);
        settings.SetSoundVolume(7);
        EXPECT_EQ(settings.SoundVolume(), 1);
        // Differs from the default 1, so that the reset has something to undo.
        settings.SetSoundVolume(0.25f);
        settings.SetSavedSkinId(SkinId(4, 0));
        Store::SetInt("PlayerMob", 1);
        // Brings back the defaults and removes the mob, but keeps the skin. The chat is switched
        // on again only when no password locks it.
        settings.Reset();
        EXPECT_FALSE(Store::Has("PlayerMob"));
        // Built anew, so that it shows what the reset has stored.
        GameSettings fresh(&locator);
        EXPECT_EQ(fresh.ChatStatus(), *password == 0);
        EXPECT_EQ(fresh.SoundVolume(), 1);
        EXPECT_EQ(fresh.GetSavedSkinId(0), 4);
    }
}

using DeviceAnalyzerTest = GameTest;

TEST_F(DeviceAnalyzerTest, RatesByTheHardwaresFigures) {
    using enum DevicePerformance;
    struct Case {
        int graphics, memory, cores;
        // In the order graphics, memory, cores.
        std::array<DevicePerformance, 3> ratings;
    };
    // The figures lie on both sides of each limit: graphics change class after 256 and 512, memory
    // at 1000 and 1500 and after 2048, cores at 3 and 4. Only memory can give ExtraLow.
    for (auto [graphics, memory, cores, ratings] :
         {Case{0, 999, 1, {Low, ExtraLow, Low}}, Case{256, 1000, 2, {Low, Low, Low}},
          Case{257, 1499, 3, {Medium, Low, Medium}}, Case{512, 1500, 4, {Medium, Medium, High}},
          Case{513, 2048, 4, {High, Medium, High}}, Case{513, 2049, 8, {High, High, High}}}) {
        DeviceAnalyzer device({"", graphics, memory, cores});
        EXPECT_EQ((std::array{device.GetGraphicsPerformance(), device.GetMemoryPerformance(),
                              device.GetCPUPerformanceBasedOnCoresCount()}),
                  ratings)
            << memory;
    }
}

TEST_F(DeviceAnalyzerTest, MeasuresUntilThePlayerHasChosen) {
    // The hardware is rated only while this key is missing.
    Store::Delete("PerformanceAfterTests");
    EXPECT_TRUE(DeviceAnalyzer({"Phone", 1024, 999, 8}).IsExtraLow()) << "the lowest rating counts";
    // These figures alone would give ExtraLow, so the rating comes from the model's name.
    EXPECT_EQ(DeviceAnalyzer({"SM-G965F", 0, 999, 1}).TotalPerformance(), DevicePerformance::High);

    Store::SetInt("PerformanceAfterTests", 0);
    // Now that a rating is stored, the figures given here no longer count, not even for the memory
    // size, which is told as 6144 instead of 999.
    DeviceAnalyzer later({"Phone", 0, 999, 1});
    EXPECT_EQ(later.TotalPerformance(), DevicePerformance::High);
    EXPECT_EQ(later.SystemMemorySize(), 6144);
}

TEST(CPUAnalyzer, SortsAndRates) {
    std::vector<int32_t> array{3, 1, 2, 1};
    CPUAnalyzer::SortArray(array);
    EXPECT_EQ(array, (std::vector<int32_t>{1, 1, 2, 3}));
    // The times differ from run to run, so only their order can be checked.
    auto sorting = CPUAnalyzer::CPUSortingTest(2, 100);
    EXPECT_LE(sorting.Min, sorting.Avg);
    EXPECT_LE(sorting.Avg, sorting.Max);
    // Results made by hand keep the rating apart from the speed of the machine. The same figures,
    // 100 ms and false, are Low in the math test but ExtraLow in the sorting test.
    EXPECT_EQ(CPUAnalyzer::GetCPUPerformanceBasedOnMathTest({1, 300ms, true}), DevicePerformance::Medium);
    EXPECT_EQ(CPUAnalyzer::GetCPUPerformanceBasedOnMathTest({1, 100ms, false}), DevicePerformance::Low);
    EXPECT_EQ(CPUAnalyzer::GetCPUPerformanceBasedOnSortingTest({1, 100ms, false}), DevicePerformance::ExtraLow);
}
