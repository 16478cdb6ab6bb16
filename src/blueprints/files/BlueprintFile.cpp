/*
 * Turns a blueprint into one byte array and back: the metadata first, then the raw length of the
 * cells and their LZ4 block. Write puts the current version in front, and Read branches on that
 * number so that older layouts load too. The size found in the metadata decides how many cells
 * ReadCells allocates, so it is checked as soon as it is read. Errors surface as exceptions, and
 * the blueprint passed to Read may then be partly filled.
 */
#include "blueprints/files/BlueprintFile.h"

#include <algorithm>
#include <cctype>

#include "blueprints/Blueprint.h"
#include "blueprints/CellBox.h"
#include "common/LZ4Helper.h"
#include "frame/DebugVantor.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/SharedInfoSerializationExtensions.h"

namespace Vantor::Cubora::BlueprintFile {

namespace {

// Below 2, the metadata has one more integer after the additional data and ends at the icon
// digest. Below 3, it holds the short shared record, without a gap.
constexpr int32_t WithNames = 2, WithWholeSharedRecord = 3;
constexpr size_t LongestId = 64;
// Far more than can be marked in a world; it bounds the memory that a few bytes can ask for.
constexpr size_t MostCells = 1 << 22;

// A count of 0 or less stands for nothing.
std::vector<uint8_t> ReadCounted(ByteReader& reader) {
    return reader.Bytes(std::max(reader.Int32(), 0));
}

std::string ReadText(ByteReader& reader) {
    return reader.TextBytes(std::max(reader.Int32(), 0));
}

void ReadShortSharedRecord(ByteReader& reader, ClientSharedBlueprintInfo& info) {
    // A leading number of 0 or less means that no record follows, and info stays as it was.
    if (reader.Int32() <= 0) return;
    info.UniqeId = ReadText(reader);
    info.SharingType = reader.Int32<SharedWorldSortType>();
    info.IsDownloaded = reader.Bool();
    info.IsReviewed = reader.Bool();
    info.Downloads = reader.Int32();
    info.Likes = reader.Int32();
    info.Category = ReadText(reader);
    info.CategorySortingIndex = ReadText(reader);
    info.Free = reader.Int32();
}

// The shared record is followed by a gap as long as all that stands before it.
void WriteMetaData(ByteWriter& writer, const Blueprint& blueprint) {
    writer.Int32(Version).Position(blueprint.Size).Block(blueprint.AdditionalData);
    // Measured before the shared record is added: if 40 bytes stand here, 40 zero bytes follow the
    // record. ReadMetaData skips by its own position at the same point, so both must be taken
    // here.
    const std::vector<uint8_t> gap(writer.Written().size());
    SharedInfoSerializationExtensions::ToByteArray(writer, &blueprint.SharedInfo);
    writer.Bytes(gap).Text(blueprint.IconDigest).Text(blueprint.Name()).Text(blueprint.LocalId);
}

void ReadMetaData(ByteReader& reader, Blueprint& blueprint) {
    const int32_t version = reader.Int32();
    blueprint.Size = reader.Position3();
    CheckSize(blueprint.Size);
    blueprint.AdditionalData = ReadCounted(reader);
    if (version < WithNames) reader.Int32();
    if (version < WithWholeSharedRecord) {
        ReadShortSharedRecord(reader, blueprint.SharedInfo);
    } else {
        const int32_t gap = reader.Position();
        blueprint.SharedInfo = SharedInfoSerializationExtensions::FromByteArray(reader);
        reader.Skip(gap);
    }
    blueprint.IconDigest = ReadText(reader);
    // The name and local id stay unset for such files; the Blueprint constructor then derives them
    // from the path.
    if (version < WithNames) return;
    blueprint.SetName(ReadText(reader));
    blueprint.LocalId = ReadText(reader);
}

void WriteCells(ByteWriter& writer, std::span<const BlockData> cells) {
    const std::span raw(reinterpret_cast<const uint8_t*>(cells.data()), cells.size_bytes());
    // Sized for the worst case first, then cut to the length that the encoder returns.
    std::vector<uint8_t> packed(static_cast<size_t>(LZ4Helper::MaximumOutput(static_cast<int>(raw.size()))));
    packed.resize(static_cast<size_t>(LZ4Helper::EncodeBytes(packed, 0, raw)));
    writer.Int32(raw.size()).Block(packed);
}

// Cells that the file leaves out are air.
std::vector<BlockData> ReadCells(ByteReader& reader, Vector3i size) {
    const auto rawLength = reader.Int32<uint32_t>();
    const std::vector<uint8_t> packed = reader.Block();
    // The length is read as unsigned, so a negative one becomes huge and fails here, before
    // anything is allocated or decoded. At 8 bytes a cell, a box of 24 cells accepts up to 192
    // bytes.
    if (rawLength > CellBox::Volume(size) * sizeof(BlockData))
        throw BlueprintSerializeException("Not enough size for copying data");
    std::vector<BlockData> cells(CellBox::Volume(size));
    if (rawLength > 0)
        LZ4Helper::DecodeBytes(packed, 0, static_cast<int>(packed.size()),
                               {reinterpret_cast<uint8_t*>(cells.data()), rawLength});
    return cells;
}

}  // namespace

std::vector<uint8_t> Write(const Blueprint& blueprint) {
    ByteWriter writer;
    WriteMetaData(writer, blueprint);
    WriteCells(writer, blueprint.Items);
    return writer.Take();
}

void Read(std::span<const uint8_t> bytes, Blueprint& blueprint) {
    ByteReader reader(bytes);
    ReadMetaData(reader, blueprint);
    if (reader.AtEnd()) throw BlueprintSerializeException("File is corrupted. It contains only metadata");
    blueprint.Items = ReadCells(reader, blueprint.Size);
    // Bytes left over are only logged, and the blueprint that was read is kept.
    if (!reader.AtEnd()) DebugVantor::LogError("Possible problems with deserialization. Deserialized bytes != length");
}

bool IsSafeId(std::string_view id) {
    // The range test keeps letters of other alphabets out whatever the locale, and the unsigned
    // parameter keeps the argument of isalnum in its allowed range. Dots and separators fail, so
    // an id stays a single piece of a path.
    const auto isPlain = [](unsigned char c) { return c < 0x80 && (std::isalnum(c) || c == '-'); };
    return !id.empty() && id.size() <= LongestId && std::ranges::all_of(id, isPlain);
}

void CheckSize(Vector3i size) {
    if (!CellBox::IsValid(size) || CellBox::Volume(size) > MostCells)
        throw BlueprintSerializeException("No blueprint has the size " + size.ToString());
}

}  // namespace Vantor::Cubora::BlueprintFile
