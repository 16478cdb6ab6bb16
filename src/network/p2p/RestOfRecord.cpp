/*
 * Packs what a player's regular state leaves out of his record into bytes, and merges such bytes
 * back into a record. Write blanks the fields that travel otherwise, and Read fills them in from
 * the record it is given, both through CopyOthers. The stacks travel in the inventory field that
 * this frees.
 */
#include "network/p2p/RestOfRecord.h"

#include "frame/services/IServiceLocator.h"
#include "network/transport/KnownValue.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/PlayerSerializer.h"

namespace Vantor::Cubora {

namespace {

// Goes out as the first byte. Read takes nothing from bytes that begin with another.
constexpr uint8_t Version = 1;
constexpr size_t MostBytes = LastNetworkData::MostBytes;

// What a state tells by itself, and what is the host's to know.
void CopyOthers(const PlayerData& from, PlayerData& to) {
    to.PlayerId = from.PlayerId;
    to.PlayerMobs = from.PlayerMobs;
    to.PlayerRotation = from.PlayerRotation;
    ForEachToldValue([&](auto value, auto) { to.*value = from.*value; });
    to.InventoryItems = from.InventoryItems;
    to.ArmorItems = from.ArmorItems;
}

std::vector<uint8_t> Coded(const PlayerData& rest) {
    ByteWriter writer;
    writer.Byte(Version);
    PlayerSerializer(IServiceLocator::Current()).Serialize(rest, writer);
    return writer.Take();
}

}  // namespace

std::vector<uint8_t> RestOfRecord::Write(const PlayerData& record, std::vector<ItemData> stacks) {
    const size_t told = decltype(RelayPlayerData::InventoryItems)::Length;
    // Stacks without metadata in the told slots are blanked, not erased, so that the later ones
    // keep their index.
    for (size_t i = 0; i < std::min(told, stacks.size()); i++)
        if (!stacks[i].MetaData) stacks[i] = ItemData::Undefined;
    while (!stacks.empty() && SameForOthers(stacks.back(), ItemData::Undefined)) stacks.pop_back();

    PlayerData rest = record;
    CopyOthers(PlayerData(0), rest);
    rest.InventoryItems = std::move(stacks);
    std::vector<uint8_t> bytes = Coded(rest);
    if (bytes.size() > MostBytes) {
        rest.EnchantmentTables.clear();
        bytes = Coded(rest);
    }
    // Last among the stacks is what lies around him.
    for (; bytes.size() > MostBytes && !rest.InventoryItems.empty(); bytes = Coded(rest))
        rest.InventoryItems.resize(rest.InventoryItems.size() * 7 / 8);
    return bytes;
}

std::vector<ItemData> RestOfRecord::Read(const std::vector<uint8_t>& bytes, PlayerData& record) {
    if (bytes.empty() || bytes[0] != Version) return {};
    ByteReader reader(bytes, 1);
    const auto rest = PlayerSerializer(IServiceLocator::Current()).Deserialize(reader);
    if (!reader.AtEnd()) throw FormatError("The rest of a record is longer than itself");
    // Taken out before CopyOthers puts the record's own inventory in their place.
    std::vector<ItemData> stacks = std::move(rest->InventoryItems);
    for (const ItemData& stack : stacks) KnownValue<ItemId>(int64_t(stack.ItemId));
    CopyOthers(record, *rest);
    // Replaced only after all the checks, so an exception above leaves the record as it was.
    record = std::move(*rest);
    return stacks;
}

}  // namespace Vantor::Cubora
