/*
 * Turns items, blocks and tile entities into bytes and back. The Serialize overloads that return a
 * byte vector go through BytesOf, which runs the overload with a writer on a fresh one, so each
 * layout is written in a single place. A Deserialize must read the fields in the order and widths
 * of its Serialize, as the bytes carry no field names.
 */
#include "shared/messages/MinigameRecords.h"

#include <cstdio>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

// The pack is empty for records without versions and holds one byte for MinigameBlock.
template <class Record, class... Version>
static std::vector<uint8_t> BytesOf(const Record& record, Version... version) {
    ByteWriter writer;
    record.Serialize(writer, version...);
    return writer.Take();
}

std::vector<uint8_t> MinigameItem::Serialize() const {
    return BytesOf(*this);
}

void MinigameItem::Serialize(ByteWriter& writer) const {
    writer.Int16(ItemId).Byte(DecorId).Byte(PotionLvl).Int32(StackCount).Int32(MaxStackCount);
    // With the count the fixed part is complete at 16 bytes, which is LeastSize. Three
    // enchantments make it 16 + 2 * 3 = 22.
    writer.Int32(Enchants.size());
    for (auto [type, level] : Enchants) writer.Byte(type).Byte(level);
}

void MinigameItem::Deserialize(ByteReader& reader) {
    ItemId = reader.Int16<Orbweave::ItemId>();
    DecorId = reader.Byte();
    PotionLvl = reader.Byte();
    StackCount = reader.Int32();
    MaxStackCount = reader.Int32();
    Enchants.clear();
    for (int32_t left = reader.Count(2); left > 0; --left) {
        // The type is read in a statement of its own, since C++ leaves the evaluation order of
        // call arguments open and the level must come second.
        auto type = reader.Byte<EnchantmentType>();
        if (!Enchants.emplace(type, reader.Byte()).second)
            throw ArgumentError("Enchantment " + std::to_string(static_cast<int>(type)) + " comes twice");
    }
}

std::vector<uint8_t> MinigameBlockData::Serialize() const {
    return BytesOf(*this);
}

void MinigameBlockData::Serialize(ByteWriter& writer) const {
    writer.Byte(ItemId).Byte(StateData).Byte(DecorId).Byte(HeightWidth);
    writer.Byte(DirectionsFalling).Byte(AdditionalData).Byte(ExtraData).Byte(ContentData);
}

void MinigameBlockData::Deserialize(ByteReader& reader) {
    for (uint8_t* byte :
         {&ItemId, &StateData, &DecorId, &HeightWidth, &DirectionsFalling, &AdditionalData, &ExtraData, &ContentData})
        *byte = reader.Byte();
}

std::string MinigameBlockData::ToString() const {
    // The labels take 101 characters and eight values of up to three digits another 24, so with
    // the final zero at most 126 bytes are needed.
    char text[192];
    std::snprintf(text, sizeof text,
                  "Item id=%d, State=%d, Decor id=%d, Height width=%d, Directions=%d, Additional data=%d, "
                  "Extra data=%d, Content data=%d",
                  ItemId, StateData, DecorId, HeightWidth, DirectionsFalling, AdditionalData, ExtraData, ContentData);
    return text;
}

bool operator==(const MinigameBlockData& a, const MinigameBlockData& b) {
    if (a.ItemId == 0 && b.ItemId == 0) return true;
    return a.ItemId == b.ItemId && a.StateData == b.StateData && a.DecorId == b.DecorId &&
           a.HeightWidth == b.HeightWidth && a.DirectionsFalling == b.DirectionsFalling &&
           a.AdditionalData == b.AdditionalData && a.ExtraData == b.ExtraData && a.ContentData == b.ContentData;
}

// ItemId is declared before Data and thus initialized first, while the vector still has its bytes.
// An empty vector makes at() throw std::out_of_range.
MinigameTileEntityData::MinigameTileEntityData(std::vector<uint8_t> data) : ItemId(data.at(0)), Data(std::move(data)) {}

MinigameTileEntityData& MinigameTileEntityData::Serialize(uint8_t itemId, std::string_view text) {
    Data = ByteWriter(text.size() + 5).Byte(itemId).Text(text).Take();
    return *this;
}

std::string MinigameTileEntityData::Deserialize() const {
    return ByteReader(Data, 1).Text();
}

int32_t MinigameBlock::SerializationSizeV3() const {
    const size_t payload = TileEntityData ? TileEntityData->Data.size() : 0;
    // With block data and a payload of 5 bytes this gives 8 + 8 + 5 = 21.
    return LeastSize + (BlockData ? MinigameBlockData::Size : 0) + static_cast<int32_t>(payload);
}

std::vector<uint8_t> MinigameBlock::Serialize(uint8_t version) const {
    return BytesOf(*this, version);
}

void MinigameBlock::Serialize(ByteWriter& writer, uint8_t version) const {
    if (version < WithoutPosition) writer.Position(WorldPos);
    writer.Int32(BlockData ? MinigameBlockData::Size : 0);
    if (BlockData) BlockData->Serialize(writer);
    // A missing tile entity and one with empty Data both go out as an empty block, and both come
    // back as none.
    writer.Block(TileEntityData ? std::span<const uint8_t>(TileEntityData->Data) : std::span<const uint8_t>());
}

void MinigameBlock::Deserialize(ByteReader& reader, uint8_t version) {
    if (version < WithoutPosition) WorldPos = reader.Position3();
    // Cleared first, because a reused record must not keep the block data of an earlier read.
    BlockData.reset();
    if (reader.Int32() != 0) BlockData.emplace().Deserialize(reader);
    TileEntityData.reset();
    std::vector<uint8_t> payload = reader.Block();
    // The constructor takes the first byte as the block kind, so an empty payload must not reach
    // it.
    if (!payload.empty()) TileEntityData.emplace(std::move(payload));
}

}  // namespace Vantor::Orbweave
