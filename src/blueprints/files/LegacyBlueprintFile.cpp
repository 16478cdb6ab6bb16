/*
 * Writes and reads the older format: a body with the size, the cells, the records and then named
 * tags up to its end, cut into chunks that are packed with LZ4 where that helps. Serialize builds
 * the body and splits it, and LoadLegacy joins the chunks and hands the body to ReadBody. The size
 * comes first because nothing else tells how many cells follow. Each tag is recognised by its
 * name, so the order of the tags doesn't matter.
 */
#include "blueprints/files/LegacyBlueprintFile.h"

#include <algorithm>
#include <bit>

#include "blueprints/Blueprint.h"
#include "blueprints/CellBox.h"
#include "blueprints/files/BlueprintFile.h"
#include "common/LZ4Helper.h"
#include "frame/DebugVantor.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora::LegacyBlueprintFile {

namespace {

constexpr size_t ChunkLength = 1 << 20, LongestBody = 64 << 20;
// Keeps the low 48 bits of a cell's 64, so the upper two bytes are written as zeros.
constexpr uint64_t StoredCellBits = (uint64_t{1} << 48) - 1;

// Lengths are in groups of 7 bits, the least significant first.
void WriteLength(ByteWriter& writer, size_t length) {
    // The high bit says that another group follows. 300 becomes 172 and 2: 300 mod 128 is 44, plus
    // 128 for the flag, and 300 / 128 is 2.
    for (; length >= 128; length >>= 7) writer.Byte(length | 128);
    writer.Byte(length);
}

int32_t ReadLength(ByteReader& reader) {
    int32_t length = 0;
    // At most four groups are read, 28 bits in all, so a length stays below 268,435,456 and can't
    // turn negative.
    for (int shift = 0; shift < 28; shift += 7) {
        const uint8_t group = reader.Byte();
        length |= (group & 127) << shift;
        if (group < 128) return length;
    }
    throw BlueprintSerializeException("A text is too long");
}

ByteWriter& WriteWord(ByteWriter& writer, std::string_view text) {
    WriteLength(writer, text.size());
    return writer.TextBytes(text);
}

std::string ReadWord(ByteReader& reader) {
    return reader.TextBytes(ReadLength(reader));
}

void WriteTags(ByteWriter& writer, const Blueprint& blueprint) {
    const ClientSharedBlueprintInfo& info = blueprint.SharedInfo;
    WriteWord(writer, BpIdTag).Int32LowFirst(0);
    if (info.IsShared()) {
        // WriteWord returns the writer, so the inner call puts down the tag before the outer one
        // adds its value.
        WriteWord(WriteWord(writer, SharedInfoTag), info.UniqeId).Int32LowFirst(info.SharingType);
        writer.Bool(info.IsDownloaded).Bool(false).Bool(info.IsReviewed);
        writer.Int32LowFirst(info.Downloads).Int32LowFirst(info.Likes);
        if (!info.Category.empty()) WriteWord(WriteWord(writer, SharedInfoCategoryTag), info.Category);
        if (!info.CategorySortingIndex.empty())
            WriteWord(WriteWord(writer, SharedInfoCategoryIndexTag), info.CategorySortingIndex);
    }
    WriteWord(writer, IsFreeTag).Int32LowFirst(info.IsFree() ? 1 : 0);
    WriteWord(WriteWord(writer, IconDigestTag), blueprint.IconDigest);
}

void ReadTag(ByteReader& reader, Blueprint& blueprint) {
    ClientSharedBlueprintInfo& info = blueprint.SharedInfo;
    const std::string tag = ReadWord(reader);
    if (tag == SharedInfoTag) {
        info.UniqeId = ReadWord(reader);
        info.SharingType = static_cast<SharedWorldSortType>(reader.Int32LowFirst());
        info.IsDownloaded = reader.Byte() != 0;
        // Matches the constant false byte that WriteTags puts here; it is read only to reach the
        // next field.
        reader.Byte();
        info.IsReviewed = reader.Byte() != 0;
        info.Downloads = reader.Int32LowFirst();
        info.Likes = reader.Int32LowFirst();
    } else if (tag == SharedInfoCategoryTag) {
        info.Category = ReadWord(reader);
    } else if (tag == SharedInfoCategoryIndexTag) {
        info.CategorySortingIndex = ReadWord(reader);
    } else if (tag == BpIdTag) {
        reader.Int32LowFirst();
    } else if (tag == IsFreeTag) {
        info.Free = reader.Int32LowFirst();
    } else if (tag == IconDigestTag) {
        blueprint.IconDigest = ReadWord(reader);
    } else {
        DebugVantor::LogError("Unknown tag " + tag);
    }
}

std::vector<uint8_t> WriteBody(const Blueprint& blueprint) {
    ByteWriter writer;
    writer.Int32LowFirst(blueprint.Size.x).Int32LowFirst(blueprint.Size.y).Int32LowFirst(blueprint.Size.z);
    for (const BlockData& cell : blueprint.Items) writer.Int64LowFirst(std::bit_cast<uint64_t>(cell) & StoredCellBits);
    const std::vector<uint8_t>& records = blueprint.AdditionalData;
    // No records are written as -1. ReadBody raises negative lengths to 0, so -1 and 0 both read
    // as empty.
    writer.Int32LowFirst(records.empty() ? -1 : std::ssize(records)).Bytes(records);
    WriteTags(writer, blueprint);
    return writer.Take();
}

void ReadBody(std::span<const uint8_t> body, Blueprint& blueprint) {
    ByteReader reader(body);
    for (int32_t* extent : {&blueprint.Size.x, &blueprint.Size.y, &blueprint.Size.z}) *extent = reader.Int32LowFirst();
    // Must precede the loop below, which reads as many cells as this size asks for.
    BlueprintFile::CheckSize(blueprint.Size);
    // LoadLegacy may call this twice for one blueprint, and cells from a failed first attempt must
    // not stay in front.
    blueprint.Items.clear();
    for (size_t left = CellBox::Volume(blueprint.Size); left > 0; left--)
        blueprint.Items.push_back(std::bit_cast<BlockData>(reader.Int64LowFirst()));
    // A body may end right after its cells; the records then keep what the blueprint already had.
    if (!reader.AtEnd()) blueprint.AdditionalData = reader.Bytes(std::max(reader.Int32LowFirst(), 0));
    while (!reader.AtEnd()) ReadTag(reader, blueprint);
}

void WriteChunk(ByteWriter& writer, std::span<const uint8_t> chunk) {
    std::vector<uint8_t> packed(static_cast<size_t>(LZ4Helper::MaximumOutput(static_cast<int>(chunk.size()))));
    packed.resize(static_cast<size_t>(LZ4Helper::EncodeBytes(packed, 0, chunk)));
    // A chunk that doesn't shrink is stored as it is. The packed length is then left out, since it
    // would equal the plain one.
    const bool isPacked = packed.size() < chunk.size();
    writer.Bool(isPacked);
    WriteLength(writer, chunk.size());
    if (isPacked) WriteLength(writer, packed.size());
    writer.Bytes(isPacked ? packed : chunk);
}

}  // namespace

std::vector<uint8_t> Serialize(const Blueprint& blueprint) {
    const std::vector<uint8_t> body = WriteBody(blueprint);
    ByteWriter writer;
    // A body of 2,621,440 bytes gives two chunks of 1,048,576 and a last one of 524,288.
    for (size_t start = 0; start < body.size(); start += ChunkLength)
        WriteChunk(writer, std::span(body).subspan(start, std::min(ChunkLength, body.size() - start)));
    return writer.Take();
}

void LoadLegacy(std::span<const uint8_t> file, Blueprint& blueprint) {
    try {
        ReadBody(LZ4Helper::DecodeChunks(file, LongestBody), blueprint);
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string("Failed decompressing stream\n") + error.what());
        // Whatever went wrong above, the bytes are tried once more as an unpacked body. If that
        // fails too, its exception goes to the caller.
        ReadBody(file, blueprint);
    }
}

std::shared_ptr<Blueprint> LegacyClone(const Blueprint& blueprint) {
    auto copy = std::make_shared<Blueprint>();
    // The copy passes through the older format, so it loses the name, the local id and the upper
    // two bytes of each cell.
    LoadLegacy(Serialize(blueprint), *copy);
    return copy;
}

}  // namespace Vantor::Cubora::LegacyBlueprintFile
