/*
 * Checks the small records of the program: the byte and JSON form of the generator settings, the
 * players kept in the game data, a container that makes its value on first use, the version text
 * and the command line. The tests share no state.
 */
#include <gtest/gtest.h>

#include "frame/records/BuildSettings.h"
#include "frame/records/DeferredContainer.h"
#include "frame/records/GameData.h"
#include "frame/spare/CommandLineArguments.h"
#include "shared/types/PlayerData.h"
#include "support/EngineTest.h"

using namespace Vantor::Cubora;

TEST(GeneratorData, KeepsItsNineBytesAndItsJson) {
    GeneratorData data{1, true, true, true, false, true};
    // The leading 7 shows that writing appends. The version takes four bytes, highest first, and
    // the five flags one each, which makes 9; reading from offset 2 finds only 8 left and throws.
    std::vector<uint8_t> stream{7};
    EXPECT_EQ(GeneratorData::Serialize(data, stream), 9);
    EXPECT_EQ(stream, (std::vector<uint8_t>{7, 0, 0, 0, 1, 1, 1, 1, 0, 1}));
    GeneratorData read;
    EXPECT_EQ(GeneratorData::Deserialize(stream, 1, read), 9);
    EXPECT_EQ(read, data);
    EXPECT_THROW(GeneratorData::Deserialize(stream, 2, read), std::out_of_range);
    EXPECT_EQ(
        data.PackJson(),
        R"({"Version":1,"UseDecorations":true,"UseDungeons":true,"UseWaterLakes":true,"UseLavaLakes":false,"UseVillages":true})");
}

TEST(GameData, MakesAPlayersRecordOnce) {
    GameData data;
    bool isNew = false;
    auto record = data.GetPlayerData("anna", isNew);
    EXPECT_TRUE(isNew);
    EXPECT_EQ(record->SaturationLevel, 5);
    EXPECT_EQ(data.GetPlayerData("anna", isNew), record);
    EXPECT_FALSE(isNew);
    EXPECT_EQ(data.GetPlayers().size(), 1u);
}

TEST(GameData, OfTwoRecordsWithOneIdTheLaterIsReplaced) {
    GameData data;
    auto make = [](const char* id) {
        auto record = std::make_shared<PlayerData>(5);
        record->PlayerId = id;
        return record;
    };
    auto first = make("a"), second = make("b"), third = make("b");
    data.SetPlayerData(first);
    data.SetPlayerData(second);
    // Gives the first record the id "b" as well, so that two records now share it.
    data.UpdateWorldOwner("b");
    data.SetPlayerData(third);
    EXPECT_EQ(data.GetPlayers(), (std::vector{first, third}));
    bool isNew = false;
    // Looking up a shared id finds the earlier record, while replacing and renaming by id go to
    // the later one. This way the owner's record is left alone.
    EXPECT_EQ(data.GetPlayerData("b", isNew), first);
    data.UpdatePlayerId("b", "c");
    EXPECT_EQ(third->PlayerId, "c");
}

TEST(DeferredContainer, AsksItsFactoryOnce) {
    int calls = 0;
    // The factory adds its argument to the count, so 3 means one call. A null result counts as
    // made and must not lead to a second one.
    DeferredContainer<int*, int> nothing([&](int step) -> int* { return calls += step, nullptr; }, 3);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(nothing.Value(), nullptr);
    nothing.Value();
    EXPECT_EQ(calls, 3);
    EXPECT_EQ(DeferredContainer<int>(nullptr).Value(), 0);
}

using BuildSettingsTest = EngineTest;

TEST_F(BuildSettingsTest, TellTheVersionOfTheAsset) {
    EXPECT_EQ(BuildSettings::Instance().FormattedVersion(), "[5.0.5(1)]; [5.0.5]; [Google]; [RELEASE]");
}

TEST(CommandLineArguments, NeedPortAddressAndId) {
    using Arguments = std::vector<std::string>;
    auto read = [](const Arguments& line) { return CommandLineArgumentsExtractor::ExtractArguments(line); };
    // Option names ignore case. The ports are split at underscores and trimmed: "x", "0" and "1 2"
    // are passed over, 7777 and 7778 remain. The address is put into its short form and the id
    // into lower case.
    auto all =
        read({"game", "-SERVER_PORT", "7777_ x_0 _ 7778_1 2", "-server_ip", "::0001", "-uuid", "AB", "-io", "Console"});
    EXPECT_TRUE(all.IsArgumentsExists);
    EXPECT_EQ(all.EngineServerPorts, (std::vector{7777, 7778}));
    EXPECT_EQ(all.EngineServerHost, "::1");
    EXPECT_EQ(all.UUID, "ab");
    EXPECT_TRUE(all.IsConsoleIO);
    // In turn: nothing at all, an option without its value, a port of 0, an address with three
    // parts, and an id left out at the end.
    for (const Arguments& broken : {Arguments{}, Arguments{"-server_port"}, Arguments{"-server_port", "0"},
                                    Arguments{"-server_port", "1", "-server_ip", "1.2.3", "-uuid", "x"},
                                    Arguments{"-server_port", "1", "-server_ip", "1.2.3.4", "-uuid"}}) {
        EXPECT_FALSE(read(broken).IsArgumentsExists);
    }
}
