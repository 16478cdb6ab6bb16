#pragma once
#include "network/webapi/SharedBlueprintInfo.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

// What the catalogue says of a blueprint, as the blueprint's file keeps it: one block with its length in front.
namespace Vantor::Cubora::SharedInfoSerializationExtensions {
using namespace Orbweave;

// Null is an empty block. Both take the prefix that older catalogues had off the category.
void ToByteArray(ByteWriter& writer, ClientSharedBlueprintInfo* info);
// Throws when the bytes end early.
ClientSharedBlueprintInfo FromByteArray(ByteReader& reader);

}  // namespace Vantor::Cubora::SharedInfoSerializationExtensions
