/*
 * Writes and reads the part of an older entity record that differs by kind. Save and Load choose
 * in the same way: first the table in FixedBodies, then the range of traders, then a switch for
 * zombie traders, boats and carts. For kinds in the table, SaveFixed writes the fields of one
 * version one after another, while LoadFixed finds those of the given version by offset. The
 * version that Save returns has to come back to Load, because it decides which fields and byte
 * orders apply. CompleteNumbers uses the same table to fill up AdditionalData.
 */
#include "world/persistence/legacy/LegacyEntityBodies.h"

#include <algorithm>
#include <cmath>

#include "items/Item.h"
#include "player/Backpack.h"
#include "world/persistence/SafeKindSerializer.h"
#include "world/persistence/legacy/ItemSerializer.h"
#include "world/persistence/legacy/LegacyTileRecords.h"

namespace Vantor::Cubora::LegacyEntityBodies {

namespace {

// --- Bodies whose fields lie at fixed offsets

// N0 to N3 are the entries of AdditionalData.
enum Value { N0, N1, N2, N3, Health, Age, Text };
// BE is high byte first, LE low byte first. Health is stored as the bits of a float.
enum Form { Byte, BE16, LE16, BE32, LE32, Chars6, Chars12 };
// Indexed by Form, so both lists must keep the same order.
constexpr int SizeOfForm[] = {1, 2, 2, 4, 4, 6, 12};
// Some kinds were stored under this version before they had one of their own.
constexpr uint8_t Unversioned = 64;

// One field in a span of versions, both ends included. Without a span it is in versions 0 to 127,
// and so in Unversioned too.
struct BodyField {
    Value What;
    int Offset;
    Form How;
    // The versions that have it.
    uint8_t First = 0, Last = INT8_MAX;

    bool IsIn(uint8_t version) const { return version >= First && version <= Last; }
    int End() const { return Offset + SizeOfForm[How]; }
};

// Kinds that share one layout. The fields present in Version must be listed by rising offset and
// touch each other, since SaveFixed writes them in list order and ignores Offset. Numbers needs an
// entry for each N that Fields names, or at() throws in LoadFixed.
struct FixedBody {
    std::vector<EntityId> Kinds;
    uint8_t Version;  // that is written
    int LeastSize;    // that it takes, however little of it is read
    std::vector<BodyField> Fields;
    std::vector<int32_t> Numbers = {};  // AdditionalData before its entries are read
};

// A field whose form changed is listed once for each span, and the spans of one What must not
// overlap, or the later would overwrite the earlier. Chicken has N0 high byte first in versions 0
// and 64, but low byte first in 1 and 2. Saved as version 2, it takes 4 bytes for N0, 2 for Age
// and 4 for Health, which are the 10 of its LeastSize.
const std::vector<FixedBody>& FixedBodies() {
    using enum EntityId;
    constexpr uint8_t U = Unversioned;
    // clang-format off
    static const std::vector<FixedBody> bodies{
        {{Zombie, ZombieBaby, Skeleton, Lion, BlackSkeleton},      1,  4, {{Health, 0, LE32, 1, 1}}},
        {{Mantis, PolarBear, GrizzlyBear, Scorpion, Eagle, Ghast}, 1,  0, {{Health, 0, LE32, 1, 1}}},
        {{Mummy},                      1,  1, {{Health, 0, LE32, 1, 1}}},
        {{Bird},                       1,  4, {{Health, 0, LE32}}},
        {{Witch, IronGolem},           1,  4, {{Health, 0, BE32}}},
        {{Enderman},                   1,  4, {{Health, 0, BE32}}, {0}},
        {{Slime},                      1,  5, {{Health, 0, BE32}, {N0, 4, Byte}}, {0}},
        {{Spider},                     1,  0, {{Health, 0, LE32, 1, 1}, {N0, 0, BE32, U, U}, {Text, 4, Chars6, U, U}}, {0}},
        {{Creeper},                    1,  6, {{N0, 0, Byte}, {N1, 1, Byte}, {Health, 2, LE32, 1, 1}}, {0, 0}},
        {{Cow, Rabbit},                2,  6, {{Age, 0, LE16, 1, 2}, {Health, 2, LE32, 2, 2}}},
        {{Pig},                        2, 10, {{Age, 0, BE16, 1, 2}, {N0, 2, BE32, 1, 2}, {Health, 6, LE32, 2, 2}}, {0}},
        {{Chicken},                    2, 10, {{N0, 0, BE32, 0, 0}, {N0, 0, BE32, U, U}, {N0, 0, LE32, 1, 2},
                                               {Age, 4, LE16, 1, 2}, {Health, 6, LE32, 2, 2}}, {0}},
        {{Sheep},                      3, 12, {{N2, 0, BE32, 0, 1}, {N2, 0, BE32, U, U}, {N2, 0, LE32, 2, 3},
                                               {N0, 4, Byte, 0, 3}, {N0, 4, Byte, U, U}, {N1, 5, Byte, 0, 3},
                                               {N1, 5, Byte, U, U}, {Age, 6, LE16, 2, 3}, {Health, 8, LE32, 3, 3}}, {0, 0, 0}},
        {{Wolf},                       3,  0, {{N0, 0, BE32}, {Text, 4, Chars6}, {Age, 10, LE16, 1}, {Health, 12, LE32, 2},
                                               {N1, 16, LE32, 3}}, {0, 0}},
        {{Ocelot},                     4, 24, {{N0, 0, BE32}, {Text, 4, Chars6}, {Age, 10, LE16, 1}, {Health, 12, LE32, 2},
                                               {N1, 16, LE32, 3}, {N2, 20, LE32, 4}}, {0, 0, -1}},
        {{Horse, Elephant},            5,  0, {{N0, 0, BE32, 0, 0}, {N1, 4, BE32, 0, 0}, {Text, 8, Chars6, 0, 0},
                                               {N0, 0, Byte, 1}, {N1, 1, Byte, 1}, {Text, 2, Chars6, 1}, {Age, 8, LE16, 2},
                                               {Health, 10, LE32, 3}, {N2, 14, LE16, 4}, {N3, 16, LE16, 5}}, {0, 0, 0, 0}},
        {{PeacefulFish},               1,  8, {{N0, 0, BE32}, {Health, 4, LE32, 1, 1}}, {0}},
        {{AggressiveFish},             1, 14, {{N0, 0, BE32}, {Text, 4, Chars6}, {Health, 10, LE32, 1, 1}}, {0}},
        {{PrimedTNT},                  0,  1, {{N0, 0, Byte}}, {0}},
        {{CartTNT},                    0,  2, {{N0, 0, BE16}}, {0}},
        {{Blueprint},                  0, 20, {{N0, 0, LE32}, {N1, 4, LE32}, {Text, 8, Chars12}}, {0, 0}},
    };
    // clang-format on
    return bodies;
}

// The first row that lists the kind wins, so a kind belongs in one row only. The pointer leads
// into the static table and stays valid. Null means that the kind has no fixed layout.
const FixedBody* FixedBodyOf(EntityId id) {
    for (const FixedBody& body : FixedBodies())
        if (std::ranges::count(body.Kinds, id) > 0) return &body;
    return nullptr;
}

// The default is meant for LE32. The Chars forms must not come here, as they would be written as a
// number of four bytes.
void SaveNumber(ByteWriter& writer, Form form, int32_t number) {
    switch (form) {
        case Byte: writer.Byte(number); break;
        case BE16: writer.Int16(number); break;
        case LE16: writer.Int16LowFirst(number); break;
        case BE32: writer.Int32(number); break;
        default: writer.Int32LowFirst(number);
    }
}

int32_t LoadNumber(ByteReader& reader, Form form) {
    switch (form) {
        case Byte: return reader.Byte();
        case BE16: return reader.Int16();
        case LE16: return reader.Int16LowFirst();
        case BE32: return reader.Int32();
        default: return reader.Int32LowFirst();
    }
}

// Bits that form an infinity or a NaN give 0, so that later arithmetic on the health doesn't carry
// them on.
float LoadHealth(ByteReader& reader, Form form) {
    const float health = std::bit_cast<float>(LoadNumber(reader, form));
    return std::isfinite(health) ? health : 0;
}

// The low byte of each character's code, then zeros.
void SaveCharacters(ByteWriter& writer, Form form, std::string_view utf8) {
    std::vector<uint8_t> codes;
    for (char byte : utf8) {
        // Each continuation byte shifts six more bits in, and the cast drops what lies above the
        // low eight. An e with an acute accent is C3 A9: C3 is pushed, then C3 << 6 | 29 is 30E9,
        // which leaves E9.
        if ((byte & 0xC0) == 0x80 && !codes.empty())
            codes.back() = uint8_t(codes.back() << 6 | (byte & 0x3F));
        else
            codes.push_back(uint8_t(byte));
    }
    // Cuts as well as pads: Chars6 keeps the first six characters of a longer text.
    codes.resize(size_t(SizeOfForm[form]));
    writer.Bytes(codes);
}

// Turns each code back into UTF-8: E9 becomes C3 (C0 | 3) and A9 (E9 & BF). Characters above FF
// don't come back, since just their low byte was stored.
std::string LoadCharacters(ByteReader& reader, Form form) {
    std::string utf8;
    for (uint8_t code : reader.Bytes(SizeOfForm[form])) {
        if (code >= 0x80) utf8 += char(0xC0 | code >> 6);
        utf8 += char(code >= 0x80 ? code & 0xBF : code);
    }
    // Drops the padding. If there are only zeros, find_last_not_of gives npos, and npos + 1 is 0,
    // so the whole text goes. Zeros between characters stay.
    return utf8.erase(utf8.find_last_not_of('\0') + 1);
}

// A missing entry counts as 0, so a record with too few numbers still fills its whole layout.
int32_t EntryOf(const EntityData& entity, size_t entry) {
    return entry < entity.AdditionalData.size() ? entity.AdditionalData[entry] : 0;
}

// The fields of the written version follow each other without gaps.
void SaveFixed(ByteWriter& writer, const FixedBody& body, const EntityData& entity) {
    for (const BodyField& field : body.Fields) {
        if (!field.IsIn(body.Version)) continue;
        switch (field.What) {
            case Health: SaveNumber(writer, field.How, std::bit_cast<int32_t>(entity.HealF)); break;
            case Age: SaveNumber(writer, field.How, entity.AgeLove); break;
            case Text: SaveCharacters(writer, field.How, entity.StrData); break;
            // N0 to N3 have the values 0 to 3, so What itself is the index. They must stay at the
            // front of the enum.
            default: SaveNumber(writer, field.How, EntryOf(entity, field.What));
        }
    }
}

// Each field is read through a copy of the reader, so its offset counts from the start of the body
// and gaps do no harm. The reader itself moves once, at the end, past the farthest field or
// LeastSize, whichever is more. A chicken of version 1 has fields up to byte 6, yet 10 bytes are
// passed if they are there.
void LoadFixed(ByteReader& reader, const FixedBody& body, uint8_t version, EntityData& entity) {
    int size = body.LeastSize;
    for (const BodyField& field : body.Fields) {
        if (!field.IsIn(version)) continue;
        ByteReader at = reader;
        at.Skip(field.Offset);
        size = std::max(size, field.End());
        switch (field.What) {
            case Health: entity.HealF = LoadHealth(at, field.How); break;
            case Age: entity.AgeLove = int16_t(LoadNumber(at, field.How)); break;
            case Text: entity.StrData = LoadCharacters(at, field.How); break;
            default:
                // Entries that this version lacks keep the row's start value: an ocelot of version
                // 3 has no N2 and gets -1 there. The test for empty keeps a later entry from
                // wiping the earlier ones.
                if (entity.AdditionalData.empty()) entity.AdditionalData = body.Numbers;
                entity.AdditionalData.at(field.What) = LoadNumber(at, field.How);
        }
    }
    // The body of an early version may end with its last field.
    reader.Skip(std::min(size, reader.Remaining()));
}

// --- The others

enum TraderVersion : uint8_t { WithTrades = 1, WithHealth, WithAge };

// Rests on the order of EntityId: a kind inserted between Farmer and Leatherworker would count as
// a trader.
bool IsTraderKind(EntityId id) {
    return (id >= EntityId::Farmer && id <= EntityId::Leatherworker) || id == EntityId::TraderBaby;
}

void SaveTrader(ByteWriter& writer, const EntityData& trader) {
    writer.Byte(EntryOf(trader, 0)).Int32LowFirst(EntryOf(trader, 1)).Float(trader.HealF);
    SafeKindSerializer::WriteBargains(writer, trader);
    writer.Int16(trader.AgeLove);
}

// Version 0 has no body. Health lies between the numbers and the bargains, age behind them, so the
// tests must stay in this order. The braces evaluate their reads from left to right, as the layout
// needs.
void LoadTrader(ByteReader& reader, uint8_t version, EntityData& trader) {
    if (version < WithTrades) return;
    trader.AdditionalData = {reader.Byte(), reader.Int32LowFirst()};
    if (version >= WithHealth) trader.HealF = LoadHealth(reader, LE32);
    SafeKindSerializer::ReadBargains(reader, trader);
    if (version >= WithAge) trader.AgeLove = reader.Int16();
}

void SaveZombieTrader(ByteWriter& writer, const EntityData& zombie) {
    ItemSerializer::SerializeFloat(writer, zombie.HealF);
    writer.Int32(zombie.AdditionalData.size());
    for (int32_t number : zombie.AdditionalData) writer.Int32(number);
}

// The record carries its own count, so AdditionalData comes back as long as it was saved, without
// start values from a table.
void LoadZombieTrader(ByteReader& reader, EntityData& zombie) {
    zombie.HealF = LoadHealth(reader, BE32);
    zombie.AdditionalData.resize(size_t(reader.Count(sizeof(int32_t))));
    for (int32_t& number : zombie.AdditionalData) number = reader.Int32();
}

// Both kinds write two texts, since LoadRiders reads two; the second of a cart is empty.
void SaveRiders(ByteWriter& writer, const EntityData& vehicle) {
    ItemSerializer::SerializeString(writer, vehicle.StrData);
    ItemSerializer::SerializeString(writer, vehicle.Id == EntityId::Boat ? vehicle.StrData2 : "");
}

// The second text goes behind the first, not into StrData2: "A" and "B" give "A;B". An empty
// second adds no semicolon.
void LoadRiders(ByteReader& reader, EntityData& vehicle) {
    vehicle.StrData = ItemSerializer::DeserializeString(reader);
    if (const std::string second = ItemSerializer::DeserializeString(reader); !second.empty())
        vehicle.StrData += ";" + second;
}

// The freight is a whole tile record inside that of the entity: TileCfg::Size bytes of header,
// then the tail. The backpack is created even when no stacks follow.
void LoadFreight(ByteReader& reader, EntityData& cart) {
    const TileCfg header = Item::Deserialize_TC(reader.Bytes(TileCfg::Size));
    cart.backpack = std::make_shared<Backpack>();
    LegacyTileRecords::Deserialize_U(header, reader, *cart.backpack);
}

}  // namespace

uint8_t Save(ByteWriter& writer, const EntityData& entity) {
    if (const FixedBody* body = FixedBodyOf(entity.Id)) {
        SaveFixed(writer, *body, entity);
        return body->Version;
    }
    if (IsTraderKind(entity.Id)) {
        SaveTrader(writer, entity);
        return WithAge;
    }
    switch (entity.Id) {
        case EntityId::ZombieTrader:
        case EntityId::ZombieTraderBaby: SaveZombieTrader(writer, entity); return 1;
        case EntityId::Boat:
        case EntityId::Cart: SaveRiders(writer, entity); return 0;
        case EntityId::CartChest:
            LegacyTileRecords::Serialize_U(writer, ItemId::Chest, entity.backpack.get());
            return 0;
        case EntityId::CartHopper:
            LegacyTileRecords::Serialize_U(writer, ItemId::Hopper, entity.backpack.get());
            return 0;
        // Nothing is written for these kinds, and Load reads nothing for them whatever the
        // version.
        default: return 1;
    }
}

void Load(ByteReader& reader, uint8_t version, EntityData& entity) {
    // Comes first, so that an age read from the body has the last word.
    SafeKindSerializer::AssumeAge(entity);
    if (const FixedBody* body = FixedBodyOf(entity.Id)) return LoadFixed(reader, *body, version, entity);
    if (IsTraderKind(entity.Id)) return LoadTrader(reader, version, entity);
    switch (entity.Id) {
        case EntityId::ZombieTrader:
        case EntityId::ZombieTraderBaby: return LoadZombieTrader(reader, entity);
        case EntityId::Boat:
        case EntityId::Cart: return LoadRiders(reader, entity);
        case EntityId::CartChest:
        case EntityId::CartHopper: return LoadFreight(reader, entity);
        default: return;
    }
}

// Appends just what is missing: a sheep with {7} ends up with {7, 0, 0}. This matters when the
// loaded version had no N field, as for a spider of version 1, because LoadFixed then doesn't
// touch AdditionalData. Kinds outside the table stay as they are.
void CompleteNumbers(EntityData& entity) {
    const FixedBody* body = FixedBodyOf(entity.Id);
    std::vector<int32_t>& numbers = entity.AdditionalData;
    while (body && numbers.size() < body->Numbers.size()) numbers.push_back(body->Numbers[numbers.size()]);
}

}  // namespace Vantor::Cubora::LegacyEntityBodies
