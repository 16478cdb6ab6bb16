#pragma once
#include <cstdint>

// The numbers of MS-NRBF, the binary form of whole graphs of objects.
namespace Vantor::Cubora::ObjectFormat {

enum class Record : uint8_t {
    StreamHeader = 0,
    ClassWithId = 1,  // of a class that an earlier object has told
    SystemClass = 4,  // with its members and their types
    Class = 5,
    Text = 6,
    Array = 7,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    SeveralNulls = 13,  // their number in a byte
    ManyNulls = 14,     // in four
    PrimitiveArray = 15,
    ObjectArray = 16,
    TextArray = 17,
};

// What a member or an element is: a bare value, or a record.
enum class Kind : uint8_t {
    Primitive = 0,
    Text = 1,
    Object = 2,
    SystemClass = 3,
    Class = 4,
    ObjectArray = 5,
    TextArray = 6,
    PrimitiveArray = 7,
};

enum class Primitive : uint8_t {
    None = 0,
    Boolean = 1,
    Byte = 2,
    Double = 6,
    Int16 = 7,
    Int32 = 8,
    Int64 = 9,
    SByte = 10,
    Single = 11,
    TimeSpan = 12,
    DateTime = 13,
    UInt16 = 14,
    UInt32 = 15,
    UInt64 = 16,
};

}  // namespace Vantor::Cubora::ObjectFormat
