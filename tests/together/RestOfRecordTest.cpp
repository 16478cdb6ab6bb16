#include "network/p2p/RestOfRecord.h"

#include "network/transport/PlayerState.h"
#include "shared/types/PlayerData.h"
#include "shared/util/Errors.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

struct RestOfRecordTest : PlayTest {
    static Orbweave::PlayerData Full() {
        Orbweave::PlayerData record(5);
        record.PlayerId = "abcdefg";
        record.FoodLevel = 7;
        record.CompletedQuests = {0, 1};
        return record;
    }
    static std::vector<ItemData> Swords(size_t count) {
        return std::vector<ItemData>(count, {.ItemId = ItemId::Iron_Sword, .StackCount = 1});
    }
};

TEST_F(RestOfRecordTest, IsTakenOverWholeOrNotAtAll) {
    const auto whole = RestOfRecord::Write(Full(), Swords(42));
    Orbweave::PlayerData guest(5);
    guest.PlayerId = "annabel";
    guest.FoodLevel = 3;
    const auto read = [&](std::vector<uint8_t> bytes) { return RestOfRecord::Read(bytes, guest).size(); };

    auto cut = whole, longer = whole, newer = whole;
    cut.pop_back();
    longer.push_back(0);
    newer[0]++;
    EXPECT_ANY_THROW(read(cut));
    EXPECT_ANY_THROW(read(longer));
    EXPECT_EQ(read(newer), 0u);
    auto unknown = Swords(41);
    unknown.back().ItemId = ItemId(9999);
    EXPECT_ANY_THROW(read(RestOfRecord::Write(Full(), unknown)));
    EXPECT_TRUE(guest.CompletedQuests.empty());

    EXPECT_EQ(read(whole), 42u);
    EXPECT_EQ(guest.CompletedQuests.size(), 2u);
    EXPECT_EQ(guest.PlayerId, "annabel");
    EXPECT_EQ(guest.FoodLevel, 3);
}

TEST_F(RestOfRecordTest, IsNeverLongerThanOthersRead) {
    const struct { size_t Stacks, Tables, LeastRead; } cases[] = {{5000, 0, 1000}, {0, 5000, 0}, {100, 5000, 100}};
    for (const auto& [stacks, tables, leastRead] : cases) {
        Orbweave::PlayerData record = Full(), guest(5);
        record.EnchantmentTables.resize(tables);
        const auto bytes = RestOfRecord::Write(record, Swords(stacks));
        EXPECT_LE(bytes.size(), LastNetworkData::MostBytes) << stacks;
        EXPECT_GE(RestOfRecord::Read(bytes, guest).size(), leastRead) << stacks;
        EXPECT_EQ(guest.CompletedQuests.size(), 2u);
    }
}

}  // namespace Vantor::Cubora
