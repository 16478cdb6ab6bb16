#pragma once
#include <span>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IServiceLocator;

// The tile entities of a chunk's file: their number, then for each the block's id (16 bits) and its record with the
// length in front. The records of the kinds are in tiles/.
namespace TileEntitySerializerExtensions {

// `blocks` is the copy of the chunk's cells that goes into the same file.
void SerializeTileEntities(ByteWriter& writer, const Chunk& chunk, std::span<const uint8_t> blocks,
                           IServiceLocator& container);
// The length 0 stands for a block without a tile entity.
void SerializeTileEntity(ByteWriter& writer, ItemId itemId, const Chunk& chunk, int index, IServiceLocator& container);

// False when the section breaks off.
bool DeserializeTileEntities(ByteReader& reader, Chunk& chunk, IServiceLocator& container);
// From one file into another, but for those whose blocks are gone. Throws when the section breaks off.
void CopyTileEntities(ByteReader& reader, ByteWriter& writer, const Chunk& chunk, IServiceLocator& container);
// Gives an empty tile entity to each block that the section left without one.
void RegisterMissing(Chunk& chunk, IServiceLocator& container);

}  // namespace TileEntitySerializerExtensions

}  // namespace Vantor::Cubora
