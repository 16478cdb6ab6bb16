/*
 * Stores a player as one continuous record and reads it back. Both directions go through version,
 * id, places, condition, belongings and creatures in the same order; the fields have no tags, so a
 * change on one side needs its match on the other. Items, enchantment tables and quests go through
 * the save manager, creatures through EntitySerializerExtensions. The version at the front decides
 * how the items and creatures of older records are read.
 */
#include "world/persistence/PlayerSerializer.h"

#include "entities/EntityData.h"
#include "frame/records/FixedConstants.h"
#include "frame/services/IServiceLocator.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/legacy/ChunkSerializer.h"

namespace Vantor::Cubora {

namespace {

// Serialize writes only this version, while Deserialize also takes older ones. A change of the
// layout needs a higher number here and a branch for the old form in the readers.
constexpr int PlayerRecordVersion = 4;
// The versions that brought them.
constexpr int WithEntityRecords = 2, WithItemRecords = 3, WithItemMetaData = 4;
// A plain number, such as a hotbar id, takes just these 4 bytes, so the bound handed to Count
// mustn't be higher.
constexpr int32_t LeastElementBytes = 4;

void WriteList(ByteWriter& writer, const auto& list, auto write) {
    writer.Int32(list.size());
    for (const auto& element : list) write(element);
}

// Appends to what the list already holds, so it suits lists that start out empty.
void ReadList(ByteReader& reader, auto& list, auto read) {
    for (int32_t count = reader.Count(LeastElementBytes); count > 0; count--) list.push_back(read());
}

void WritePlaces(ByteWriter& writer, const PlayerData& player) {
    writer.Position(player.SpawnPosition).Position(player.PreviousSpawnPosition);
    writer.Position(player.PreviousPlayerSafePosition).Position(player.RespawnPosition).Position(player.PortalPosition);
    // Only two of the angles are stored; the reader sets the third to 0.
    writer.Float(player.PlayerRotation.x).Float(player.PlayerRotation.y);
}

void ReadPlaces(ByteReader& reader, PlayerData& player) {
    player.SpawnPosition = reader.Position3();
    player.PreviousSpawnPosition = reader.Position3();
    player.PreviousPlayerSafePosition = reader.Position3();
    player.RespawnPosition = reader.Position3();
    player.PortalPosition = reader.Position3();
    // Braces evaluate their elements from left to right, so x is read before y. As arguments in
    // parentheses the two reads would have no fixed order.
    player.PlayerRotation = {reader.Float(), reader.Float(), 0};
}

void WriteCondition(ByteWriter& writer, const PlayerData& player) {
    writer.Float(player.HealthLevel).Float(player.TotalExperience).Int32(player.FoodLevel);
    writer.Float(player.ExhaustionLevel).Float(player.SaturationLevel).Float(player.Absorption);
    // IsFlying, like TeleportationIsInProgress below, takes a full 32 bits, and the reader has to
    // take as many.
    writer.Int32(player.ArmorLevel).Int32(player.OxygenLevel).Int32(player.IsFlying);
    writer.Int32(int32_t(player.DimensionType)).Int32(player.TeleportationIsInProgress);
    const DeathData& death = player.LastDeathData;
    writer.Position(death.WorldPos).Position(death.ChunkPos);
    writer.Int32(death.DimensionType).Int32(death.DamageType).Int32(death.DeathCount);
}

void ReadCondition(ByteReader& reader, PlayerData& player) {
    player.HealthLevel = reader.Float();
    player.TotalExperience = reader.Float();
    player.FoodLevel = reader.Int32();
    player.ExhaustionLevel = reader.Float();
    player.SaturationLevel = reader.Float();
    player.Absorption = reader.Float();
    player.ArmorLevel = reader.Int32();
    player.OxygenLevel = reader.Int32();
    player.IsFlying = reader.Int32();
    player.DimensionType = reader.Int32<DimensionType>();
    player.TeleportationIsInProgress = reader.Int32();
    // This too relies on the left-to-right order of braces: world position, chunk position,
    // dimension, damage type, count.
    player.LastDeathData = {reader.Position3(), reader.Position3(), reader.Int32<DimensionType>(),
                            reader.Int32<DamageType>(), reader.Int32()};
}

void WriteBelongings(ByteWriter& writer, const PlayerData& player, ISaveManager& saver) {
    auto number = [&](int32_t value) { writer.Int32(value); };
    // The item version isn't stored in the record; the reader derives it from the player's
    // version. A new item version therefore needs a new PlayerRecordVersion, or records already
    // stored as version 4 would be read in the wrong layout.
    auto item = [&](const ItemData& data) { saver.SerializeItem(data, writer, Constants::ItemSerializerVersion); };
    WriteList(writer, player.InventoryItems, item);
    WriteList(writer, player.EnchantmentTables,
              [&](const auto& table) { saver.SerializeEnchantmentTableRecords(table, writer); });
    WriteList(writer, player.HotbarIds, number);
    WriteList(writer, player.ArmorItems, item);
    WriteList(writer, player.ActiveQuests, [&](const QuestData& quest) { saver.SerializeQuest(quest, writer); });
    WriteList(writer, player.CompletedQuests, number);
    WriteList(writer, player.UncollectedQuestsGold, number);
    writer.Int32(player.SelectedId);
    WriteList(writer, player.Effects, [&](const PotionData& effect) {
        writer.Int32(effect.PotionType).Int32(effect.Lvl).Int64(effect.Duration).Int64(effect.FullDuration);
    });
    writer.Int32(player.FireDuration);
}

void ReadBelongings(ByteReader& reader, PlayerData& player, ISaveManager& saver, int version) {
    auto number = [&] { return reader.Int32(); };
    // A record of version 2 has its items read by the legacy reader, one of version 3 as item
    // version 1 without metadata, and one of version 4 as the current item version.
    auto item = [&] {
        if (version < WithItemRecords) return saver.LegacyDeserializeItem(reader);
        return saver.DeserializeItem(reader, version < WithItemMetaData ? 1 : Constants::ItemSerializerVersion);
    };
    ReadList(reader, player.InventoryItems, item);
    ReadList(reader, player.EnchantmentTables, [&] { return saver.DeserializeEnchantmentTableRecords(reader); });
    ReadList(reader, player.HotbarIds, number);
    const auto pieces = static_cast<size_t>(reader.Count(LeastElementBytes));
    // The armor slots exist already, so the pieces are put in by index instead of being appended.
    // More pieces than slots make at() throw, which Deserialize reports as a damaged record.
    for (size_t slot = 0; slot < pieces; slot++) player.ArmorItems.at(slot) = item();
    ReadList(reader, player.ActiveQuests, [&] { return saver.DeserializeQuest(reader); });
    ReadList(reader, player.CompletedQuests, number);
    ReadList(reader, player.UncollectedQuestsGold, number);
    player.SelectedId = reader.Int32();
    ReadList(reader, player.Effects, [&] {
        // The braces keep the four reads in the order in which they were written.
        return PotionData{reader.Int32<PotionType>(), reader.Int32(), reader.Int64(), reader.Int64()};
    });
    player.FireDuration = reader.Int32();
}

void ReadCompanions(ByteReader& reader, PlayerData& player, IServiceLocator& container, int version) {
    // Both readers append EntityData, while the player holds the buffer form, so the creatures are
    // collected here and converted at the end. If one of them throws, none reaches the player.
    std::vector<EntityData> creatures;
    for (int32_t count = reader.Count(LeastElementBytes); count > 0; count--) {
        // Records of version 1 hold creatures in the form of the legacy chunk files.
        if (version < WithEntityRecords) {
            container.SaveManager()->LegacyChunkSerializer().DeserializeMobEntityData(reader, creatures);
        } else if (!EntitySerializerExtensions::Deserialize(reader, creatures, container)) {
            // False means that the bytes ended too early, so the rest of the list can't be read. A
            // creature that is merely unreadable is left out without coming here.
            throw FormatError("The record ends inside a player's creature");
        }
    }
    for (const EntityData& creature : creatures) player.PlayerMobs.push_back(creature.ToBuf());
}

}  // namespace

void PlayerSerializer::Serialize(const PlayerData& player, ByteWriter& writer) {
    writer.Int16(PlayerRecordVersion).Text(player.PlayerId);
    WritePlaces(writer, player);
    WriteCondition(writer, player);
    WriteBelongings(writer, player, *_container.SaveManager());
    // Each creature is framed like an entity in a chunk, so one that can't be serialized becomes
    // an empty block and the count still holds.
    WriteList(writer, player.PlayerMobs, [&](const EntityDataBuf& creature) {
        EntitySerializerExtensions::Serialize(EntityData::FromBuf(creature), writer, _container);
    });
}

std::shared_ptr<PlayerData> PlayerSerializer::Deserialize(ByteReader& reader) {
    auto player = std::make_shared<PlayerData>(Constants::ArmorCount);
    const int version = reader.Int16();
    player->PlayerId = reader.Text();
    // Places and condition are read outside the try: when they fail, the exception passes through
    // unchanged and no player is handed over.
    ReadPlaces(reader, *player);
    ReadCondition(reader, *player);
    try {
        ReadBelongings(reader, *player, *_container.SaveManager(), version);
        ReadCompanions(reader, *player, _container, version);
    } catch (const std::exception& error) {
        // The exception takes the player along with what was read before the failure, so that the
        // catcher can still use it. If the quests fail, for example, the inventory and the armor
        // are already in it.
        throw DamagedPlayerRecord(error.what(), std::move(player));
    }
    return player;
}

}  // namespace Vantor::Cubora
