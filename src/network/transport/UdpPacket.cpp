#include "network/transport/UdpPacket.h"

#include <algorithm>
#include <cmath>

#include "network/transport/KnownValue.h"
#include "shared/util/Errors.h"
#include "world/persistence/WorldRecord.h"

namespace Vantor::Cubora {

namespace {

constexpr int32_t EnchantmentSize = 8;
constexpr int32_t HighestEnchantment = 255;
// No item of the game has more: an anvil takes names of 30 letters, furniture of 40. The rest is left out: were the
// event refused, its own sender would wait for it, who may have found such an item.
constexpr size_t MostEnchantments = 64, LongestItemName = 256;

// Letters beyond the first 65,536 count twice.
size_t LettersOf(const std::string& text) {
    size_t letters = 0;
    for (char c : text) {
        const auto byte = static_cast<uint8_t>(c);
        letters += ((byte & 0xC0) != 0x80) + (byte >= 0xF0);
    }
    return letters;
}

template <class Vector>
void ReadVector(ByteReader& reader, Vector& value) {
    Vector read;
    for (float* each : {&read.x, &read.y, &read.z}) {
        Read(reader, *each);
        if (std::abs(*each) > WorldRecord::FarthestPlace) throw FormatError("A place outside of any world");
    }
    value = read;
}

}  // namespace

void UdpPacket::Write(float value) {
    Write(__builtin_bswap32(std::bit_cast<uint32_t>(value)));
}
void UdpPacket::Write(Vector3f value) {
    for (float each : {value.x, value.y, value.z}) Write(each);
}
void UdpPacket::Write(Engine::Vector3 value) {
    for (float each : {value.x, value.y, value.z}) Write(each);
}
void UdpPacket::Write(Vector3i value) {
    for (int32_t each : {value.x, value.y, value.z}) Write(each);
}

void UdpPacket::Write(const Guid& value) {
    Grow(sizeof value);
    _position += static_cast<size_t>(ByteConverter::ToByteArray(value, _bytes, Offset()));
}

void UdpPacket::Write(const std::string& value) {
    Grow(sizeof(int32_t) + std::max(value.size(), 2 * LettersOf(value)));
    Write(static_cast<int32_t>(value.size()));
    _position += static_cast<size_t>(ByteConverter::ToByteArray(value, _bytes, Offset()));
}

void UdpPacket::Write(const std::vector<uint8_t>& value) {
    Grow(sizeof(int32_t) + value.size());
    Write(static_cast<int32_t>(value.size()));
    _position += static_cast<size_t>(ByteConverter::ToByteArray(value, _bytes, Offset()));
}

void UdpPacket::Write(const ItemData& item) {
    Write(item.ItemId);
    Write(item.DecorId);
    Write(item.BackpackId);
    Write(item.StackCount);
    Write(item.Durability);
    Write(item.IsBlock);
    Write(item.Experience);
    Write(item.WorkPenalty);
    Write(item.ItemName);
    Write(item.PotionLvl);
    Write(static_cast<int32_t>(item.Enchantments.size()));
    for (const EnchantElement& each : item.Enchantments) {
        Write(static_cast<int32_t>(each.EnchantmentType));
        Write(each.Level);
    }
}

void Read(ByteReader& reader, ItemData& item) {
    ItemData read;
    read.ItemId = KnownValue<ItemId>(reader.Int16());
    Read(reader, read.DecorId);
    Read(reader, read.BackpackId);
    Read(reader, read.StackCount);
    Read(reader, read.Durability);
    Read(reader, read.IsBlock);
    Read(reader, read.Experience);
    Read(reader, read.WorkPenalty);
    read.ItemName = reader.Text();
    if (read.ItemName.size() > LongestItemName) read.ItemName.clear();
    Read(reader, read.PotionLvl);
    const int32_t enchantments = reader.Int32();
    if (enchantments > reader.Remaining() / EnchantmentSize) throw FormatError("An item's enchantments are cut off");
    for (int32_t i = 0; i < enchantments; ++i) {
        const auto type = KnownValue<EnchantmentType>(static_cast<uint8_t>(reader.Int32()));
        const int32_t level = std::clamp(reader.Int32(), 0, HighestEnchantment);  // some count drops by it
        if (read.Enchantments.size() < MostEnchantments)
            read.Enchantments.push_back({.Level = level, .EnchantmentType = type});
    }
    item = std::move(read);
}

void Read(ByteReader& reader, float& value) {
    const float read = reader.Float();
    if (!std::isfinite(read)) throw FormatError("A float that is no number");
    value = read;
}
void Read(ByteReader& reader, Vector3f& value) {
    ReadVector(reader, value);
}
void Read(ByteReader& reader, Engine::Vector3& value) {
    ReadVector(reader, value);
}
void Read(ByteReader& reader, Vector3i& value) {
    value = reader.Position3();
}
void Read(ByteReader& reader, Guid& value) {
    value = reader.Id();
}
void Read(ByteReader& reader, std::string& value) {
    const int32_t length = reader.Int32();
    if (length > LongestText) throw FormatError("A text of " + std::to_string(length) + " bytes");
    value = reader.TextBytes(length);
}
void Read(ByteReader& reader, std::vector<uint8_t>& value) {
    value = reader.Block();
}

}  // namespace Vantor::Cubora
