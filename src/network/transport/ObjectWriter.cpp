#include "network/transport/ObjectWriter.h"

namespace Vantor::Cubora {

using ObjectFormat::Kind;
using ObjectFormat::Record;

namespace {

constexpr int32_t LibraryId = 2;

}  // namespace

const ObjectWriter::Type ObjectWriter::Text{Kind::Text};
const ObjectWriter::Type ObjectWriter::Boolean{Kind::Primitive, "", ObjectFormat::Primitive::Boolean};
const ObjectWriter::Type ObjectWriter::Byte{Kind::Primitive, "", ObjectFormat::Primitive::Byte};
const ObjectWriter::Type ObjectWriter::Int32{Kind::Primitive, "", ObjectFormat::Primitive::Int32};
const ObjectWriter::Type ObjectWriter::Bytes{Kind::PrimitiveArray, "", ObjectFormat::Primitive::Byte};

ObjectWriter::ObjectWriter() : _lastId(LibraryId) {
    Start(Record::StreamHeader, RootId);
    _bytes.Int32LowFirst(-1).Int32LowFirst(1).Int32LowFirst(0);  // the header's own id, and version 1.0
    Start(Record::Library, LibraryId);
    PutText("Vantor.Cubora");
}

void ObjectWriter::Object(int32_t id, const std::string& name, const std::vector<Member>& members) {
    Start(Record::Class, id);
    PutText(name);
    _bytes.Int32LowFirst(members.size());
    for (const Member& member : members) PutText(member.Name);
    for (const Member& member : members) _bytes.Byte(member.Type.Kind);
    for (const Member& member : members) PutType(member.Type);
    _bytes.Int32LowFirst(LibraryId);
}

void ObjectWriter::ObjectLike(int32_t id, int32_t first) {
    Start(Record::ClassWithId, id);
    _bytes.Int32LowFirst(first);
}

void ObjectWriter::List(int32_t id, size_t length, const Type& element, bool ofLists) {
    Start(Record::Array, id);
    _bytes.Bool(ofLists).Int32LowFirst(1).Int32LowFirst(length).Byte(element.Kind);
    PutType(element);
}

void ObjectWriter::ByteList(int32_t id, std::span<const uint8_t> bytes) {
    Start(Record::PrimitiveArray, id);
    _bytes.Int32LowFirst(bytes.size()).Byte(ObjectFormat::Primitive::Byte).Bytes(bytes);
}

void ObjectWriter::TextValue(const std::string& text) {
    Start(Record::Text, NewId());
    PutText(text);
}

void ObjectWriter::Reference(int32_t id) {
    Start(Record::Reference, id);
}

void ObjectWriter::Nulls(size_t count) {
    if (count == 1)
        _bytes.Byte(Record::Null);
    else if (count > 0xFF)
        _bytes.Byte(Record::ManyNulls).Int32LowFirst(count);
    else if (count > 1)
        _bytes.Byte(Record::SeveralNulls).Byte(count);
}

std::vector<uint8_t> ObjectWriter::Finish() {
    return _bytes.Byte(Record::End).Take();
}

// The length in groups of seven bits, the lowest first.
void ObjectWriter::PutText(const std::string& text) {
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7) _bytes.Byte(length | 0x80);
    _bytes.Byte(length).TextBytes(text);
}

void ObjectWriter::PutType(const Type& type) {
    if (type.Kind == Kind::Primitive || type.Kind == Kind::PrimitiveArray) _bytes.Byte(type.Primitive);
    if (type.Kind == Kind::SystemClass || type.Kind == Kind::Class) PutText(type.Class);
    if (type.Kind == Kind::Class) _bytes.Int32LowFirst(LibraryId);
}

}  // namespace Vantor::Cubora
