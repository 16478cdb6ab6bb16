#pragma once
#include <span>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;

// The sections of a chunk's file that hold its arrays; blueprints store their cells in the same way. Any thread.
// The readers throw when a section is cut off or damaged, and fill a chunk that isn't in the world yet.
namespace BlocksSerializerExtensions {

// Packed, with the packed length in front. The readers expect exactly as many bytes as `blocks` holds.
void SerializeBlocks(ByteWriter& writer, std::span<const uint8_t> blocks);
void DeserializeBlocks(ByteReader& reader, std::span<uint8_t> blocks);
void SerializeBytes(ByteWriter& writer, std::span<const uint8_t> blocks);
void DeserializeBytes(ByteReader& reader, std::span<uint8_t> blocks);  // spare
void DeserializeLights(ByteReader& reader, Chunk& chunk);
// Unpacked, a byte for each cell, until the thread's next call.
std::span<const uint8_t> LightsOf(const Chunk& chunk);
void SetLights(Chunk& chunk, std::span<const uint8_t> cells);

// 256 numbers of 32 bits, low byte first. Heights that no column can have are brought into range.
void SerializeHeightMap(ByteWriter& writer, const Chunk& chunk);
void DeserializeHeightMap(ByteReader& reader, Chunk& chunk);
void SerializeLiquidHeightMap(ByteWriter& writer, const Chunk& chunk);
void DeserializeLiquidHeightMap(ByteReader& reader, Chunk& chunk);
// For files without them: the pooled chunk still has those of another column.
void FindLiquidHeights(Chunk& chunk);

// 256 bytes.
void SerializeBiomes(ByteWriter& writer, const Chunk& chunk);
void DeserializeBiomes(ByteReader& reader, Chunk& chunk);

}  // namespace BlocksSerializerExtensions

}  // namespace Vantor::Cubora
