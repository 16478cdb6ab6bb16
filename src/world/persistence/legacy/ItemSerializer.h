#pragma once
#include <memory>
#include <string>

#include "engine/maths/Maths.h"
#include "items/LegacyRecords.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

class Item;
class NbtCompound;

// Stacks as older versions stored them, and the fields that all raw records of those versions share.
// Readers throw for a record that ends early.
class ItemSerializer {
public:
    // Null is written as an empty slot.
    static void Serialize(ByteWriter& writer, const Item* item);  // spare
    static void Serialize_U(ByteWriter& writer, const Item& item);
    // Null for an empty slot, and for a kind or variant that the game doesn't know.
    static std::shared_ptr<Item> Deserialize(ByteReader& reader);
    // The record as it stands; its tail lies in `tailBytes`.
    static ItemCfg Deserialize_U(ByteReader& reader, std::vector<uint8_t>& tailBytes);
    // Null for tags without properties. Throws for a missing tag and for an unknown name.
    static std::shared_ptr<Item> Deserialize(const NbtCompound& tags);

    // With a 16-bit count of bytes; a longer text is cut between two characters.
    static void SerializeString(ByteWriter& writer, std::string_view text);
    static std::string DeserializeString(ByteReader& reader) { return reader.TextBytes(reader.Int16<uint16_t>()); }
    // Its bits, high byte first. What is no number reads as 0.
    static void SerializeFloat(ByteWriter& writer, float value);
    static float DeserializeFloat(ByteReader& reader);
    static void SerializeVector(ByteWriter& writer, Engine::Vector3 vector);
    static Engine::Vector3 DeserializeVector(ByteReader& reader);
};

}  // namespace Vantor::Cubora
