#pragma once
#include "entities/EntityData.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

// What each kind of entity keeps in an older raw record, behind the header and the common block. Many have nothing.
namespace Vantor::Cubora::LegacyEntityBodies {

// Returns the version of what it wrote.
uint8_t Save(ByteWriter& writer, const EntityData& entity);
// Into a record that knows its kind. Throws when the bytes end before a field does.
void Load(ByteReader& reader, uint8_t version, EntityData& entity);
// Gives AdditionalData the entries that its version didn't have: without them the record can't be saved before its
// creature has come to life.
void CompleteNumbers(EntityData& entity);

}  // namespace Vantor::Cubora::LegacyEntityBodies
