/*
 * Checks that entities survive being stored and loaded. One test writes single records to bytes
 * and reads them back, then damages some in a row to see that the reader goes on to the next. The
 * others go through the running world, once by walking away from a herd until it is unloaded and
 * coming back, once by restarting the game.
 */
#include <set>

#include "animals/AnimalTest.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/EnumNames.h"
#include "world/persistence/EntitySerializerExtensions.h"

namespace Vantor::Cubora {
namespace {

using EntityRecords = AnimalTest;
namespace Entries = EntitySerializerExtensions;

TEST_F(EntityRecords, HaveTheirLayoutsAndABadOneCostsOnlyItself) {
    // The part that every record has, whatever its kind; the numbers in the cases below are the
    // bytes that come on top.
    constexpr int CommonBytes = 6 + 54;
    auto stored = [](const EntityData& record) {
        ByteWriter writer;
        Entries::Serialize(record, writer, Locator());
        return writer.Take();
    };
    auto restored = [](const std::vector<uint8_t>& bytes) {
        std::vector<EntityData> records;
        // Reads record after record until the bytes run out or the reader gives up; the loop needs
        // no body.
        for (ByteReader reader(bytes); !reader.AtEnd() && Entries::Deserialize(reader, records, Locator());) {
        }
        return records;
    };
    // Each kind writes its own selection of fields. A camel takes 60 bytes in all and a spider
    // with its one number 64, and a kind that is not known keeps its data too.
    const std::pair<EntityData, int> cases[] = {
        {{.Id = EntityId::Camel}, 0},
        {{.Id = EntityId::Spider, .AdditionalData = {1}}, 4},
        {{.Id = EntityId::Horse, .AdditionalData = {1, 2, 3, 4}, .StrData = "me", .HealF = 3, .AgeLove = -5}, 28},
        {{.Id = EntityId::ZombieTrader, .AdditionalData = {1, 2, 3, 4, 5}, .HealF = 3}, 28},
        {{.Id = EntityId::Butcher, .AdditionalData = {2, 200}, .BlockedBargains = {7}, .FinishedBargains = {{1, 2}}},
         13},
        {{.Id = EntityId::Boat, .StrData = "a", .StrData2 = "b"}, 10},
        {{.Id = EntityId::CartChest}, 5},
        {{.Id = EntityId::Fireball, .vectorsData = {{1, 2, 3}}, .OwnerGuid = Guid::NewGuid()}, 28},
        {{.Id = EntityId(999), .AdditionalData = {7}, .StrData = "me", .HealF = 3, .AgeLove = -5}, 20},
        {{.Id = EntityId::Rocket, .AdditionalData = {9}, .vectorsData = {{0, 1, 0}}}, 16},
    };
    // Only these fields are compared; position and the rest of the common part are not.
    auto contents = [](const EntityData& r) {
        return std::tuple(r.Id, r.AdditionalData, r.StrData, r.StrData2, r.HealF, r.AgeLove, r.BlockedBargains,
                          r.FinishedBargains, r.vectorsData, r.OwnerGuid);
    };
    for (const auto& [record, kindBytes] : cases) {
        SCOPED_TRACE(ToString(record.Id));
        EXPECT_EQ(stored(record).size(), CommonBytes + kindBytes);
        EXPECT_TRUE(contents(restored(stored(record)).at(0)) == contents(record));
    }
    // No error may be left from the sound records, since the count at the end is meant for the bad
    // ones.
    ASSERT_TRUE(errors.empty());

    // One without its numbers, one of a negative kind, one whose list outruns it, and a sound one.
    std::vector<uint8_t> negative = stored({.Id = EntityId::Cow}), overlong = stored({.Id = EntityId::ZombieTrader});
    // Sets the sign bit of the kind.
    negative[4] = 0xFF;
    // Makes the list's count far larger than the bytes that follow it.
    overlong[CommonBytes + 4] = 0x7F;
    ByteWriter all;
    all.Bytes(stored({.Id = EntityId::Sheep})).Bytes(negative).Bytes(overlong).Bytes(stored({.Id = EntityId::Lion}));
    const auto records = restored(all.Written());
    // Only the lion at the end comes through, which shows that the reader finds the next record's
    // start after each bad one.
    ASSERT_EQ(records.size(), 1);
    EXPECT_EQ(records[0].Id, EntityId::Lion);
    ExpectErrors(5);
}

TEST_F(EntityRecords, KeepAHerdWholeWhileThePlayerComesAndGoes) {
    constexpr int Herd = 36;
    // A multiset, so that a cow that comes back twice is noticed as well as one that is lost.
    auto guids = [] {
        std::multiset<std::string> all;
        for (const LivingCreature* cow : All(EntityId::Cow)) all.insert(cow->Guid().ToString());
        return all;
    };
    auto travel = [](int x) {
        StandAt(At(x));
        Until([] { return MissingChunks() == 0; });
    };
    // About the corner of four chunks.
    const Vector3i corner(At().x & ~15, At().y, At().z & ~15);
    // Six by six cows at offsets from -3 to 2, so the herd lies across the chunk borders.
    for (int i = 0; i < Herd; i++) Spawn({.Id = EntityId::Cow, .Pos = corner + Vector3i(i % 6 - 3, i / 6 - 3)});
    const auto herd = guids();
    for (int journey = 0; journey < 2; journey++) {
        for (int x = 16; x <= 144; x += 16) travel(x);
        // The herd must really be gone before the way back, or its return would prove nothing.
        ASSERT_TRUE(Within(400, [&] { return guids().empty(); }));
        for (int x = 128; x >= 0; x -= 16) travel(x);
        Ticks(20);
        EXPECT_EQ(guids(), herd);
    }
}

TEST_F(EntityRecords, OfTheDeadAreNotKept) {
    // The cow shows that living animals do come back after the restart.
    Spawn({.Id = EntityId::Cow, .Pos = At(4)});
    Kill(Spawn({.Id = EntityId::Pig, .Pos = At(5)}));
    PlayAgain();
    EXPECT_EQ(All(EntityId::Cow).size(), 1);
    EXPECT_TRUE(All(EntityId::Pig).empty());
}

}  // namespace
}  // namespace Vantor::Cubora
