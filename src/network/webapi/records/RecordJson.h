#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

// The web API's records as JSON; RecordJson.cpp lists the members of each. Any thread.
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

// A text that stands for no record: an empty one, or null.
bool IsNone(std::string_view json);

}  // namespace Vantor::Cubora::RecordJson
