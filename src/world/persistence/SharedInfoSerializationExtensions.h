#pragma once
#include "network/webapi/SharedBlueprintInfo.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

// What the catalogue says of a blueprint, as the blueprint's file keeps it: one block with its length in front.
namespace Vantor::Cubora::SharedInfoSerializationExtensions {
using namespace Orbweave;

// As it is stored: without the "1:" that tabs put in front.
std::string PlainCategory(std::string category);

// Null is an empty block.
void ToByteArray(ByteWriter& writer, const ClientSharedBlueprintInfo* info);
// Throws when the bytes end early.
ClientSharedBlueprintInfo FromByteArray(ByteReader& reader);

}  // namespace Vantor::Cubora::SharedInfoSerializationExtensions
