#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "world/persistence/SafeFile.h"

// The records that servers and other devices get as JSON; RecordJson.cpp lists the members of each. Any thread.
namespace Vantor::Cubora::RecordJson {

struct Unreadable : std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class Record>
std::string Write(const Record& record);

// Names match in either case; unknown members are skipped, missing and null ones keep their defaults. Throws
// Unreadable, which never quotes the text.
template <class Record>
Record Read(std::string_view json);

// The same for a whole file. They throw what SafeFile throws.
void SaveText(const std::string& path, const std::string& json);
template <class Record>
void Save(const std::string& path, const Record& record) {
    SaveText(path, Write(record));
}
template <class Record>
Record Load(const std::string& path) {
    return Read<Record>(SafeFile::ReadText(path));
}

// A text that stands for no record: an empty one, or null.
bool IsNone(std::string_view json);

}  // namespace Vantor::Cubora::RecordJson
