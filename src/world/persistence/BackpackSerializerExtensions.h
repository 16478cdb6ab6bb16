#pragma once

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;

// What a cart or a container holds, as a section of its record.
namespace BackpackSerializerExtensions {

// No backpack is written as an empty one.
void Serialize(ByteWriter& writer, const Backpack* backpack);
// Adds the stacks as they were stored, and tells nobody. Throws for a damaged section, and then adds none.
void Deserialize(ByteReader& reader, Backpack& backpack);

}  // namespace BackpackSerializerExtensions

}  // namespace Vantor::Cubora
