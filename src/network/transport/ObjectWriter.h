#pragma once
#include "network/transport/ObjectFormat.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Writes a graph of objects record by record. Every id that it hands out has to get its object, in the order of the
// ids.
class ObjectWriter {
public:
    struct Type {
        ObjectFormat::Kind Kind;
        std::string Class = {};  // of a class; lists of it end in []
        ObjectFormat::Primitive Primitive = ObjectFormat::Primitive::None;
    };
    struct Member {
        std::string Name;
        ObjectWriter::Type Type;
    };
    static const Type Text, Boolean, Byte, Int32, Bytes;
    static constexpr int32_t RootId = 1;

    ObjectWriter();

    int32_t NewId() { return ++_lastId; }
    // An object that stands in its place, not behind a reference, has a negative id.
    int32_t NewValueId() { return -NewId(); }

    // The values follow in the members' order. An object of a class that was written before names the first one.
    void Object(int32_t id, const std::string& name, const std::vector<Member>& members);
    void ObjectLike(int32_t id, int32_t first);
    // Its elements follow.
    void List(int32_t id, size_t length, const Type& element, bool ofLists = false);
    void ByteList(int32_t id, std::span<const uint8_t> bytes);

    void TextValue(const std::string& text);
    void Reference(int32_t id);
    void Nulls(size_t count);
    template <class T>
    void Value(T value) {
        _bytes.NumberLowFirst(value);
    }

    std::vector<uint8_t> Finish();

private:
    void Start(ObjectFormat::Record record, int32_t id) { _bytes.Byte(record).Int32LowFirst(id); }
    void PutText(const std::string& text);
    void PutType(const Type& type);

    ByteWriter _bytes;
    int32_t _lastId;
};

}  // namespace Vantor::Cubora
