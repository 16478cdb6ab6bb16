/*
 * Declares the binary writer and reader of a quest, whose field order must match, and a second
 * reader for tags.
 */
#pragma once
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/QuestData.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class NbtCompound;

// A quest in a player's record.
class QuestSerializer {
public:
    void Serialize(const QuestData& questData, ByteWriter& writer);
    QuestData Deserialize(ByteReader& reader);
    QuestData Deserialize(const NbtCompound& questData);
};

}  // namespace Vantor::Cubora
