/*
 * Walks counted sections and cuts out each record by its length, so that an error inside one body
 * leaves the rest readable.
 */
#include "world/persistence/RecordFrames.h"

#include "frame/tasks/TaskErrors.h"
#include "world/persistence/LostRecords.h"

namespace Vantor::Cubora::RecordFrames {

// Uses up the reader, so later sections find nothing instead of misreading stray bytes.
static bool GiveUp(ByteReader& reader, const char* message) {
    DebugVantor::LogError(message);
    reader.Skip(reader.Remaining());
    return false;
}

bool ReadSection(ByteReader& reader, const char* tooShort, const std::function<bool()>& readRecord) {
    if (reader.Remaining() < 4) return GiveUp(reader, tooShort);
    for (int32_t count = reader.Int32(); count > 0; count--)
        if (!readRecord()) return false;
    return true;
}

bool ReadRecord(ByteReader& reader, const char* tooShort, const std::function<void(ByteReader&)>& readBody) {
    int32_t length = reader.Remaining() < 4 ? -1 : reader.Int32();
    if (length < 0 || length > reader.Remaining()) return GiveUp(reader, tooShort);
    if (length == 0) return true;
    // The outer reader is already past the record, however much of it readBody takes.
    std::vector<uint8_t> bytes = reader.Bytes(length);
    ByteReader body(bytes);
    if (!LogErrorsOf([&] { readBody(body); })) LostRecords::Note();
    return true;
}

}  // namespace Vantor::Cubora::RecordFrames
