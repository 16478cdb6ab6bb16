/*
 * Stores the blueprints placed in a world as a section of bytes, and reads them back from such
 * bytes or from NBT tags. BlueprintManager handles the time stamp and the list in GameData, while
 * each BlueprintData handles its own fields. Serialize, Deserialize and GetSerializedSize depend
 * on the same fields in the same order, so a change to one needs the others changed too. A stamp
 * decides whether a loaded list replaces the present one, and an instance that fails its checks is
 * left out while the others load.
 */
#include <fmt/format.h>

#include <algorithm>

#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/files/BlueprintFile.h"
#include "common/nbt/NbtTag.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/util/Errors.h"
#include "world/persistence/BlocksSerializerExtensions.h"

namespace Vantor::Cubora {

namespace {

constexpr int16_t InstanceVersion = 2, InstanceWithCells = 2;
// A kind is an item id (4), a decor id (1) and a count (4). A planned cell is a position (12) and
// a flag (1). Reading passes the same numbers to reader.Count, so they must follow any change in
// what is written.
constexpr int32_t KindBytes = 9, PlannedCellBytes = 13, BasementCellBytes = 12, GuidTextBytes = 36;
// The fixed part of an instance is 2 for the version, 12 for the lengths of three texts, 12 for
// Pos, 1 for Direction, and 28 for seven integers: dimension, three list counts, initial count,
// packed size and cell count. That makes 55. The section head is an 8-byte stamp and a 4-byte
// count.
constexpr int32_t InstanceFrameBytes = 55, SectionHeadBytes = 12;
// 536,870,912. Two coordinates within this limit add up to less than 2^30, so such sums can't
// overflow an int32_t.
constexpr int32_t FarthestCorner = 1 << 29;

constexpr const char *BlueprintLastUpdatedTag = "BPL", *BlueprintManagerTag = "BPM", *BlueprintDataTag = "BPD";

// DimType and Direction are cast from raw numbers and may hold values outside their enums, so they
// are tested here along with the position. The size is checked last and bounds what may be
// allocated for cells.
void CheckWhereItStands(const BlueprintData& instance) {
    const auto isNear = [](int32_t coordinate) { return coordinate > -FarthestCorner && coordinate < FarthestCorner; };
    const bool isInWorld = (instance.DimType == DimensionType::Upper || instance.DimType == DimensionType::Nether) &&
                           isNear(instance.Pos.x) && isNear(instance.Pos.y) && isNear(instance.Pos.z);
    if (!isInWorld || instance.Direction > BlueprintRotation::Degree270)
        throw FormatError("A blueprint stands outside the world");
    BlueprintFile::CheckSize(instance.Size);
}

// --- Tags

const NbtTag& RequiredTag(const NbtCompound& tags, const char* name) {
    if (!tags.Contains(name)) throw FormatError(fmt::format("Tag {} for BlueprintData not found", name));
    return tags.At(name);
}

// A missing tag reads as 0, just like a stored 0; use RequiredTag where the difference matters.
int32_t NumberTag(const NbtCompound& tags, const char* name) {
    return tags.Contains(name) ? tags.At(name).IntValue() : 0;
}

std::string TextTag(const NbtCompound& tags, const char* name) {
    return tags.Contains(name) ? tags.At(name).StringValue() : "";
}

std::optional<Vector3i> PositionTags(const NbtCompound& tags) {
    // A position counts only with all three coordinates; a partial one is treated as absent, not
    // as an error.
    if (!tags.Contains("X") || !tags.Contains("Y") || !tags.Contains("Z")) return {};
    return Vector3i(NumberTag(tags, "X"), NumberTag(tags, "Y"), NumberTag(tags, "Z"));
}

// The compounds "<prefix>0", "<prefix>1" and so on, as many as the tag `counter` says.
std::vector<const NbtCompound*> NumberedTags(const NbtCompound& tags, const char* counter, const std::string& prefix) {
    // Both the map's keys and the returned pointers refer into `tags`, which must outlive them.
    std::unordered_map<std::string_view, const NbtTag*> byName;
    for (const auto& [name, tag] : tags) byName.emplace(name, &tag);
    std::vector<const NbtCompound*> found;
    // A count of 0 or less gives an empty list, while a count beyond the entries present throws at
    // the first gap.
    for (int32_t i = 0, count = NumberTag(tags, counter); i < count; i++) {
        const auto entry = byName.find(prefix + std::to_string(i));
        if (entry == byName.end()) throw FormatError(fmt::format("Tag {}{} for BlueprintData not found", prefix, i));
        found.push_back(&entry->second->AsCompound());
    }
    return found;
}

}  // namespace

BlueprintBlockData BlueprintBlockData::Read(const NbtCompound& tags) {
    if (!tags.Contains("RI") || !tags.Contains("N")) throw FormatError("Tag(s) for BlueprintBlockData not found");
    return {Cubora::RichItemId(tags.At("RI").AsCompound()), tags.At("N").IntValue()};
}

BlueprintBlockData BlueprintBlockData::Read(ByteReader& reader) {
    return {{reader.Int32<ItemId>(), reader.Byte()}, reader.Int32()};
}

// --- One placed blueprint

int32_t BlueprintData::GetSerializedSize() const {
    std::lock_guard lock(_lock);
    // Adds up what Serialize writes. Two kinds and three planned cells, with no basement, texts or
    // cells, take 55 + 36 + 18 + 39 = 148 bytes.
    return static_cast<int32_t>(InstanceFrameBytes + GuidTextBytes + KindBytes * _blocks.size() +
                                PlannedCellBytes * _positions.size() + BasementCellBytes * _basementPositions.size() +
                                Name.size() + Uid.size() + sizeof(BlockData) * BlueprintBlocks.size());
}

void BlueprintData::Serialize(ByteWriter& writer) const {
    writer.Int16(InstanceVersion).Text(Guid.ToString()).Int32(DimType);
    {
        // Held over each count and its loop: an entry added in between would make the count wrong
        // and shift everything read after it.
        std::lock_guard lock(_lock);
        writer.Int32(_blocks.size());
        for (const auto& [kind, count] : _blocks) writer.Int32(kind.ItemId).Byte(kind.DecorId).Int32(count);
        writer.Int32(_positions.size());
        for (const auto& [position, waits] : _positions) writer.Position(position).Bool(waits);
        writer.Int32(_basementPositions.size());
        for (Vector3i position : _basementPositions) writer.Position(position);
        writer.Int32(InitialBlockCount.load());
    }
    writer.Text(Name).Text(Uid).Position(Pos).Int32(CellBox::Pack(Size)).Byte(Direction).Int32(BlueprintBlocks.size());
    // A cell count of 0 ends the record, and Deserialize likewise expects no block data after it.
    if (BlueprintBlocks.empty()) return;
    BlocksSerializerExtensions::SerializeBlocks(
        writer, {reinterpret_cast<const uint8_t*>(BlueprintBlocks.data()), BlueprintBlocks.size() * sizeof(BlockData)});
}

bool BlueprintData::Deserialize(ByteReader& reader) {
    std::lock_guard lock(_lock);
    const int16_t version = reader.Int16();
    // Kept as text for now. Parsing may throw, and that has to wait until the reader has passed
    // this whole instance.
    const std::string id = reader.Text();
    DimType = reader.Int32<DimensionType>();
    std::vector<BlueprintBlockData> kinds;
    for (int32_t left = reader.Count(KindBytes); left > 0; left--) kinds.push_back(BlueprintBlockData::Read(reader));
    for (int32_t left = reader.Count(PlannedCellBytes); left > 0; left--) {
        const Vector3i position = reader.Position3();
        _positions[position] = reader.Byte() == 1;
    }
    for (int32_t left = reader.Count(BasementCellBytes); left > 0; left--)
        _basementPositions.insert(reader.Position3());
    InitialBlockCount = std::max(reader.Int32(), 0);
    Name = reader.Text();
    Uid = reader.Text();
    Pos = reader.Position3();
    Size = CellBox::Unpack(reader.Int32());
    Direction = reader.Byte<BlueprintRotation>();
    const int32_t cellCount = version >= InstanceWithCells ? reader.Int32() : 0;
    // The copy stays at the start of the cells while `reader` jumps over them by the length
    // written in front. The next instance is thus found even when this one's cells are never
    // decoded.
    ByteReader cells = reader;
    if (cellCount > 0) reader.Skip(reader.Count(1));

    // All of the instance's bytes are consumed by now, so an error from here on costs only this
    // instance: it is logged and the result is false.
    return LogErrorsOf([&] {
        Guid = Orbweave::Guid(id);
        CheckWhereItStands(*this);
        ImportBlocks(kinds);
        // The total never exceeds the initial count: a sum of 120 with an initial count of 100
        // gives 100.
        TotalBlockCount = std::min(SumOfBlocks(), InitialBlockCount.load());
        if (cellCount <= 0) return;
        // The size has passed its check above, so the volume compared and allocated here is
        // bounded.
        if (static_cast<size_t>(cellCount) != CellBox::Volume(Size))
            throw FormatError("The cells of a blueprint don't fill its box");
        BlueprintBlocks.resize(CellBox::Volume(Size));
        BlocksSerializerExtensions::DeserializeBlocks(
            cells, {reinterpret_cast<uint8_t*>(BlueprintBlocks.data()), BlueprintBlocks.size() * sizeof(BlockData)});
    });
}

// Unlike the byte form, this throws on faulty tags, and the manager catches that for each
// instance. G and DM are required; a missing name, id or initial count becomes empty or 0.
BlueprintData::BlueprintData(IServiceLocator* container, const NbtCompound& tags)
    : Guid(RequiredTag(tags, "G").StringValue()),
      Name(TextTag(tags, "N")),
      Uid(TextTag(tags, "ID")),
      DimType(static_cast<DimensionType>(RequiredTag(tags, "DM").IntValue())),
      Size(CellBox::Unpack(NumberTag(tags, "SZ"))),
      InitialBlockCount(std::max(NumberTag(tags, "I"), 0)),
      _container(container) {
    if (tags.Contains("PS")) Pos = PositionTags(tags.At("PS").AsCompound()).value_or(Vector3i());
    if (tags.Contains("DR"))
        Direction = static_cast<BlueprintRotation>(tags.At("DR").ByteValue());
    else
        DebugVantor::Log("Direction for BlueprintData not found!");
    CheckWhereItStands(*this);

    std::vector<BlueprintBlockData> kinds;
    for (const NbtCompound* kind : NumberedTags(tags, "BPBDN", "BPBD"))
        kinds.push_back(BlueprintBlockData::Read(*kind));
    ImportBlocks(kinds);
    TotalBlockCount = std::min(SumOfBlocks(), InitialBlockCount.load());
    // An entry without a full position or without B is skipped, whereas a numbered entry that is
    // missing altogether throws.
    for (const NbtCompound* cell : NumberedTags(tags, "PN", "P"))
        if (const auto position = PositionTags(*cell); position && cell->Contains("B"))
            _positions[*position] = NumberTag(*cell, "B") == 1;
    // Basement cells are read only when V is above 0; a compound without V counts as 0 and ends
    // here.
    if (NumberTag(tags, "V") <= 0) return;
    for (const NbtCompound* cell : NumberedTags(tags, "PBN", "PB"))
        if (const auto position = PositionTags(*cell)) _basementPositions.insert(*position);
}

// --- All of a world

int32_t BlueprintManager::GetSerializedSize(const GameData& gameData) {
    std::lock_guard lock(_lock);
    int32_t size = SectionHeadBytes;
    for (const Instance& instance : gameData.Blueprints) size += instance->GetSerializedSize();
    return size;
}

void BlueprintManager::Serialize(const GameData& gameData, ByteWriter& writer) {
    std::unique_lock lock(_lock);
    // The copied pointers keep the instances alive after the lock is released, so the slower
    // writing doesn't block the manager. The stamp and count are written under the same lock and
    // therefore match this copy.
    const std::vector<Instance> instances = gameData.Blueprints;
    writer.Int64(gameData.BlueprintsLastUpdated).Int32(instances.size());
    lock.unlock();
    for (const Instance& instance : instances) instance->Serialize(writer);
}

bool BlueprintManager::Deserialize(IServiceLocator& container, ByteReader& reader, GameData& gameData) {
    std::lock_guard lock(_lock);
    const int64_t stamp = reader.Int64();
    // exchange returns the former stamp. With 5 held and 7 read, the list is cleared and refilled;
    // with 7 held and 7 read, it stays.
    const bool isNewer = std::exchange(gameData.BlueprintsLastUpdated, stamp) < stamp;
    if (isNewer) gameData.Blueprints.clear();
    bool isWhole = true;
    // The instances are read even when they aren't wanted, because the reader must end up behind
    // the section for whatever follows.
    for (int32_t left = reader.Count(1); left > 0; left--) {
        auto instance = std::make_shared<BlueprintData>(&container);
        const bool isSound = instance->Deserialize(reader);
        if (isSound && isNewer) gameData.Blueprints.push_back(std::move(instance));
        isWhole = isWhole && isSound;
    }
    return isWhole;
}

void BlueprintManager::Deserialize(IServiceLocator& container, const NbtCompound& root, GameData& gameData) {
    std::lock_guard lock(_lock);
    const NbtTag* stamp = root.Find(BlueprintLastUpdatedTag);
    // Equal stamps keep the present list. Tags without a stamp are accepted whatever time is held.
    if (stamp && gameData.BlueprintsLastUpdated >= stamp->LongValue()) return;
    if (const NbtTag* section = root.Find(BlueprintManagerTag)) {
        const NbtCompound& instances = section->AsCompound();
        gameData.Blueprints.clear();
        // Each instance has its own guard, so a missing or faulty one is logged and the loop goes
        // on.
        for (size_t i = 0; i < instances.Count(); i++)
            LogErrorsOf([&] {
                const NbtCompound& tags = instances.At(BlueprintDataTag + std::to_string(i)).AsCompound();
                gameData.Blueprints.push_back(std::make_shared<BlueprintData>(&container, tags));
            });
    }
    if (stamp) gameData.BlueprintsLastUpdated = stamp->LongValue();
    // A list without a time would be taken for no newer than none when it is read again.
    if (!gameData.Blueprints.empty())
        gameData.BlueprintsLastUpdated = std::max<int64_t>(gameData.BlueprintsLastUpdated, 1);
}

}  // namespace Vantor::Cubora
