/*
 * Supplies relay events together with the bytes expected for them, both written out by hand, so
 * that neither side is derived from the other. Sample fills an event and puts the eight leading
 * bytes before its fields; EventSamples collects the results, and the player's settings and state
 * have their own pairs. FromHex reads the notation: hex pairs, text in quotes, and 00x8 for eight
 * zero bytes. In the event fields whole numbers have their high byte first and floats their low
 * byte first, while the embedded MS-NRBF records have the low byte first throughout.
 */
#include "transport/Samples.h"

using namespace Vantor::Cubora;

namespace {

const Guid Id("00112233-4455-6677-8899-aabbccddeeff");
// The first three groups of a Guid are stored with their bytes reversed, the last eight bytes as
// written: 00112233 becomes 33 22 11 00, and 4455 becomes 55 44.
const std::string IdBytes = " 33 22 11 00 55 44 77 66 88 99 AA BB CC DD EE FF ";
const Vector3f Way(1.5f, -2, 0.25f);
// Floats with the low byte first: 1.5 is 3FC00000 and so 00 00 C0 3F, -2 is C0000000, 0.25 is
// 3E800000.
const std::string WayBytes = " 00 00 C0 3F 00 00 00 C0 00 00 80 3E ";

// The numbers differ from one another, so that two swapped fields would show in the bytes.
ItemData SharpBow() {
    ItemData bow;
    bow.ItemId = ItemId::Bow;
    bow.DecorId = 2;
    bow.BackpackId = 3;
    bow.StackCount = 1;
    bow.Durability = 1.5f;
    bow.Experience = 4;
    bow.WorkPenalty = 5;
    bow.ItemName = "Ash";
    bow.PotionLvl = 6;
    bow.Enchantments = {{.Level = 7, .EnchantmentType = EnchantmentType::Sharpness}};
    return bow;
}
// The item id has two bytes here, 01 05, but four in events such as HitEntity. Decor 02 has one
// byte; backpack and stack have four each. A single zero byte stands between the durability and
// the experience. After the potion level come the count of enchantments and, for the one there is,
// its type before its level 7.
const std::string SharpBowBytes =
    " 01 05 02 00 00 00 03 00 00 00 01 00 00 C0 3F 00 00 00 00 04 00 00 00 05 00 00 00 03 'Ash' 00 00 00 06"
    " 00 00 00 01 00 00 00 0C 00 00 00 07 ";

template <class E>
EventSample Sample(const std::string& name, const std::string& fields, const std::function<void(E&)>& fill) {
    // The event starts from its defaults, so whatever the filler leaves out must stand in the
    // bytes as its default.
    auto event = std::make_shared<E>();
    fill(*event);
    Bytes payload = FromHex("00x8 " + fields);
    // The kind goes into the last of the eight leading bytes; the other seven stay zero.
    payload[7] = E::UniqueTypeId;
    return {name, event, payload};
}

// A text with its length, as MS-NRBF has it.
std::string Short(const std::string& text) {
    // Two digits, a space and the terminator fill the four chars exactly. The format keeps a
    // length in a single byte only up to 127, so longer names would need another form; "Data"
    // gives 04 'Data'.
    char length[4];
    std::snprintf(length, sizeof length, "%02X ", static_cast<unsigned>(text.size()));
    return " " + (length + ("'" + text + "' "));
}

// A world with two pieces of furniture, the first of which couldn't be loaded.
std::string GameDataBytes() {
    // The library record below gives the library the number 2, and each class or array type from
    // it repeats that number.
    const std::string library = " 02 00 00 00 ";
    const std::string position3 = Short("Vantor.Orbweave.Vector3i"), position2 = Short("Vantor.Orbweave.Vector2i");
    // An enum is stored as a class with one member, value__, which holds its number; here that is
    // 3 for Hard.
    const std::string difficulty = Short("Vantor.Orbweave.LevelDifficulty");
    const std::string piece = Short("Vantor.Cubora.View.FurnitureInfo"), cell = Short("Vantor.Cubora.BlockData");
    // Each record opens with its kind: 0C a library, 05 a class with its member names, 01 another
    // object of a class already described, 07 an array, 0F an array of plain values, 06 a string,
    // 09 a reference to an object by number, 0A null, 0B the end. The event refers to objects 3 to
    // 6 before they appear, and the lists likewise to 8, 9 and 10. Structs written in place have
    // negative numbers: F9 FF FF FF is -7. Changing a text or a count here means changing GameData
    // too.
    return
        // The header, the library, and the event itself.
        "00 01 00 00 00 FF FF FF FF 01 00 00 00 00 00 00 00"
        "0C 02 00 00 00" +
        Short("Vantor.Cubora") + "05 01 00 00 00" + Short("Vantor.Cubora.Network.Multiplayer.Relay.GameDataEvent") +
        "05 00 00 00" + Short("Data") + Short("FurnitureInfo") + Short("FurnitureBlockData") + Short("FurnitureIcons") +
        Short("Difficulty") + "07 04 04 03 04  02" + Short("Vantor.Cubora.View.FurnitureInfo[]") + library +
        Short("Vantor.Cubora.BlockData[][]") + library + Short("System.Byte[][]") + difficulty + library + library +
        "09 03 00 00 00  09 04 00 00 00  09 05 00 00 00  09 06 00 00 00"
        "05 F9 FF FF FF" +
        difficulty + "01 00 00 00" + Short("value__") + "00 08" + library +
        "03 00 00 00"
        // The stored record, and the three lists.
        "0F 03 00 00 00 02 00 00 00 02 AB CD"
        "07 04 00 00 00 00 01 00 00 00 02 00 00 00 04" +
        piece + library +
        "0A 09 08 00 00 00"
        "07 05 00 00 00 01 01 00 00 00 02 00 00 00 04" +
        Short("Vantor.Cubora.BlockData[]") + library +
        "0A 09 09 00 00 00"
        "07 06 00 00 00 01 01 00 00 00 02 00 00 00 07 02 0A 09 0A 00 00 00"
        // The piece.
        "05 08 00 00 00" +
        piece + "09 00 00 00" + Short("Id") + Short("Name") + Short("BoxSize") + Short("Dimensions") + Short("Offset") +
        Short("Angle") + Short("Flip") + Short("ShowInBackpack") + Short("BackpackId") +
        "00 01 00 04 04 00 00 00 00  08 08" + position3 + library + position2 + library + "08 01 01 08" + library +
        "07 00 00 00  06 0B 00 00 00" + Short("Chair") +
        "04 00 00 00"
        "05 F4 FF FF FF" +
        position3 + "03 00 00 00" + Short("x") + Short("y") + Short("z") + "00 00 00 08 08 08" + library +
        "02 00 00 00 01 00 00 00 01 00 00 00"
        "05 F3 FF FF FF" +
        position2 + "02 00 00 00" + Short("x") + Short("z") + "00 00 08 08" + library +
        "01 00 00 00 00 00 00 00"
        "02 00 00 00 00 01 05 00 00 00"
        // Its cells and its picture.
        "07 09 00 00 00 00 01 00 00 00 02 00 00 00 04" +
        cell + library + "05 F2 FF FF FF" + cell + "08 00 00 00" + Short("ItemId") + Short("StateData") +
        Short("DecorId") + Short("HeightWidth") + Short("DirectionsFalling") + Short("AdditionalData") +
        Short("ExtraData") + Short("ContentData") + "00x8 02x8" + library +
        "01 02 03 FF 04 05 06 07"
        "01 F1 FF FF FF F2 FF FF FF 05 00 00 FF 00 00 00 00"
        "0F 0A 00 00 00 03 00 00 00 02 01 02 03"
        "0B";
}

GameDataEvent GameData() {
    GameDataEvent event;
    event.Data = {0xAB, 0xCD};
    // Dimensions 2, 1, 1 call for the two cells listed below. ShowInBackpack isn't set, yet the
    // record has 01 for it, between Flip 00 and the backpack's 5, so it rests on the struct's
    // default.
    FurnitureInfo chair{.Id = 7, .Name = "Chair", .BoxSize = 4, .Dimensions = {2, 1, 1}, .Offset = {1, 0}, .Angle = 2};
    chair.BackpackId = 5;
    // The three lists run in parallel by index. For the piece that couldn't be loaded the record
    // has null, 0A, in each of them, which stands here as nullopt or an empty list.
    event.FurnitureInfo = {std::nullopt, chair};
    // FromBytes takes the decor before the state, while the record has the state first: 1, 3, 2
    // here is 01 02 03 there.
    event.FurnitureBlockData = {
        {}, {BlockData::FromBytes(1, 3, 2, 0xFF, 4, 5, 6, 7), BlockData::FromBytes(5, 0, 0, 0xFF, 0, 0, 0, 0)}};
    event.FurnitureIcons = {{}, {1, 2, 3}};
    event.Difficulty = LevelDifficulty::Hard;
    return event;
}

}  // namespace

std::vector<EventSample> EventSamples() {
    // Parsed once beforehand, because the event's payload needs the record's length in front of
    // it.
    const Bytes record = FromHex(GameDataBytes());
    char recordSize[12];
    // The length has four bytes, high byte first, with the upper two fixed at zero, so the record
    // must stay below 65536 bytes. A length of 0x0512 would read 00 00 05 12. Eleven characters
    // and the terminator fill the buffer.
    std::snprintf(recordSize, sizeof recordSize, "00 00 %02X %02X", static_cast<unsigned>(record.size() >> 8),
                  static_cast<unsigned>(record.size() & 0xFF));
    return {
        // Room for two bytes a letter stays behind a text.
        Sample<ChatMessageEvent>("Chat", "00 00 00 28 2Ax40 00 00 00 01 00 00 00 00 00 00 00 00 00x28",
                                 [](auto& e) {
                                     // The length 28 in hex is 40 letters. Length, text, type and
                                     // the lengths of two empty names take 4 + 40 + 4 + 8 = 56
                                     // bytes. Room for 80 bytes of text and 4 of type makes 84, so
                                     // 28 zeros remain.
                                     e.Message = std::string(40, '*');
                                     e.MessageType = 1;
                                 }),
        Sample<ChatMessageEvent>("Chat to one",
                                 "00 00 00 03 E2 82 AC 00 00 00 00 00 00 00 03 'Ann' 00 00 00 03 'Bob' 00x3",
                                 [](auto& e) {
                                     // One letter but three bytes in UTF-8, E2 82 AC: the length
                                     // counts bytes, not letters.
                                     e.Message = "€";
                                     e.Sender = "Ann";
                                     e.Recipient = "Bob";
                                 }),
        Sample<ChunkDataEvent>("ChunkData", "00 00 00 01 FF FF FF FE 00 00 00 01 00 00 00 02 AB CD",
                               [](auto& e) {
                                   e.X = 1;
                                   // Negative whole numbers are in two's complement, so -2 is FF
                                   // FF FF FE.
                                   e.Z = -2;
                                   e.Dimension = DimensionType::Nether;
                                   e.Data = {0xAB, 0xCD};
                               }),
        Sample<DeathEntityEvent>("DeathEntity", IdBytes, [](auto& e) { e.Guid = Id; }),
        Sample<DisposeEntityEvent>("DisposeEntity", IdBytes + "01",
                                   [](auto& e) {
                                       e.Guid = Id;
                                       e.IsNeedRemoving = true;
                                   }),
        Sample<GameDataEvent>("GameData", recordSize + GameDataBytes(), [](auto& e) { e = GameData(); }),
        Sample<GameSettingsChangeEvent>("GameSettingsChange", "01 00 00 00 03",
                                        [](auto& e) {
                                            e.AlwaysDay = true;
                                            e.Difficulty = LevelDifficulty::Hard;
                                        }),
        Sample<HandshakeEvent>("Handshake", "00 00 00 07 'abcdefg' FF FF FF FF 00x3",
                               [](auto& e) {
                                   e.UserId = "abcdefg";
                                   // ExtraLow is -1, hence the four FF. Fourteen bytes of room for
                                   // seven letters and four for the number make 18; length, text
                                   // and number use 15, which leaves three zeros.
                                   e.Performance = DevicePerformance::ExtraLow;
                               }),
        // The kind of damage has room, but doesn't travel.
        Sample<HitEntityEvent>(
            "HitEntity", IdBytes + "00 00 40 40" + WayBytes + "00 00 00 06 'abcdef' 00 00 01 05 07 00 00 00 02 00x4",
            [](auto& e) {
                e.Guid = Id;
                e.Damage = 3;
                e.Dir = Way;
                // Set all the same, so that the bytes prove its absence: the length of the
                // player's id follows the direction at once.
                e.DamageType = DamageType::Player;
                e.PlayerId = "abcdef";
                e.ItemId = ItemId::Bow;
                e.DecorId = 7;
                e.PotionLvl = 2;
            }),
        Sample<HitPlayerEvent>("HitPlayer", "00 00 40 40" + WayBytes + "00 00 00 04",
                               [](auto& e) {
                                   e.Damage = 3;
                                   e.Direction = Way;
                                   // Unlike in HitEntity, the kind does travel here, as the last
                                   // four bytes.
                                   e.DamageType = DamageType::Blast;
                               }),
        Sample<MoveCreatureEvent>("MoveCreature", IdBytes + WayBytes + "01",
                                  [](auto& e) {
                                      e.Guid = Id;
                                      e.Position = Way;
                                      e.NeedRun = true;
                                  }),
        Sample<RequestChunkEvent>("RequestChunk", "00 00 00 01 FF FF FF FE 00 00 00 01",
                                  [](auto& e) {
                                      e.X = 1;
                                      e.Z = -2;
                                      e.Dimension = DimensionType::Nether;
                                  }),
        Sample<ResponseChunkEvent>("ResponseChunk", "00 00 00 01 FF FF FF FE 00 00 00 00 01",
                                   [](auto& e) {
                                       e.X = 1;
                                       e.Z = -2;
                                       // The four zeros before this flag belong to a value left at
                                       // its default.
                                       e.IsSaved = true;
                                   }),
        Sample<ShootEvent>("Shoot", "00 00 01 06 00 00 40 40" + WayBytes + WayBytes + "00x12",
                           [](auto& e) {
                               e.ItemId = ItemId::Arrow;
                               e.Speed = 3;
                               e.ShootPosition = e.ShootDirection = Way;
                           }),
        Sample<ShowAdEvent>("ShowAd", "00 00 00 05", [](auto& e) { e.Delay = 5; }),
        Sample<SpawnEntityEvent>(
            "SpawnEntity",
            "01 00 00 00 01 FF FF FF FE 00 00 00 01 00 00 00 04 00 00 00 01 00 00 00 02 FF FF FF FD"
            "00 00 40 40 00 00 C0 3F" +
                IdBytes + "00 00 00 05 FF FE" + WayBytes + "00 00 00 02 00 00 00 07 FF FF FF FF",
            [](auto& e) {
                e.IsClientSpawn = true;
                e.ChunkX = 1;
                e.ChunkZ = -2;
                e.Dimension = DimensionType::Nether;
                e.Id = EntityId::Cow;
                e.Position = {1, 2, -3};
                e.Rotation = 3;
                e.Health = 1.5f;
                e.Guid = Id;
                e.TemplateVariant = 5;
                // Only two bytes wide, so -2 is FF FE, right after the four of the variant.
                e.AgeLove = -2;
                e.Vector0 = Way;
                // A count of 2 comes first, then the numbers. Before it stand 71 bytes: 1 for the
                // flag, 16 for chunk, dimension and kind, 12 for the position, 8 for rotation and
                // health, 16 for the Guid, 4, 2, and 12 for the vector. Hence the 71 zeros in the
                // next sample, where a count of -1 means no list; an empty list has the count 0,
                // which makes 75 zeros.
                e.AdditionalData = {7, -1};
            }),
        Sample<SpawnEntityEvent>("SpawnEntity without data", "00x71 FF FF FF FF", [](auto&) {}),
        Sample<SpawnEntityEvent>("SpawnEntity with empty data", "00x75", [](auto& e) { e.AdditionalData.emplace(); }),
        Sample<SyncTimeEvent>("SyncTime", "00 00 00 01 00 00 00 02", [](auto& e) { e.Time = 0x1'0000'0002; }),
        Sample<UpdatePositionEvent>("UpdatePosition", IdBytes + WayBytes + "00 00 40 40",
                                    [](auto& e) {
                                        e.Guid = Id;
                                        e.Position = Way;
                                        e.Rotation = 3;
                                    }),
        Sample<UpdateTileEntityEvent>("UpdateTileEntity",
                                      "00 00 00 01 00 00 00 02 FF FF FF FD 00 00 00 04 00 00 00 05" + SharpBowBytes +
                                          "00 00 00 06 00 00 00 02 'Hi' 00 00 00 01",
                                      [](auto& e) {
                                          e.WorldPos = {1, 2, -3};
                                          e.TileEntityType = 4;
                                          e.EventType = 5;
                                          e.Item = SharpBow();
                                          e.Count = 6;
                                          // The event's own name, apart from the "Ash" that
                                          // travels inside the bow.
                                          e.ItemName = "Hi";
                                          e.Dimension = DimensionType::Nether;
                                      }),
        Sample<WorldChangeEvent>("WorldChange",
                                 "00 00 00 01 00 00 00 01 00 00 00 02 FF FF FF FD 01 02 03 FF 04 05 06 07 00 00 00 01",
                                 [](auto& e) {
                                     // One change: the count 1, three coordinates, then the eight
                                     // bytes of the cell, state before decor. With no origins and
                                     // no stakes, nothing follows the dimension, not even zero
                                     // counts.
                                     e.Data = {{{1, 2, -3}, BlockData::FromBytes(1, 3, 2, 0xFF, 4, 5, 6, 7)}};
                                     e.Dimension = DimensionType::Nether;
                                 }),
        Sample<WorldChangeEvent>("WorldChangeOfAGuest",
                                 "00 00 00 01 00 00 00 01 00 00 00 02 FF FF FF FD 01 02 03 FF 04 05 06 07 00 00 00 00 "
                                 "00 00 00 01 07 06 05 FF 04 03 02 01 00 00 00 00 01 00 00 00 00 01 " +
                                     SharpBowBytes,
                                 [](auto& e) {
                                     e.Data = {{{1, 2, -3}, BlockData::FromBytes(1, 3, 2, 0xFF, 4, 5, 6, 7)}};
                                     // Once there are origins and stakes, both lists follow the
                                     // dimension, which is left at 0 here. The origin's eight
                                     // bytes are followed by one zero byte, then come the stakes:
                                     // the count 1, deed 0, 01 for paid, and the bow.
                                     e.Origins = {{BlockData::FromBytes(7, 5, 6, 0xFF, 4, 3, 2, 1)}};
                                     e.Stakes = {{.Deed = 0, .IsPaid = true, .Item = SharpBow()}};
                                 }),
        Sample<RequestTileEvent>("RequestTile", "00 00 00 01 00 00 00 02 FF FF FF FD 01 01 05",
                                 [](auto& e) {
                                     e.X = 1;
                                     e.Y = 2;
                                     e.Z = -3;
                                     // In the two tile events the dimension has one byte, against
                                     // four in the chunk events, and the item id has two: 01, then
                                     // 01 05.
                                     e.Dimension = DimensionType::Nether;
                                     e.ItemId = ItemId::Bow;
                                 }),
        Sample<ResponseTileEvent>("ResponseTile", "00 00 00 01 00 00 00 02 FF FF FF FD 01 00 00 00 02 AB CD",
                                  [](auto& e) {
                                      e.X = 1;
                                      e.Y = 2;
                                      e.Z = -3;
                                      e.Dimension = DimensionType::Nether;
                                      e.TileData = {0xAB, 0xCD};
                                  }),
    };
}

// The record is in the same format as GameDataBytes, with the same header and closing 0B, only
// written without spaces.
SettingsSample PlayerSettingsSample() {
    return {{.PlayerId = "abcdefg", .PlayerName = "Ann", .Gender = 1, .Skin = 2, .IsWorldOwner = true},
            FromHex("0001000000ffffffff01000000000000000c020000000d56616e746f722e4375626f726105010000003c56616e746f72"
                    "2e4375626f72612e4e6574776f726b2e4d756c7469706c617965722e52656c61792e506c61796572496e697469616c53"
                    "657474696e670500000008506c6179657249640a506c617965724e616d650647656e64657204536b696e0c4973576f72"
                    "6c644f776e657201010000000808010200000006030000000761626364656667060400000003416e6e01000000020000"
                    "00010b")};
}

void FillPlayerState(PlayerState& state) {
    // The values set here and the bytes in FilledPlayerStateBytes describe one state and must
    // change together. What isn't set stays unchanged and is expected as a lone 00.
    RelayPlayerData& data = state.PlayerData;
    data.SpawnPosition.SetValue({1, 2, -3});
    data.PlayerRotation.SetValue(1.5f);
    data.FoodLevel.SetValue(300);
    data.HealthLevel.SetValue(3);
    data.IsFlying.SetValue(true);
    data.Dimension.SetValue(DimensionType::Nether);
    // Slot 39 is 27 in hex; the bytes have the count of changed slots, the slot, then the item.
    data.InventoryItems.SetValue(39, SharpBow());
    // Set out of order on purpose to show: the bytes have slot 1 before slot 3. They list the
    // slots first and the values after them: 2, then 1 and 3, then 7 and -1.
    data.HotbarIds.SetValue(3, -1);
    data.HotbarIds.SetValue(1, 7);
    data.SelectedId.SetValue(2);
    state.ItemInHand.SetValue(SharpBow());
    state.Nickname.SetValue("Ann");
    state.HeadRotation.SetValue({Way.x, Way.y, Way.z});
    state.Rest.SetValue({1, 0xAB});
    // An act without a value, so only its flag 01 appears, in the middle of the three for digs,
    // strikes and builds.
    state.OnAttack.Send();
}

Bytes FilledPlayerStateBytes() {
    // Each field opens with a flag: 01 and then the value if it was set, 00 alone if not. The food
    // level 300 is thus 01 00 00 01 2C. The order is that of the record, not of the calls in
    // FillPlayerState: the strike comes before the head, though it is sent last.
    return FromHex(
        "00 00"                                      // poses
        "01 00 00 00 01 00 00 00 02 FF FF FF FD 00"  // where he came into the world
        "01 00 00 C0 3F 01 00 00 01 2C 00 00"        // heading, food
        "01 00 00 40 40 00 00 00 00"                 // health
        "01 01 01 00 00 00 01"                       // flying, dimension
        "01 00 00 00 01 00 00 00 27" +
        SharpBowBytes +  // backpack
        "01 00 00 00 02 00 00 00 01 00 00 00 03 00 00 00 07 FF FF FF FF"
        "01 00 00 00 02 00"  // chosen slot
        "00 01" +
        SharpBowBytes +
        "01 00 00 00 03 'Ann'"
        "00 00 00"  // armour, bow
        "00 01 00"  // digs, strikes, builds
        "01" +
        WayBytes + "01 00 00 00 02 01 AB");  // head, rest of the record
}
