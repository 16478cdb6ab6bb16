#include "common/helpers/Helper.h"

#include <gtest/gtest.h>

#include "frame/settings/NumberSettings.h"

namespace Vantor::Cubora {

TEST(Helper, PlayerCodesReadBack) {
    for (int64_t id : {0L, 1L, 36L, 46655L, 1L << 40, INT64_MAX}) {
        int64_t back = -1;
        EXPECT_TRUE(Helper::CodePlayerId(Helper::DecodePlayerId(id), back));
        EXPECT_EQ(back, id);
    }
    EXPECT_EQ(Helper::DecodePlayerId(46655), "999aaa");
    int64_t id = 7;
    EXPECT_FALSE(Helper::CodePlayerId("aBc", id));
    EXPECT_EQ(id, 0);
    EXPECT_FALSE(Helper::CodePlayerId(std::string(14, '9'), id)) << "too long for an id, not another player's";
}

TEST(Helper, NumbersAreShownShortly) {
    struct Case {
        int64_t number;
        const char* text;
    };
    for (Case c : {Case{1500, "1.5k"}, Case{12345, "12.3k"}, Case{999, "999"}, Case{123456789, "123M"},
                   Case{999999, "999k"}, Case{-5, "0"}, Case{1000, "1k"}}) {
        EXPECT_EQ(Helper::ToHumanReadable(c.number), c.text);
    }
    EXPECT_EQ(Helper::ToHumanReadable(1536, NumberSettings::SizeInBytes), "1.5KB");
    EXPECT_EQ(Helper::SplitCamelCase("XMLReaderDamageType"), "XML Reader Damage Type");
    EXPECT_EQ(Helper::GetAspectRatio(2340, 1080), Engine::Vector2(13, 6));
}

TEST(Helper, SlopesStandForPlainBlocks) {
    uint8_t decor = 9;
    EXPECT_EQ(Helper::ConvertSlopeIdToDefaultId(ItemId::SlopeSpecial, decor), ItemId::Red_Sandstone);
    EXPECT_EQ(decor, 1);
    decor = 40;
    EXPECT_EQ(Helper::ConvertSlopeIdToDefaultId(ItemId::SlopeSpecial, decor), ItemId::SlopeSpecial);
    EXPECT_EQ(decor, 40);
}

TEST(Helper, NobodyBuildsIntoAPlayer) {
    Engine::Vector3 player(10.5f, 64, 3.2f);
    EXPECT_TRUE(Helper::IsBuildingOnPlayer(player, {10, 65, 4}));
    EXPECT_FALSE(Helper::IsBuildingOnPlayer(player, {10, 67, 4}));
    EXPECT_FALSE(Helper::IsBuildingOnPlayer(player, {12, 65, 4}));
    EXPECT_EQ(Helper::GetBox({0, 0, 0}, {9, 3, 9}).front(), Vector3i(-4, -2, -4));
}

}  // namespace Vantor::Cubora
