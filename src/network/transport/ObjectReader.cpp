#include "network/transport/ObjectReader.h"

#include "network/transport/UdpPacket.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {
using namespace Orbweave;
using namespace ObjectFormat;

namespace {

constexpr int DeepestNesting = 8, MostMembers = 64;
constexpr int32_t HeaderRest = 12;  // the header's own id and the version

int32_t SizeOf(Primitive type) {
    switch (type) {
        case Primitive::Boolean:
        case Primitive::Byte:
        case Primitive::SByte: return 1;
        case Primitive::Int16:
        case Primitive::UInt16: return 2;
        case Primitive::Int32:
        case Primitive::UInt32:
        case Primitive::Single: return 4;
        case Primitive::Int64:
        case Primitive::UInt64:
        case Primitive::Double:
        case Primitive::TimeSpan:
        case Primitive::DateTime: return 8;
        default: throw FormatError("Unknown type " + std::to_string(static_cast<int>(type)));
    }
}

int64_t ReadNumber(ByteReader& reader, Primitive type) {
    switch (type) {
        case Primitive::Boolean: return reader.Bool();
        case Primitive::Byte: return reader.Byte();
        case Primitive::Int32: return reader.Int32LowFirst();
        default: throw FormatError("Another type of number is expected");
    }
}

[[noreturn]] void Unexpected(Record record) {
    throw FormatError("Unexpected record " + std::to_string(static_cast<int>(record)));
}

bool IsObject(Record record) {
    return record == Record::ClassWithId || record == Record::SystemClass || record == Record::Class;
}

}  // namespace

ObjectReader::ObjectReader(std::span<const uint8_t> bytes) : _bytes(bytes) {
    ByteReader reader(bytes);
    if (const auto record = reader.Byte<Record>(); record != Record::StreamHeader) Unexpected(record);
    _root = reader.Int32LowFirst();
    reader.Skip(HeaderRest);
    while (ByteReader(reader).Byte<Record>() != Record::End) Skip(reader, {}, 0);
}

ObjectReader::Value ObjectReader::Root() {
    return {*this, _objects.at(_root), {}};
}

// --- The layout.

std::string_view ObjectReader::ReadText(ByteReader& reader) const {
    int32_t length = 0;
    uint8_t byte = 0x80;
    for (int shift = 0; byte & 0x80; shift += 7) {
        if (shift > 21) throw FormatError("A text of that length");
        byte = reader.Byte();
        length |= (byte & 0x7F) << shift;
    }
    const auto start = static_cast<size_t>(reader.Position());
    reader.Skip(length);
    return {reinterpret_cast<const char*>(_bytes.data()) + start, static_cast<size_t>(length)};
}

ObjectReader::Type ObjectReader::ReadType(ByteReader& reader, Kind kind) const {
    if (kind > Kind::PrimitiveArray) throw FormatError("Unknown kind " + std::to_string(static_cast<int>(kind)));
    if (kind == Kind::SystemClass || kind == Kind::Class) ReadText(reader);
    if (kind == Kind::Class) reader.Skip(sizeof(int32_t));  // its library
    if (kind != Kind::Primitive && kind != Kind::PrimitiveArray) return {.Kind = kind};
    const auto primitive = reader.Byte<Primitive>();
    SizeOf(primitive);
    return {kind, primitive};
}

const ObjectReader::Class& ObjectReader::ReadClass(ByteReader& reader, Record record) {
    const int32_t id = reader.Int32LowFirst();
    if (record == Record::ClassWithId) return _classes.at(reader.Int32LowFirst());
    ReadText(reader);
    Class found;
    const int32_t members = reader.Int32LowFirst();
    if (members > MostMembers) throw FormatError("No known class has so many members");
    for (int32_t left = members; left > 0; --left) found.Members.emplace_back(ReadText(reader), Type());
    for (auto& [name, type] : found.Members) type.Kind = reader.Byte<Kind>();
    for (auto& [name, type] : found.Members) type = ReadType(reader, type.Kind);
    if (record == Record::Class) reader.Skip(sizeof(int32_t));
    found.Values = reader.Position();
    const auto& [place, isNew] = _classes.try_emplace(id, std::move(found));
    if (place->second.Values != reader.Position()) throw FormatError("Two objects with one id");
    return place->second;
}

std::pair<int32_t, ObjectReader::Type> ObjectReader::ReadArray(ByteReader& reader, Record record) const {
    reader.Skip(sizeof(int32_t));  // its id
    if (record == Record::Array) {
        const auto shape = reader.Byte();  // a list, or one of lists
        if (shape > 1 || reader.Int32LowFirst() != 1) throw FormatError("A list of several dimensions");
    }
    const int32_t length = reader.Int32LowFirst();
    if (length < 0) throw FormatError("A list of a negative length");
    if (record == Record::Array) return {length, ReadType(reader, reader.Byte<Kind>())};
    if (record == Record::PrimitiveArray) return {length, ReadType(reader, Kind::Primitive)};
    return {length, {}};
}

int32_t ObjectReader::Skip(ByteReader& reader, Type type, int depth) {
    if (depth > DeepestNesting) throw FormatError("Too many objects inside each other");
    if (type.Kind == Kind::Primitive) {
        reader.Skip(SizeOf(type.Primitive));
        return 1;
    }
    const int32_t start = reader.Position();
    const auto record = reader.Byte<Record>();
    const auto note = [&] {
        const int32_t id = ByteReader(reader).Int32LowFirst();
        if (_objects.try_emplace(id, start).first->second != start) throw FormatError("Two objects with one id");
    };
    switch (record) {
        case Record::ClassWithId:
        case Record::SystemClass:
        case Record::Class:
            note();
            for (const auto& [name, member] : ReadClass(reader, record).Members) Skip(reader, member, depth + 1);
            return 1;
        case Record::Text:
            note();
            reader.Skip(sizeof(int32_t));
            ReadText(reader);
            return 1;
        case Record::Array:
        case Record::PrimitiveArray:
        case Record::ObjectArray:
        case Record::TextArray:
            note();
            SkipElements(reader, record, depth);
            return 1;
        case Record::Reference: reader.Skip(sizeof(int32_t)); return 1;
        case Record::Null: return 1;
        case Record::SeveralNulls: return reader.Byte();
        case Record::ManyNulls: return std::max(reader.Int32LowFirst(), 0);
        case Record::Library:  // stands before the first object that needs it
            reader.Skip(sizeof(int32_t));
            ReadText(reader);
            return depth == 0 ? 1 : Skip(reader, type, depth + 1);
        default: Unexpected(record);
    }
}

void ObjectReader::SkipElements(ByteReader& reader, Record record, int depth) {
    const auto [length, type] = ReadArray(reader, record);
    if (type.Kind == Kind::Primitive) {
        if (length > reader.Remaining() / SizeOf(type.Primitive)) throw FormatError("A list that is cut off");
        return reader.Skip(length * SizeOf(type.Primitive));
    }
    for (int32_t left = length; left > 0;) {
        const int32_t count = Skip(reader, type, depth + 1);
        if (count > left) throw FormatError("More elements than the list has");
        left -= count;
    }
}

// --- The values.

Record ObjectReader::Value::Open(ByteReader& reader) const {
    if (_type.Kind == Kind::Primitive) throw FormatError("An object is expected");
    reader = ByteReader(_graph._bytes, _position);
    auto record = reader.Byte<Record>();
    while (record == Record::Library) {
        reader.Skip(sizeof(int32_t));
        _graph.ReadText(reader);
        record = reader.Byte<Record>();
    }
    if (record != Record::Reference) return record;
    reader = ByteReader(_graph._bytes, _graph._objects.at(reader.Int32LowFirst()));
    return reader.Byte<Record>();
}

bool ObjectReader::Value::IsNull() const {
    if (_type.Kind == Kind::Primitive) return false;
    ByteReader reader({});
    const Record record = Open(reader);
    return record == Record::Null || record == Record::SeveralNulls || record == Record::ManyNulls;
}

int64_t ObjectReader::Value::Number() const {
    ByteReader reader(_graph._bytes, _position);
    if (_type.Kind == Kind::Primitive) return ReadNumber(reader, _type.Primitive);
    const Record record = Open(reader);
    if (!IsObject(record)) Unexpected(record);
    const Class& enumeration = _graph.ReadClass(reader, record);
    if (enumeration.Members.size() != 1) throw FormatError("An enumeration is expected");
    return ReadNumber(reader, enumeration.Members[0].second.Primitive);
}

std::string ObjectReader::Value::Text() const {
    ByteReader reader({});
    if (const Record record = Open(reader); record != Record::Text) Unexpected(record);
    reader.Skip(sizeof(int32_t));
    const auto size = static_cast<int32_t>(_graph.ReadText(reader).size());
    if (size > LongestText) throw FormatError("A text of " + std::to_string(size) + " bytes");
    return ByteReader(_graph._bytes, reader.Position() - size).TextBytes(size);
}

std::vector<uint8_t> ObjectReader::Value::Bytes() const {
    ByteReader reader({});
    const Record record = Open(reader);
    if (record != Record::PrimitiveArray) Unexpected(record);
    const auto [length, type] = _graph.ReadArray(reader, record);
    if (type.Primitive != Primitive::Byte) throw FormatError("Bytes are expected");
    return reader.Bytes(length);
}

void ObjectReader::Value::Members(const std::function<void(std::string_view, const Value&)>& visit) const {
    ByteReader reader({});
    const Record record = Open(reader);
    if (!IsObject(record)) Unexpected(record);
    for (const auto& [name, type] : _graph.ReadClass(reader, record).Members) {
        visit(name, {_graph, reader.Position(), type});
        _graph.Skip(reader, type, 1);
    }
}

void ObjectReader::Value::Elements(int32_t most, const std::function<void(const Value&)>& visit) const {
    ByteReader reader({});
    const Record record = Open(reader);
    if (record < Record::PrimitiveArray && record != Record::Array) Unexpected(record);
    const auto [length, type] = _graph.ReadArray(reader, record);
    if (length > most) throw FormatError("A list of " + std::to_string(length));
    for (int32_t left = length; left > 0;) {
        const Value value(_graph, reader.Position(), type);
        for (int32_t count = _graph.Skip(reader, type, 1); count > 0 && left > 0; --count, --left) visit(value);
    }
}

}  // namespace Vantor::Cubora
