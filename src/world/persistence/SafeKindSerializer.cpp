/*
 * Turns the part of an entity's record that depends on its kind into bytes and back, driven by a
 * table. Of finds the serializer built from a kind's row, and its two methods walk the same list
 * of fields, one writing, one reading. Nothing in the bytes names a field, so the order within a
 * row is the stored format, and the cases of both switches must agree in width. Changing a row
 * changes how records already stored are read, since the reader here ignores the version.
 */
#include "world/persistence/SafeKindSerializer.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "entities/ai/SpawnManagerExtentions.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "player/Backpack.h"
#include "world/persistence/BackpackSerializerExtensions.h"

namespace Vantor::Cubora {

namespace {

// Up to here, a kind without a row has the common part alone.
constexpr EntityId LastOfOld = EntityId::Creebez;

struct KindLayout {
    std::vector<EntityId> kinds;
    std::vector<SafeKindSerializer::Field> fields;
};

// A Pig, for example, takes two bytes of age, four of health and four for its number: ten after
// the common part. The n-th Number or SmallNumber of a row is the n-th entry of AdditionalData, so
// whoever fills that list must keep to the same order.
std::vector<KindLayout> KindLayouts() {
    using enum EntityId;
    using enum SafeKindSerializer::Field;
    // clang-format off
    return {
        {{Zombie, ZombieBaby, Skeleton, BlackSkeleton, Mummy, Mantis, Witch, Ghast, IronGolem, Lion, Scorpion, PolarBear,
          GrizzlyBear, Bird, Eagle, Ghost, PumpkinJack, CookieGood, CookieAngry, Creebez},
                                              {Health}},
        {{CursedFrank},                       {Health, Number}},                       // angry
        {{Enderman, Spider},                  {Number}},                               // angry
        {{Cow, Rabbit},                       {Age, Health}},
        {{Pig},                               {Age, Health, Number}},                  // flags
        {{Chicken},                           {Age, Health, Number}},                  // ticks to the next egg
        {{Sheep},                             {Age, Health, Number, Number, Number}},  // shorn, colour, ticks to wool
        {{Wolf},                              {Age, Health, Number, Number, Text}},    // flags, collar, owner
        // Flags, collar, coat, owner; and flags, temper, armour, coat, owner.
        {{Ocelot},                            {Age, Health, Number, Number, Number, Text}},
        {{Horse, Elephant},                   {Age, Health, Number, Number, Number, Number, Text}},
        {{Creeper},                           {Health, Number, Number}},               // fuse, ignited
        {{PeacefulFish, AggressiveFish},      {Health, Number}},                       // flags
        {{Slime},                             {Health, Number}},                       // size
        {{ZombieTrader, ZombieTraderBaby},    {Health, Numbers}},                      // time to the cure, trade
        {{Farmer, Fisherman, Shepherd, Fletcher, Librarian, Cartographer, Cleric, Armorer, WeaponSmith, ToolSmith,
          Butcher, Leatherworker, TraderBaby},
                                              {SmallNumber, SmallNumber, Health, Bargains, Age}},  // tier, reputation
        {{PrimedTNT, CartTNT},                {Number}},                               // fuse
        {{Cart},                              {Text}},                                 // driver
        {{Boat},                              {Text, SecondText}},                     // driver, passenger
        {{Blueprint},                         {Number, Number, Text}},                 // size, selection, id
        {{CartChest, CartHopper},             {Load}},
        {{Fireball},                          {Direction, Owner}},
        {{Rocket},                            {Number, Direction}},                    // decor
    };
    // clang-format on
}

Engine::Vector3 ReadHeading(ByteReader& reader) {
    // Braces make the three reads run from left to right; as arguments in parentheses they could
    // run in another order and mix up the axes.
    const Engine::Vector3 direction{reader.Float(), reader.Float(), reader.Float()};
    // One check covers all three: a NaN or an infinity in any component carries over into the sum
    // of squares.
    if (!std::isfinite(direction.SqrLength())) throw std::runtime_error("A stored direction is no number");
    return direction;
}

}  // namespace

const SafeKindSerializer& SafeKindSerializer::Of(EntityId id) {
    static const SafeKindSerializer general({Field::Age, Field::Health, Field::Numbers, Field::Text});
    static const auto byKind = [] {
        // Kinds up to LastOfOld start with an empty list of fields, so one without a row writes
        // and reads nothing here.
        std::vector<SafeKindSerializer> serializers(size_t(LastOfOld) + 1);
        for (const KindLayout& layout : KindLayouts()) {
            for (EntityId kind : layout.kinds) {
                // A row beyond the old kinds stretches the list, and the gap gets the general
                // form. If LastOfOld were 10 and a row named kind 13, the list would grow to 14
                // entries, with 11 and 12 general. The maximum keeps a lower kind from cutting it
                // short.
                serializers.resize(std::max(serializers.size(), size_t(kind) + 1), general);
                serializers[size_t(kind)] = SafeKindSerializer(layout.fields);
            }
        }
        return serializers;
    }();
    const auto number = int16_t(id);
    // Negative numbers must go before the cast to size_t, which would make them huge and pass them
    // off as new kinds with the general form.
    if (number < 0 || number == INT16_MAX) throw std::out_of_range("No kind of entity: " + std::to_string(number));
    return size_t(number) < byKind.size() ? byKind[size_t(number)] : general;
}

// A count and the blocked ones, then a count and pairs of bargain and times. Blocked {2, 5} and
// finished {3: 1} give the bytes 2, 2, 5, 1, 3, 1.
void SafeKindSerializer::WriteBargains(ByteWriter& writer, const EntityData& trader) {
    // A count has one byte, so a list is cut at 255 entries. Count and entries must be cut alike,
    // or the reader would take the surplus for the next field: of 300 blocked bargains, 255 are
    // announced and 255 written.
    auto count = [](const auto& list) { return std::min<size_t>(list.size(), UINT8_MAX); };
    writer.Byte(count(trader.BlockedBargains));
    writer.Bytes(std::span(trader.BlockedBargains).first(count(trader.BlockedBargains)));
    writer.Byte(count(trader.FinishedBargains));
    for (const auto& [bargain, times] : trader.FinishedBargains | std::views::take(UINT8_MAX))
        writer.Byte(bargain).Byte(times);
}

void SafeKindSerializer::ReadBargains(ByteReader& reader, EntityData& trader) {
    trader.BlockedBargains = reader.Bytes(reader.Byte());
    for (int left = reader.Byte(); left > 0; left--) {
        const uint8_t bargain = reader.Byte(), times = reader.Byte();
        // For a bargain that occurs twice the first entry stays, and reading goes on in step,
        // since both bytes are consumed already.
        if (!trader.FinishedBargains.emplace(bargain, times).second)
            DebugVantor::LogError("[TraderSerializer] - Double deserialize item '" + std::to_string(bargain) + "'");
    }
    trader.CustomData = {trader.BlockedBargains, trader.FinishedBargains};
}

void SafeKindSerializer::AssumeAge(EntityData& entityData) {
    // A row with Age, such as TraderBaby's, replaces this value with the stored one; ZombieBaby's
    // row has none, so there it stays.
    if (SpawnManagerExtentions::IsBaby(entityData.Id)) entityData.AgeLove = -Constants::ChildPeriod;
}

void SafeKindSerializer::SerializeSpecificData(ByteWriter& writer, const EntityData& entityData) const {
    const std::vector<int32_t>& numbers = entityData.AdditionalData;
    const Engine::Vector3 heading = entityData.vectorsData.empty() ? Engine::Vector3() : entityData.vectorsData[0];
    // Shared by Number and SmallNumber, so that each takes the entry after the last one written: a
    // Sheep's three numbers are entries 0, 1 and 2. Numbers writes the whole list and leaves this
    // alone.
    size_t next = 0;
    for (Field field : _fields) {
        switch (field) {
            case Field::Age: writer.Int16(entityData.AgeLove); break;
            case Field::Health: writer.Float(entityData.HealF); break;
            case Field::Number: writer.Int32(numbers.at(next++)); break;
            case Field::SmallNumber: writer.Byte(numbers.at(next++)); break;
            case Field::Numbers:
                writer.Int32(numbers.size());
                for (int32_t number : numbers) writer.Int32(number);
                break;
            case Field::Text: writer.Text(entityData.StrData); break;
            case Field::SecondText: writer.Text(entityData.StrData2); break;
            case Field::Bargains: WriteBargains(writer, entityData); break;
            case Field::Load: BackpackSerializerExtensions::Serialize(writer, entityData.backpack.get()); break;
            case Field::Direction: writer.Float(heading.x).Float(heading.y).Float(heading.z); break;
            case Field::Owner: writer.Id(entityData.OwnerGuid); break;
        }
    }
}

void SafeKindSerializer::DeserializeSpecificData(ByteReader& reader, uint8_t, EntityData& entityData,
                                                 IServiceLocator&) const {
    AssumeAge(entityData);
    // Number and SmallNumber append, so the list has to be empty when the reading starts;
    // otherwise the stored values land behind the old ones, and the next save writes the wrong
    // entries.
    std::vector<int32_t>& numbers = entityData.AdditionalData;
    for (Field field : _fields) {
        switch (field) {
            case Field::Age: entityData.AgeLove = reader.Int16(); break;
            case Field::Health: entityData.HealF = reader.Float(); break;
            case Field::Number: numbers.push_back(reader.Int32()); break;
            case Field::SmallNumber: numbers.push_back(reader.Byte()); break;
            case Field::Numbers:
                numbers.resize(size_t(reader.Count(sizeof(int32_t))));
                for (int32_t& number : numbers) number = reader.Int32();
                break;
            case Field::Text: entityData.StrData = reader.Text(); break;
            case Field::SecondText: entityData.StrData2 = reader.Text(); break;
            case Field::Bargains: ReadBargains(reader, entityData); break;
            case Field::Load:
                entityData.backpack = std::make_shared<Backpack>();
                BackpackSerializerExtensions::Deserialize(reader, *entityData.backpack);
                break;
            case Field::Direction: entityData.vectorsData = {ReadHeading(reader)}; break;
            case Field::Owner: entityData.OwnerGuid = reader.Id(); break;
        }
    }
}

}  // namespace Vantor::Cubora
