#pragma once
#include <functional>
#include <unordered_map>

#include "network/transport/ObjectFormat.h"
#include "shared/coding/ByteReader.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Finds values in a graph of objects by the names of their members; names of classes don't matter. Builds no objects,
// so a graph costs little more than its bytes. What isn't sound throws FormatError or std::out_of_range.
class ObjectReader {
    struct Type {
        ObjectFormat::Kind Kind = ObjectFormat::Kind::Object;
        ObjectFormat::Primitive Primitive = ObjectFormat::Primitive::None;
    };

public:
    // For as long as the reader and the bytes exist.
    class Value {
    public:
        bool IsNull() const;
        // Also of an enumeration.
        int64_t Number() const;
        std::string Text() const;
        std::vector<uint8_t> Bytes() const;
        void Members(const std::function<void(std::string_view name, const Value& value)>& visit) const;
        // Throws for a list of more than `most`.
        void Elements(int32_t most, const std::function<void(const Value& value)>& visit) const;

    private:
        friend class ObjectReader;
        Value(ObjectReader& graph, int32_t position, Type type) : _graph(graph), _position(position), _type(type) {}
        // The record that stands for it, behind references, with the reader at its content.
        ObjectFormat::Record Open(ByteReader& reader) const;

        ObjectReader& _graph;
        int32_t _position;
        Type _type;
    };

    explicit ObjectReader(std::span<const uint8_t> bytes);

    Value Root();

private:
    struct Class {
        int32_t Values = 0;  // where those of its first object begin
        std::vector<std::pair<std::string_view, Type>> Members;
    };

    std::string_view ReadText(ByteReader& reader) const;
    Type ReadType(ByteReader& reader, ObjectFormat::Kind kind) const;
    // These leave the reader at the first value.
    const Class& ReadClass(ByteReader& reader, ObjectFormat::Record record);
    std::pair<int32_t, Type> ReadArray(ByteReader& reader, ObjectFormat::Record record) const;
    // Moves behind a value. Returns for how many elements it stands: nulls come together.
    int32_t Skip(ByteReader& reader, Type type, int depth);
    void SkipElements(ByteReader& reader, ObjectFormat::Record record, int depth);

    std::span<const uint8_t> _bytes;
    int32_t _root = 0;
    std::unordered_map<int32_t, Class> _classes;    // by the id of their first object
    std::unordered_map<int32_t, int32_t> _objects;  // where each id stands
};

}  // namespace Vantor::Cubora
