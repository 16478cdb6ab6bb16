#pragma once
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ItemData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The stored form of an item stack. Its version belongs to the record that holds it: 1 has no metadata.
class ItemRecord {
public:
    static constexpr int Version = 2;
    static void Serialize(ByteWriter& writer, const ItemData& item, int version = Version);
    // Throws when the bytes end early. Metadata of unknown kinds is skipped.
    static ItemData Deserialize(ByteReader& reader, int version = Version);
};

}  // namespace Vantor::Cubora
