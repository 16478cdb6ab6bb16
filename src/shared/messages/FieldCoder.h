#pragma once

#include <cmath>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/messages/Message.h"
#include "shared/messages/MinigameRecords.h"
#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"
#include "shared/util/Errors.h"
#include "shared/util/Ticks.h"

// One function a message, Fields(code, message), tells its layout to a writer and to a reader, so that the two can't
// drift apart. Only for the files that define messages.
namespace Vantor::Orbweave {

// The first layout of a few messages is low byte first.
enum class FirstLayout { HighFirst, LowFirst };

constexpr int32_t TeamPointSize = 13;

class FieldWriter {
public:
    static constexpr bool Reads = false;

    FieldWriter(ByteWriter& writer, uint8_t version, bool lowFirst)
        : _writer(writer), _version(version), _lowFirst(lowFirst) {}

    uint8_t Version() const { return _version; }

    // Each field in its own width: numbers, flags, enumerations, positions, identifiers, texts and blocks of bytes with
    // their length, items.
    template <class... T>
    void operator()(const T&... fields) {
        (Put(fields), ...);
    }
    // In another width than the field has.
    void Byte(WholeNumber auto value) { _writer.Byte(value); }
    void Long(uint8_t value) { Put(int64_t{value}); }
    void Reserved(int32_t size) {
        while (size-- > 0) _writer.Byte(0);
    }
    // Reserved bytes at the end of a message.
    void Padding(int32_t size) { Reserved(size); }
    // Up to the end of the message.
    void RestOfText(const std::string& text) { _writer.TextBytes(text); }
    // Of a size that was told before.
    void TextOf(int32_t, const std::string& text) { _writer.TextBytes(text); }
    void BlockContent(const MinigameBlock& block) { block.Serialize(_writer, MinigameBlock::WithoutPosition); }

    // A count and that many elements of at least so many bytes each.
    template <class T, class Element>
    void List(std::vector<T>& list, int32_t, Element element) {
        _writer.Int32(list.size());
        for (T& each : list) element(*this, each);
    }
    // The same for a table; its keys are distinct.
    template <class Table, class Entry>
    void Entries(const Table& table, int32_t, Entry entry) {
        _writer.Int32(table.size());
        for (const auto& [key, value] : table) entry(*this, key, value);
    }
    // Teams with their places.
    void TeamPoints(const std::map<Team, Vector3i>& points) {
        Entries(points, TeamPointSize, [](FieldWriter& code, Team team, Vector3i place) { code(team, place); });
    }

private:
    void Put(WholeNumber auto value) { _lowFirst ? _writer.NumberLowFirst(value) : _writer.Number(value); }
    void Put(float value) { _writer.Float(value); }
    void Put(const Vector3i& value) { _writer.Position(value); }
    void Put(const Guid& value) { _writer.Id(value); }
    void Put(const std::string& value) { _writer.Text(value); }
    void Put(const std::vector<uint8_t>& value) { _writer.Block(value); }
    void Put(const MinigameItem& value) { value.Serialize(_writer); }

    ByteWriter& _writer;
    uint8_t _version;
    bool _lowFirst;
};

class FieldReader {
public:
    static constexpr bool Reads = true;

    FieldReader(MessageSource data, uint8_t version, bool lowFirst)
        : _reader(data), _version(version), _lowFirst(lowFirst) {}

    uint8_t Version() const { return _version; }

    template <class... T>
    void operator()(T&... fields) {
        (Get(fields), ...);
    }
    template <WholeNumber T>
    void Byte(T& value) {
        value = _reader.Byte<T>();
    }
    void Long(uint8_t& value) {
        int64_t wide;
        Get(wide);
        value = static_cast<uint8_t>(wide);
    }
    void Reserved(int32_t size) { _reader.Skip(size); }
    void Padding(int32_t) {}  // may be missing
    void RestOfText(std::string& text) { text = _reader.TextBytes(_reader.Remaining()); }
    void TextOf(int32_t size, std::string& text) { text = _reader.TextBytes(size); }
    void BlockContent(MinigameBlock& block) { block.Deserialize(_reader, MinigameBlock::WithoutPosition); }

    template <class T, class Element>
    void List(std::vector<T>& list, int32_t leastSize, Element element) {
        list.clear();
        for (int32_t left = _reader.Count(leastSize); left > 0; --left) element(*this, list.emplace_back());
    }
    template <class Table, class Entry>
    void Entries(Table& table, int32_t leastSize, Entry entry) {
        table.clear();
        for (int32_t left = _reader.Count(leastSize); left > 0; --left) {
            typename Table::key_type key;
            typename Table::mapped_type value;
            entry(*this, key, value);
            if (!table.try_emplace(key, std::move(value)).second) throw ArgumentError("An entry comes twice");
        }
    }
    void TeamPoints(std::map<Team, Vector3i>& points) {
        Entries(points, TeamPointSize, [](FieldReader& code, Team& team, Vector3i& place) { code(team, place); });
    }

private:
    template <WholeNumber T>
    void Get(T& value) {
        value = _lowFirst ? _reader.NumberLowFirst<T>() : _reader.Number<T>();
    }
    void Get(float& value) {
        value = _reader.Float();
        if (!std::isfinite(value)) throw FormatError("A number without a value");
    }
    void Get(Vector3i& value) { value = _reader.Position3(); }
    void Get(Guid& value) { value = _reader.Id(); }
    void Get(std::string& value) { value = _reader.Text(); }
    void Get(std::vector<uint8_t>& value) { value = _reader.Block(); }
    void Get(MinigameItem& value) { value.Deserialize(_reader); }

    ByteReader _reader;
    uint8_t _version;
    bool _lowFirst;
};

// Writes the message; nothing for versions before its first.
template <class M>
MessageBytes WriteMessage(const M& message, MessageType type, uint8_t version, uint8_t firstVersion,
                          FirstLayout firstLayout = FirstLayout::HighFirst) {
    if (version < firstVersion) return {};
    constexpr size_t UsualSize = 128;
    ByteWriter writer(UsualSize);
    FieldWriter code(writer, version, version == 0 && firstLayout == FirstLayout::LowFirst);
    code(version, type, UtcNowTicks());
    // A writer changes nothing.
    Fields(code, const_cast<M&>(message));
    return writer.Take();
}

template <class M>
M ReadMessage(MessageSource data, FirstLayout firstLayout = FirstLayout::HighFirst) {
    if (data.empty()) throw FormatError("An empty message");
    FieldReader code(data, data[0], data[0] == 0 && firstLayout == FirstLayout::LowFirst);
    M message;
    code(message.Version, message.MsgType, message.Timestamp);
    Fields(code, message);
    return message;
}

}  // namespace Vantor::Orbweave
