/*
 * Pins the byte layout of the messages in their versions, 0 to 4, and the rules of the records
 * inside them. Most tests fill in a message, serialize it and compare it with hex text by way of
 * ExpectBytes, which blanks the time of writing; many also read the bytes back. Sword, Sign, Hello
 * and Room are shared samples, and SwordBytes and SignBytes are the first two as they are sent, so
 * a change to one must be made to the other. The last tests cover the equality of blocks and the
 * store of world changes.
 */
#include <gmock/gmock.h>

#include "shared/Hex.h"
#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "shared/util/Ticks.h"

using namespace Vantor::Orbweave;

namespace {

// Bytes 2 to 9 hold the time of writing.
std::string Timeless(Bytes message) {
    // Byte 0 is the version and byte 1 the type, so the time starts at 2. Shorter results, such as
    // the empty one of a version without the message, stay as they are.
    if (message.size() >= 10) std::fill_n(message.begin() + 2, 8, uint8_t{0});
    return ToHex(message);
}

// Expected texts write the time as 00x8, since just the actual message is blanked. Both sides pass
// through ToHex, so spacing doesn't matter and a failure shows readable bytes.
void ExpectBytes(const Bytes& message, std::string_view expected) {
    EXPECT_EQ(Timeless(message), ToHex(FromHex(expected)));
}

// As bytes, the first three groups are turned around and the rest keep their order: 33 22 11 00 55
// 44 77 66 88 99 and so on.
const Guid Room("00112233-4455-6677-8899-aabbccddeeff");

MinigameItem Sword() {
    MinigameItem item;
    item.ItemId = ItemId::Diamond_Sword;
    item.StackCount = item.MaxStackCount = 1;
    item.Enchants[EnchantmentType::Sharpness] = 5;
    return item;
}
// 18 bytes: the item id 01 14 and two zeros, then the stack count, the largest stack and the
// number of enchantments in four bytes each, then 0C 05 for Sharpness 5. An item without
// enchantments takes 16.
constexpr const char* SwordBytes = " 01 14 00 00 00 00 00 01 00 00 00 01 00 00 00 01 0C 05 ";

MinigameBlock Sign() {
    MinigameBlock block;
    // The numbers 1 to 7 differ, so two fields that change places show up in the bytes.
    block.BlockData = MinigameBlockData{63, 1, 2, 3, 4, 5, 6, 7};
    block.TileEntityData.emplace(FromHex("3F 00 00 00 02 'Hi'"));
    return block;
}
// The length 8 and the block data, then the length 7 and the tile entity. The tile entity starts
// with the block's id, 63 or 3F, and has its own four byte length before the text.
constexpr const char* SignBytes = " 00 00 00 08 3F 01 02 03 04 05 06 07 00 00 00 07 3F 00 00 00 02 'Hi' ";

HelloMessage Hello() {
    HelloMessage hello;
    hello.Provider = 1;
    hello.CloneId = 128;
    // 258 is 0x0102; its two different bytes reveal the byte order.
    hello.UserId = 258;
    hello.WorldId = -1;
    hello.RoomId = Room;
    hello.Gender = 2;
    hello.Skin = 3;
    hello.NickName = "abc";
    hello.MultiplayerType = MultiplayerType::EggWars;
    hello.Team = Team::Team_4;
    hello.SystemLanguage = 10;
    hello.Peer2PeerClientType = 5;
    hello.ResponseCode = 6;
    return hello;
}

}  // namespace

TEST(Messages, HelloAsItIsSent) {
    // From version 1 on, integers go highest byte first, as in 00 00 00 80 for the clone id 128,
    // and the name has its length before it.
    ExpectBytes(Hello().Serialize(4),
                "04 00 00x8 01 00 00 00 80 00 00 00 00 00 00 01 02 0A FFx8 02 03 00 00 00 03 'abc' 03"
                "33 22 11 00 55 44 77 66 88 99 AA BB CC DD EE FF 04 05 06");
    // Version 0 puts the lowest byte first, so 258 starts with 02 01. It writes sixteen zeros
    // before the name, which has no length and runs to the end of the message. The room, team,
    // language and response code are not carried.
    ExpectBytes(Hello().Serialize(0), "00 00 00x8 01 80 00 00 00 02 01 00x6 FFx8 02 03 00x16 'abc'");

    HelloMessage read = HelloMessage::Deserialize(Hello().Serialize(4));
    EXPECT_EQ(read.Version, 4);
    EXPECT_EQ(read.UserId, 258);
    EXPECT_EQ(read.NickName, "abc");
    EXPECT_EQ(read.RoomId, Room);
    EXPECT_EQ(read.ResponseCode, 6);
    read = HelloMessage::Deserialize(Hello().Serialize(0));
    EXPECT_EQ(read.UserId, 258);
    EXPECT_EQ(read.WorldId, -1);
    EXPECT_EQ(read.NickName, "abc");
    // The 6 was lost on the way, so the reader leaves the default.
    EXPECT_EQ(read.ResponseCode, 0);
}

TEST(Messages, CarryTheTimeOfWriting) {
    // Taken before anything is written, so that the time in each message must lie between this
    // moment and the one after reading.
    int64_t before = UtcNowTicks();
    for (uint8_t version : {0, 1, 4}) {
        int64_t written = HelloMessage::Deserialize(Hello().Serialize(version)).Timestamp;
        EXPECT_GE(written, before);
        EXPECT_LE(written, UtcNowTicks());
    }
    // Ticks are 100 nanoseconds counted from the year 1, and 6.38e17 of them are about 2021.7
    // years. A count from 1970 would be near 1.7e16 and fail here.
    EXPECT_GT(before, 638'000'000'000'000'000);  // the year 2022
}

TEST(Messages, SessionGroupAsItIsSent) {
    PingMessage ping;
    ping.UserId = 258;
    ExpectBytes(ping.Serialize(4), "04 05 00x8 00x6 01 02");

    RequestHelloMessage request;
    request.UserId = 1;
    request.RequestId = 2;
    ExpectBytes(request.Serialize(1), "01 04 00x8 00x7 01 00x7 02");
    // Version 0 has eight zeros between the two ids, which makes it 34 bytes long against 26 in
    // version 1.
    ExpectBytes(request.Serialize(0), "00 04 00x8 01 00x7 00x8 02 00x7");

    ChatMessage chat;
    chat.UserId = 1;
    chat.WorldId = 2;
    chat.ReceiverId = 3;
    chat.IsPrivate = true;
    chat.Message = "Hi";
    ExpectBytes(chat.Serialize(4), "04 03 00x8 00x7 01 00x7 02 00x7 03 01 00 00 00 02 'Hi'");
    // Without a length, the text is whatever remains after the 35 fixed bytes.
    ExpectBytes(chat.Serialize(0), "00 03 00x8 01 00x7 02 00x7 03 00x7 01 'Hi'");
    EXPECT_EQ(ChatMessage::Deserialize(chat.Serialize(0)).Message, "Hi");

    SubscribeMessage subscribe;
    subscribe.UserId = 1;
    subscribe.Filter = 2;
    subscribe.Dimension = 1;
    // The dimension takes one byte from version 2 on, but seven zeros follow it, so the message
    // stays as long as in version 1, where the dimension fills all eight.
    ExpectBytes(subscribe.Serialize(2), "02 09 00x8 00x7 01 00x7 02 01 00x7");
    ExpectBytes(subscribe.Serialize(1), "01 09 00x8 00x7 01 00x7 02 00x7 01");
    ExpectBytes(subscribe.Serialize(0), "00 09 00x8 01 00x7 00x8 02 00x7 01 00x7");

    Peer2PeerMessage event;
    event.UserId = 1;
    event.Peer2PeerMessageType = 2;
    event.Targets = 3;
    event.ReliabilityMode = 4;
    event.Receiver = 5;
    event.RawMessage = {9, 8};
    // The raw message is carried unchanged behind its length, while type, targets and reliability
    // take one byte each.
    ExpectBytes(event.Serialize(4), "04 18 00x8 00x7 01 02 03 04 00x7 05 00 00 00 02 09 08");
    EXPECT_EQ(Peer2PeerMessage::Deserialize(event.Serialize(4)).RawMessage, event.RawMessage);

    // Both lengths come first, 1 and 2, and then both texts without a gap.
    auto response =
        ChatResponseMessage::Deserialize(FromHex("04 08 00x8 00x7 01 00x7 02 00 00 00 01 00 00 00 02 'A' 'Hi'"));
    EXPECT_EQ(response.NickName, "A");
    EXPECT_EQ(response.Message, "Hi");
    EXPECT_EQ(SystemMessage::Deserialize(FromHex("04 02 00x8 00 00 00 02 'Hi'")).Message, "Hi");
}

TEST(Messages, PlayerGroupAsItIsSent) {
    PlayerDataMessage player;
    player.UserId = 1;
    player.Filter = 2;
    player.PosX = 1;
    player.PosY = 2;
    player.PosZ = -1;
    player.Yaw = 0.5f;
    player.Dimension = 1;
    // 1, 2, -1 and 0.5 as floats. They go lowest byte first in all versions, unlike the integers
    // from version 1 on.
    std::string floats = " 00 00 80 3F 00 00 00 40 00 00 80 BF 00 00 00 3F";
    // The last byte belongs to the form from version 2 on, which has 44 bytes: 10 for the start,
    // 16 for the ids, 1 for the dimension, 16 for the floats and this one.
    ExpectBytes(player.Serialize(4), "04 01 00x8 00x7 01 00x7 02 01" + floats + "00");
    ExpectBytes(player.Serialize(1), "01 01 00x8 00x7 01 00x7 02 00x7 01" + floats);
    ExpectBytes(player.Serialize(0), "00 01 00x8 01 00x7 00x8 02 00x7 01 00x7" + floats);
    // Covers the three ways the dimension is written: eight bytes in either order, and a single
    // byte.
    for (uint8_t version : {0, 1, 2, 4}) {
        PlayerDataMessage read = PlayerDataMessage::Deserialize(player.Serialize(version));
        EXPECT_EQ(read.PosZ, -1);
        EXPECT_EQ(read.Dimension, 1);
    }

    PlayAnimationMessage animation;
    animation.UserId = 1;
    animation.AnimationType = AnimantionType::Run;
    animation.Active = true;
    // Version 2 is the first that has this message; versions 0 and 1 serialize to nothing.
    ExpectBytes(animation.Serialize(2), "02 1F 00x8 00x7 01 08 01");
    EXPECT_EQ(PlayAnimationMessage::Deserialize(animation.Serialize(2)).AnimationType, AnimantionType::Run);

    UpdateEquipmentMessage equipment;
    equipment.UserId = 1;
    equipment.Item = Sword();
    equipment.ArmorType = ArmorType::InHand;
    ExpectBytes(equipment.Serialize(4), std::string("04 13 00x8 00x7 01") + SwordBytes + "05");

    // An item with nothing in it: 16 zeros, which read back equal to a new MinigameItem.
    std::string none = " 00x16";
    // Four worn items come first, the second of them the chestplate, and then the other items
    // behind their count.
    auto inventory = UpdateInventoryMessage::Deserialize(
        FromHex("04 1C 00x8 00x7 01" + none + SwordBytes + none + none + " 00 00 00 01" + SwordBytes));
    EXPECT_EQ(inventory.Chestplate, Sword());
    EXPECT_EQ(inventory.Boots, MinigameItem());
    EXPECT_THAT(inventory.Items, testing::ElementsAre(Sword()));
}

TEST(Messages, WorldChangesAsTheyAreSent) {
    SetBlockMessage set;
    set.UserId = 1;
    set.Dimension = DimensionType::Nether;
    set.WorldPos = {1, 2, -1};
    set.CurrentBlock = Sign();
    // The time, the user, the dimension Nether as 01, and the position in four bytes per axis,
    // where -1 is FFx4.
    std::string start = "00x8 00x7 01 01 00 00 00 01 00 00 00 02 FFx4 ";
    ExpectBytes(set.Serialize(2), "02 14" + start + SignBytes);
    ExpectBytes(set.Serialize(4), "04 14" + start + SignBytes + "00");
    // An empty block still takes eight bytes, the lengths of its two absent parts. Version 4
    // announces it with 01, and writes a lone 00 when there is none.
    set.ReferenceBlock.emplace();
    ExpectBytes(set.Serialize(4), "04 14" + start + SignBytes + "01 00x8");
    for (uint8_t version : {2, 4}) {
        SetBlockMessage read = SetBlockMessage::Deserialize(set.Serialize(version));
        EXPECT_EQ(read.WorldPos, set.WorldPos);
        EXPECT_EQ(read.CurrentBlock, Sign());
        EXPECT_EQ(read.CurrentBlock.TileEntityData->Deserialize(), "Hi");
        // Version 2 has no place for the reference block, so it is lost there without an error.
        EXPECT_EQ(read.ReferenceBlock.has_value(), version == 4);
    }

    std::string block = "00 00 00 05 00 00 00 06 00 00 00 07 " + std::string(SignBytes);
    // A block comes after its position, but an item stands between its Guid and its position.
    std::string item = ToHex(Room.ToByteArray()) + SwordBytes + "00 00 00 01 00 00 00 02 00 00 00 03 ";
    // Version 4 has the eight byte filter, here 9, between the dimension and the number of blocks.
    for (std::string start : {"02 15 00x8 01 ", "04 15 00x8 01 00x7 09 "}) {
        auto diff = ChunkDiffMessage::Deserialize(FromHex(start + "00 00 00 01" + block + "00 00 00 01" + item));
        EXPECT_EQ(diff.Dimension, DimensionType::Nether);
        EXPECT_EQ(diff.Blocks.at({5, 6, 7}).CurrentBlock, Sign());
        EXPECT_FALSE(diff.Blocks.at({5, 6, 7}).ReferenceBlock);
        EXPECT_EQ(diff.Items.at(Room), (WorldChangesRepository::Drop{{1, 2, 3}, Sword()}));
    }
    // Blocks are kept by position and items by Guid. The same key twice in one message is refused,
    // rather than the later entry replacing the first.
    EXPECT_THROW(ChunkDiffMessage::Deserialize(FromHex("02 15 00x8 01 00 00 00 02" + block + block + "00x4")),
                 ArgumentError);
    // 00x4 says that there are no blocks, so the two items with one Guid are what fails.
    EXPECT_THROW(ChunkDiffMessage::Deserialize(FromHex("02 15 00x8 01 00x4 00 00 00 02" + item + item)), ArgumentError);
}

TEST(Messages, ItemGroupAsItIsSent) {
    DropItemMessage drop;
    drop.UserId = 1;
    drop.FromBackpack = true;
    drop.Dimension = DimensionType::Nether;
    drop.WorldPos = {1, 2, 3};
    drop.Item = Sword();
    drop.Guid = Room;
    std::string guid = ToHex(Room.ToByteArray());
    std::string place = "00 00 00 01 00 00 00 02 00 00 00 03 ";
    // Version 3 writes position, item, Guid; version 2 has the Guid first and the position last.
    // Both orders take the same number of bytes, so a check of sizes can't tell them apart.
    ExpectBytes(drop.Serialize(3), "03 16 00x8 00x7 01 01 01" + place + SwordBytes + guid);
    ExpectBytes(drop.Serialize(2), "02 16 00x8 00x7 01 01 01" + guid + SwordBytes + place);
    // One version from either side of the change of order, read back by field.
    for (uint8_t version : {1, 4}) {
        DropItemMessage read = DropItemMessage::Deserialize(drop.Serialize(version));
        EXPECT_EQ(read.Guid, Room);
        EXPECT_EQ(read.WorldPos, drop.WorldPos);
        EXPECT_EQ(read.Item, Sword());
    }

    ReceiveItemMessage receive;
    receive.Item = Sword();
    receive.UserId = 1;
    // The item comes before the user here, unlike in the other messages with an item in this test.
    ExpectBytes(receive.Serialize(4), std::string("04 1B 00x8") + SwordBytes + "00x7 01");

    ShootMessage shoot;
    shoot.UserId = 1;
    shoot.Item = Sword();
    shoot.DirX = 1;
    shoot.PosZ = 2;
    // A direction of 1 starts the floats and a position of 2 ends them; the 28 zeros between them
    // are what the test leaves unset.
    ExpectBytes(shoot.Serialize(4), std::string("04 0C 00x8 00x7 01") + SwordBytes + "00 00 80 3F 00x28 00 00 00 40");

    HitMessage hit;
    hit.UserId = 1;
    hit.TargetId = 2;
    hit.Damage = 1;
    // The damage is sent as a float, 00 00 80 3F, at the very end.
    ExpectBytes(hit.Serialize(1), "01 0D 00x8 00x7 01 00x7 02 00x24 00 00 80 3F");
}

TEST(Messages, MinigameGroupAsItIsSent) {
    InitEggWarsMessage eggWars;
    // The numbers 4 to 10 differ here, so a field in the wrong place changes the bytes below.
    eggWars.Distributors.push_back({.Id = EntityId::DistributorIron,
                                    .Tier = 1,
                                    .MaxTier = 3,
                                    .Position = {1, 2, 3},
                                    .Item = ItemId::Iron_Ingot,
                                    .DecorId = 4,
                                    .DropPosition = {5, 6, 7},
                                    .StackCount = 8,
                                    .DropInterval = 9,
                                    .UpgradeCost = 10});
    eggWars.Eggs[Team::Team_2] = {1, 1, 1};
    eggWars.Goods.push_back({.ItemId = ItemId::Bow,
                             .DecorId = 1,
                             .PotionLvl = 2,
                             .StackCount = 3,
                             .CurrencyItemId = ItemId::Gold_Ingot,
                             .CurrencyDecorId = 4,
                             .Price = 5,
                             .DecorDependsOnTeam = true});
    eggWars.TeamSpawnPoints[Team::Team_1] = {-1, 0, 0};
    eggWars.ResurectTimeout = 6;
    eggWars.MultiplayerType = MultiplayerType::BedWars;
    eggWars.ReconnectTimeoutInSec = 7;
    eggWars.RoomSize = 8;
    eggWars.TeamsCount = 9;
    // Four lists, each behind a four byte count: distributors, eggs, goods and spawn points. Teams
    // and item ids are written in one and two bytes, so Bow is 01 05. The timeout, 06, closes the
    // part that versions 2 to 4 share.
    std::string start =
        "65 00x8 00 00 00 01 00 00 00 6F 01 03 00 00 00 01 00 00 00 02 00 00 00 03 01 09 04"
        "00 00 00 05 00 00 00 06 00 00 00 07 08 09 0A"
        "00 00 00 01 02 00 00 00 01 00 00 00 01 00 00 00 01"
        "00 00 00 01 01 05 01 02 03 01 0A 04 05 01"
        "00 00 00 01 01 FFx4 00x8 06";
    ExpectBytes(eggWars.Serialize(2), "02" + start);
    // Later versions only add to the end: version 3 the multiplayer type, version 4 the reconnect
    // timeout, the room size and the number of teams.
    ExpectBytes(eggWars.Serialize(3), "03" + start + "05");
    ExpectBytes(eggWars.Serialize(4), "04" + start + "05 07 08 09");
    InitEggWarsMessage read = InitEggWarsMessage::Deserialize(eggWars.Serialize(4));
    EXPECT_EQ(read.Distributors, eggWars.Distributors);
    EXPECT_EQ(read.Goods, eggWars.Goods);
    EXPECT_EQ(read.TeamSpawnPoints, eggWars.TeamSpawnPoints);
    EXPECT_EQ(read.TeamsCount, 9);

    UpgradeDistributorMessage upgrade;
    upgrade.UserId = 1;
    upgrade.Distributor = eggWars.Distributors[0];
    // Of the distributor, the message carries the position, the tier and the last three numbers,
    // but not its id or its item.
    ExpectBytes(upgrade.Serialize(4), "04 19 00x8 00x7 01 00 00 00 01 00 00 00 02 00 00 00 03 01 08 09 0A");

    auto end =
        EndGameMessage::Deserialize(FromHex("04 0F 00x8 00 00 00 01 00x7 07 02 00 00 00 0A 01 00 00 00 02 'AB'"));
    // Stops the test on a wrong count, since the lines below index the first result.
    ASSERT_EQ(end.Results.size(), 1u);
    EXPECT_EQ(end.Results[0].UserId, 7);
    EXPECT_EQ(end.Results[0].Team, Team::Team_2);
    EXPECT_EQ(end.Results[0].Reward, 10);
    EXPECT_TRUE(end.Results[0].IsWinner);
    EXPECT_EQ(end.Results[0].NickName, "AB");

    // No drop points, then two spawn points for the same team. A team may occur once.
    std::string twice = "01 64 00x8 00x4 00 00 00 02 01 00x12 01 00x12";
    EXPECT_THROW(InitSnowballFightMessage::Deserialize(FromHex(twice)), ArgumentError);
}

// What only servers say or hear, against bytes that the game reads or writes.
TEST(Messages, AServerUsesTheSameBytes) {
    // Reads the bytes, writes them again in version 4 and expects the same text. The samples
    // therefore have to be in version 4 with zeros for the time.
    const auto comesBack = [](auto read, const char* bytes) { ExpectBytes(read(FromHex(bytes)).Serialize(4), bytes); };
    comesBack(SystemMessage::Deserialize, "04 02 00x8 00 00 00 02 'Hi'");
    comesBack(ChatRequestMessage::Deserialize, "04 07 00x8 00x7 01 00x7 02");
    comesBack(ChatResponseMessage::Deserialize, "04 08 00x8 00x7 01 00x7 02 00 00 00 01 00 00 00 02 'A' 'Hi'");
    comesBack(SubscribeMessage::Deserialize, "04 09 00x8 00x7 01 00x7 02 01 00x7");
    comesBack(UnsubscribeMessage::Deserialize, "04 0A 00x8 00x7 01 00x7 02 01 00x7");
    // The joined string lives until the call ends, which is as long as its characters are needed.
    comesBack(UseItemMessage::Deserialize, (std::string("04 11 00x8 00x7 01") + SwordBytes).c_str());
    comesBack(RemoveFromInventory::Deserialize, (std::string("04 1D 00x8 00x7 01") + SwordBytes).c_str());
    comesBack(ResurrectMessage::Deserialize, "04 1E 00x8 00x7 01");
    comesBack(BrokenEggMessage::Deserialize, "04 1A 00x8 01 02");
    comesBack(EndGameMessage::Deserialize, "04 0F 00x8 00 00 00 01 00x7 07 02 00 00 00 0A 01 00 00 00 02 'AB'");
    // Ten bytes, the version, the type and the time, are the whole message.
    ExpectBytes(StartGameMessage().Serialize(4), "04 0E 00x8");

    UpdateInventoryMessage things;
    things.UserId = 1;
    things.Items = {Sword()};
    things.Boots = Sword();
    // Compared by fields instead of bytes: the sword has to return both in its slot and in the
    // list.
    const UpdateInventoryMessage readThings = UpdateInventoryMessage::Deserialize(things.Serialize(4));
    EXPECT_EQ(readThings.Items, things.Items);
    EXPECT_EQ(readThings.Boots, things.Boots);

    ChunkDiffMessage diff;
    diff.Filter = 16;
    diff.Blocks[{1, 2, 3}].CurrentBlock = Sign();
    diff.Items[Room] = {{4, 5, 6}, Sword()};
    const ChunkDiffMessage readDiff = ChunkDiffMessage::Deserialize(diff.Serialize(4));
    EXPECT_EQ(readDiff.Filter, 16);
    EXPECT_EQ(readDiff.Blocks.at({1, 2, 3}).CurrentBlock, Sign());
    // The position was not set before writing; the reader fills it in from the key. Equality of
    // blocks ignores it, so it needs a check of its own.
    EXPECT_EQ(readDiff.Blocks.at({1, 2, 3}).CurrentBlock.WorldPos, Vector3i(1, 2, 3));
    EXPECT_EQ(readDiff.Items, diff.Items);
}

// Checks the length of nearly empty messages in each version, and that byte 1 holds the type named
// in the row. The names therefore have to match those of MessageType exactly.
TEST(Messages, SizesFollowTheVersion) {
    HelloMessage hello;
    SetBlockMessage setBlock;
    InitSnowballFightMessage snowball;
    // One drop point and two teams make 57 bytes in version 1: 10 for the start, 4 and 12 for the
    // point, 4 and twice 13 for the teams, and 1 for the timeout.
    snowball.DropPoints.resize(1);
    snowball.TeamSpawnPoints = {{Team::Team_1, {}}, {Team::Team_2, {}}};
    struct {
        const char* Name;
        std::function<Bytes(uint8_t)> Serialize;
        // A size of 0 stands for a version that can't send the message.
        std::array<size_t, 5> Sizes;  // in versions 0 to 4
    } cases[] = {
        {"Hello", [&](uint8_t v) { return hello.Serialize(v); }, {49, 58, 58, 58, 58}},
        {"RequestHello", [](uint8_t v) { return RequestHelloMessage().Serialize(v); }, {34, 26, 26, 26, 26}},
        {"Ping", [](uint8_t v) { return PingMessage().Serialize(v); }, {0, 18, 18, 18, 18}},
        {"Disconnect", [](uint8_t v) { return DisconnectMessage().Serialize(v); }, {42, 18, 18, 18, 18}},
        {"Chat", [](uint8_t v) { return ChatMessage().Serialize(v); }, {35, 39, 39, 39, 39}},
        {"ChatRequest", [](uint8_t v) { return ChatRequestMessage().Serialize(v); }, {26, 26, 26, 26, 26}},
        {"Unsubscribe", [](uint8_t v) { return UnsubscribeMessage().Serialize(v); }, {42, 34, 34, 34, 34}},
        {"UpdateNickname", [](uint8_t v) { return UpdateNicknameMessage().Serialize(v); }, {0, 22, 22, 22, 22}},
        {"Peer2Peer", [](uint8_t v) { return Peer2PeerMessage().Serialize(v); }, {0, 33, 33, 33, 33}},
        {"PlayerData", [](uint8_t v) { return PlayerDataMessage().Serialize(v); }, {58, 50, 44, 44, 44}},
        {"PlayAnimation", [](uint8_t v) { return PlayAnimationMessage().Serialize(v); }, {0, 0, 20, 20, 20}},
        {"UpdateEquipment", [](uint8_t v) { return UpdateEquipmentMessage().Serialize(v); }, {0, 35, 35, 35, 35}},
        {"SetBlock", [&](uint8_t v) { return setBlock.Serialize(v); }, {0, 0, 39, 40, 40}},
        {"DropItem", [](uint8_t v) { return DropItemMessage().Serialize(v); }, {0, 64, 64, 64, 64}},
        {"CollectItem", [](uint8_t v) { return CollectItemMessage().Serialize(v); }, {0, 34, 34, 34, 34}},
        {"UseItem", [](uint8_t v) { return UseItemMessage().Serialize(v); }, {0, 34, 34, 34, 34}},
        {"RemoveFromInventory", [](uint8_t v) { return RemoveFromInventory().Serialize(v); }, {0, 34, 34, 34, 34}},
        {"Hit", [](uint8_t v) { return HitMessage().Serialize(v); }, {0, 54, 54, 54, 54}},
        {"UpdateHealth", [](uint8_t v) { return UpdateHealthMessage().Serialize(v); }, {0, 30, 30, 30, 30}},
        {"Resurrect", [](uint8_t v) { return ResurrectMessage().Serialize(v); }, {0, 18, 18, 18, 18}},
        {"UpgradeDistributor", [](uint8_t v) { return UpgradeDistributorMessage().Serialize(v); }, {0, 34, 34, 34, 34}},
        {"InitSnowballFight", [&](uint8_t v) { return snowball.Serialize(v); }, {0, 57, 57, 57, 60}},
        {"InitEggWars", [](uint8_t v) { return InitEggWarsMessage().Serialize(v); }, {0, 27, 27, 28, 31}},
        {"InitSpectator", [](uint8_t v) { return InitSpectatorMessage().Serialize(v); }, {0, 0, 0, 0, 13}},
    };
    for (const auto& each : cases)
        for (uint8_t version = 0; version < 5; ++version) {
            Bytes bytes = each.Serialize(version);
            EXPECT_EQ(bytes.size(), each.Sizes[version]) << each.Name << " in version " << int{version};
            // Without bytes there is no type to look at.
            if (bytes.empty()) continue;
            EXPECT_EQ(NameOf(static_cast<MessageType>(bytes[1])), each.Name);
        }
}

TEST(Messages, MayLackOnlyTheirTrailingZeros) {
    // Version 0 writes 42 bytes for this message, yet the 18 up to the end of the user id are
    // enough to read it.
    EXPECT_EQ(DisconnectMessage::Deserialize(FromHex("00 06 00x8 07 00x7")).UserId, 7);
    EXPECT_NO_THROW(HelloMessage::Deserialize(FromHex("00x49")));
    // A hello in version 0 has 49 fixed bytes before the name. An empty name is fine at 49, while
    // 48 cut into the fixed part and are refused.
    EXPECT_THROW(HelloMessage::Deserialize(FromHex("00x48")), std::out_of_range);
}

TEST(MinigameRecords, TellTheirBytesAndSizes) {
    EXPECT_EQ(Sword().Serialize(), FromHex(SwordBytes));
    // 16 bytes for the item and 2 for its one enchantment.
    EXPECT_EQ(Sword().SerializationSize(), 18);
    EXPECT_EQ(Sign().Serialize(3), FromHex(SignBytes));
    // The announced sizes must equal what Serialize writes, for a block with both parts and for
    // one with neither.
    for (const MinigameBlock& block : {Sign(), MinigameBlock()}) {
        EXPECT_EQ(block.SerializationSizeV1(), std::ssize(block.Serialize(2)));
        EXPECT_EQ(block.SerializationSizeV3(), std::ssize(block.Serialize(3)));
    }
    EXPECT_EQ(MinigameTileEntityData().Serialize(63, "Hi").Data, Sign().TileEntityData->Data);
    EXPECT_EQ(Sign().TileEntityData->Deserialize(), "Hi");
}

TEST(MinigameRecords, KnowWhatIsEqual) {
    // With the id 0 the state doesn't count, so such blocks are equal whatever their state. With
    // another id it does.
    EXPECT_EQ((MinigameBlockData{0, 1}), (MinigameBlockData{0, 2}));
    EXPECT_NE((MinigameBlockData{1, 1}), (MinigameBlockData{1, 2}));
    MinigameBlock moved = Sign();
    // Where a block stands is not part of its equality, but its tile entity is.
    moved.WorldPos = {1, 1, 1};
    EXPECT_EQ(moved, Sign());
    moved.TileEntityData.reset();
    EXPECT_NE(moved, Sign());
    EXPECT_EQ((MinigameBlockData{63, 1, 2, 3, 4, 5, 6, 7}).ToString(),
              "Item id=63, State=1, Decor id=2, Height width=3, Directions=4, Additional data=5, Extra data=6, "
              "Content data=7");
}

TEST(WorldChanges, BlockChangedBackIsNoChange) {
    // Coordinates are rounded down to multiples of 16, also below zero: -1 becomes -16, and both
    // 17 and 31.9 become 16.
    EXPECT_EQ(ComplexFilter(-1, 17, 0), ComplexFilter(-16, 31.9f, 0));
    // X is kept in the upper 32 bits and Z is added below it.
    EXPECT_EQ(ComplexFilter(-1, 17, 0).Filter, (int64_t{-16} << 32) + 16);

    WorldChangesRepository changes;
    MinigameBlock stone, air, found;
    stone.BlockData = MinigameBlockData{1};
    air.BlockData = MinigameBlockData{};
    // The first block is what was there and the second what is there now. Lookups return the
    // second, and just for the dimension given.
    changes.SetBlock({-1, 5, 17}, stone, air, DimensionType::Upper);
    EXPECT_TRUE(changes.ContainsBlock({-1, 5, 17}, DimensionType::Upper, found));
    EXPECT_EQ(found, air);
    EXPECT_FALSE(changes.ContainsBlock({-1, 5, 17}, DimensionType::Nether, found));
    // Old and new are equal now, so the entry from before disappears instead of being stored as a
    // change.
    changes.SetBlock({-1, 5, 17}, stone, stone, DimensionType::Upper);
    EXPECT_FALSE(changes.ContainsBlock({-1, 5, 17}, DimensionType::Upper, found));
}

TEST(WorldChanges, KeepsItemsByColumn) {
    WorldChangesRepository changes;
    ComplexFilter column(3, 3, 0);
    changes.AddDrop({3, 4, 3}, Room, Sword(), column);
    // A Guid can be dropped once; a second drop is refused and the first stays, as the next lookup
    // shows.
    EXPECT_THROW(changes.AddDrop({3, 4, 3}, Room, Sword(), column), ArgumentError);
    WorldChangesRepository::Drop drop;
    EXPECT_TRUE(changes.TryGetItem(Room, drop));
    EXPECT_EQ(drop.second, Sword());
    changes.Update(DimensionType::Upper, {}, {});
    EXPECT_TRUE(changes.TryGetItem(Room, drop));
    // The block at 5, 5, 5 lies in the drop's column, 0 to 15 on both axes. An update that touches
    // a column replaces what it held, so the drop goes, while the empty update above left it
    // alone.
    changes.Update(DimensionType::Upper, {{{5, 5, 5}, {}}}, {});
    EXPECT_FALSE(changes.TryGetItem(Room, drop));
    // A failed lookup clears the result instead of leaving the sword from the last one.
    EXPECT_EQ(drop.first, Vector3i::Zero);
    EXPECT_FALSE(changes.RemoveDrop(Room));
}
