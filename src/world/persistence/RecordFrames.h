#pragma once
#include <functional>
#include <string>

#include "shared/coding/ByteReader.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// What the sections of a chunk's file share: a count, then records that tell their lengths, so that a bad record costs
// only itself. Both answer false, with `tooShort` in the log, where the way to the next record is lost.
namespace RecordFrames {

bool ReadSection(ByteReader& reader, const char* tooShort, const std::function<bool()>& readRecord);
// Hands over the bytes behind the length, unless there are none. What `readBody` throws is logged,
// and the record counts as lost.
bool ReadRecord(ByteReader& reader, const char* tooShort, const std::function<void(ByteReader& body)>& readBody);

}  // namespace RecordFrames

}  // namespace Vantor::Cubora
