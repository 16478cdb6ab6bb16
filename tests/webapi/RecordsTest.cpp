/*
 * Pins down how web records are read and written as JSON, how times and bytes look as text, and
 * what a cache record tells about itself. The tests need no server and no game: each hands over
 * text or values and compares the result, mostly in both directions. Bad input must end in an
 * exception from the JSON reader and in an empty result from the text converters.
 */
#include <gtest/gtest.h>

#include "network/webapi/RestApiClient.h"
#include "network/webapi/records/CacheInfo.h"
#include "network/webapi/records/RecordJson.h"
#include "network/webapi/records/WireText.h"
#include "shared/util/Ticks.h"

namespace Vantor::Cubora {

TEST(WebRecords, NamesMatchInEitherCaseAndTheRestIsSkipped) {
    // "COINS" and "coins" find their fields in spite of the case, the unknown "x" is dropped, and
    // both the null Role and the absent UserName come out as empty text.
    const auto account = RecordJson::Read<RegisterViewModel>(
        R"({"token": "t", "COINS": {"coins": 7}, "Role": null, "Login": "l", "x": 1})");
    EXPECT_EQ(RecordJson::Write(account),
              R"({"Token":"t","UserName":"","Coins":{"Coins":7},"Role":"","Login":"l","Password":""})");
    // A known code is written by its name, an unknown one such as 99 as its number.
    EXPECT_EQ(
        RecordJson::Read<ErrorViewModel>(R"({"Errors": [{"ErrorCode": 2, "ExtraMessage": null}, {"ErrorCode": 99}]})")
            .ToString(),
        "[type: 'NotEnoughCoins', ExtraMessage: ''][type: '99', ExtraMessage: '']");
}

TEST(WebRecords, AWrongShapeIsRefused) {
    // Besides wrong kinds of value there are numbers out of range: 256 is one more than a byte
    // holds, and the long Id is the largest unsigned 64-bit number. The 100000 brackets must be
    // refused as too deep, not exhaust the stack.
    for (const std::string& json : std::vector<std::string>{
             "[]", "{", R"({"Items": {}})", R"({"Items": [1]})", R"({"Items": [{"DecorId": 256}]})",
             R"({"Items": [{"Price": 1.5}]})", R"({"Items": [{"Id": 18446744073709551615}]})",
             R"({"Items": [{"TopSeller": "yes"}]})", std::string(100000, '[')}) {
        EXPECT_THROW(RecordJson::Read<ItemsShopViewModel>(json), RecordJson::Unreadable) << json.substr(0, 50);
    }
}

TEST(WebRecords, TimesAndBytesTravelAsText) {
    // 93780 seconds are 86400 + 2 * 3600 + 3 * 60: one day, two hours, three minutes. A fraction
    // is written with seven digits.
    for (auto [seconds, text] : {std::pair{93780.0, "1.02:03:00"}, {0, "00:00:00"}, {-1.5, "-00:00:01.5000000"}}) {
        EXPECT_EQ(WireText::FromSeconds(seconds), text);
        EXPECT_EQ(WireText::ToSeconds(text), seconds);
    }
    const int64_t noon = UnixEpochTicks + (86400 + 43200) * TicksPerSecond;
    EXPECT_EQ(WireText::FromTicks(noon), "1970-01-02T12:00:00Z");
    // A time without a zone counts as UTC, and 14:30 at +02:30 is the same noon.
    for (const char* text : {"1970-01-02T12:00:00", "1970-01-02T14:30:00.0+02:30", "1970-01-02T12:00:00Z"}) {
        EXPECT_EQ(WireText::ToTicks(text), noon) << text;
    }
    EXPECT_EQ(WireText::ToTicks("0001-01-01T00:00:00"), 0);
    EXPECT_FALSE(WireText::ToTicks("2021-02-30") || WireText::ToSeconds("25:00:00") || WireText::ToBytes("a=b="));
    for (auto [plain, text] :
         {std::pair<std::string, std::string>{"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}}) {
        const std::vector<uint8_t> bytes(plain.begin(), plain.end());
        EXPECT_EQ(WireText::FromBytes(bytes), text);
        EXPECT_EQ(WireText::ToBytes(text), bytes);
    }
}

TEST(WebRecords, ACacheInfoKeepsItsPasswordToItself) {
    CacheInfo info;
    EXPECT_EQ(info.ToString(), "_isEmpty:True");
    info.SetDigest("ab");
    info.SetPassword("hush");
    EXPECT_EQ(info.ToString(),
              "_digest:ab _url:-null- _cacheFilePath:-null- _disabledTabs:-null- _enabledTabs:-null- _upToDate:False");
    // Empty is shared, so a change made through it must not stick.
    CacheInfo::Empty()->SetDigest("ab");
    EXPECT_TRUE(CacheInfo::Empty()->IsEmpty() && CacheInfo::Empty()->Digest().empty());
}

}  // namespace Vantor::Cubora
