#pragma once
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/EnchantmentTableRecords.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class NbtCompound;

// The offers of an enchanting table in a player's record.
class EnchantmentTableSerializer {
public:
    void Serialize(const EnchantmentTableRecords& records, ByteWriter& writer);
    EnchantmentTableRecords Deserialize(ByteReader& reader);
    EnchantmentTableRecords Deserialize(const NbtCompound& records);
};

}  // namespace Vantor::Cubora
