#pragma once
#include "frame/records/FixedConstants.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The stored form of an item stack. Its version belongs to the record that holds it: 1 has no metadata.
namespace ItemSerializerExtensions {

constexpr int Version = Constants::ItemSerializerVersion;

// Of all metadata only a crossbow's is stored.
void SerializeItem(ByteWriter& writer, const ItemData& item, int version = Version);
// Throws when the bytes end early. Metadata that can't be read is left out.
ItemData DeserializeItem(ByteReader& reader, int version = Version);

}  // namespace ItemSerializerExtensions

}  // namespace Vantor::Cubora
