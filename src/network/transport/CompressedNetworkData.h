#pragma once
#include <algorithm>
#include <array>
#include <mutex>
#include <numeric>

#include "engine/core/Event.h"
#include "network/transport/KnownValue.h"
#include "network/transport/UdpPacket.h"

// Parts of a player's state that travel only when they changed. The game reads and sets them, and hears of received
// ones, on the main thread; they are written to the wire on the sending one.
namespace Vantor::Cubora {

// Whether a new value is no change that others need to know.
bool SameForOthers(float a, float b);
bool SameForOthers(const ItemData& a, const ItemData& b);
bool SameForOthers(Engine::Vector3 a, Engine::Vector3 b);
template <class T>
bool SameForOthers(const T& a, const T& b) {
    return a == b;
}

// Enumerations travel as 32 bits.
template <class T>
void WriteTracked(UdpPacket& packet, const T& value) {
    if constexpr (std::is_enum_v<T>)
        packet.Write(static_cast<int32_t>(value));
    else
        packet.Write(value);
}
template <class T>
void ReadTracked(ByteReader& reader, T& value) {
    if constexpr (std::is_enum_v<T>)
        value = KnownValue<T>(reader.Int32());
    else
        Read(reader, value);
}

// Inside a catch block: what a listener throws is its own trouble.
void LogListenerError();

template <class T>
class CompressedNetworkData {
public:
    // A value has arrived. Also raised once when its player has appeared here, whatever came until then.
    Engine::Event<const T&> OnValueUpdated;

    const T& Value() const { return _value; }
    void SetValue(T value) {
        std::lock_guard lock(_lock);
        if (SameForOthers(_value, value)) return;
        _value = std::move(value);
        _updated = true;
    }

    void Serialize(UdpPacket& packet) {
        std::lock_guard lock(_lock);
        packet.Write(_updated);
        if (_updated) WriteTracked(packet, _value);
        _updated = false;
    }
    void Deserialize(ByteReader& reader) {
        if (!reader.Bool()) return;
        ReadTracked(reader, _value);
        Notify();
    }
    void Notify() { OnValueUpdated.RaiseGuarded(&LogListenerError, _value); }
    // The next state is for somebody who knows nothing yet.
    void MarkDataAsDirty() {
        std::lock_guard lock(_lock);
        _updated = _updated || !SameForOthers(_value, T());
    }

private:
    std::mutex _lock;
    bool _updated = false;
    T _value{};
};

// A fixed number of values, of which the changed ones travel.
template <class T, int Size>
class CompressedNetworkArrayData {
public:
    static constexpr int Length = Size;

    // Told where.
    Engine::Event<const std::vector<int>&> OnValueUpdated;

    // Both throw ArgumentError for an index outside.
    const T& GetValue(int index) const { return _values[Checked(index)]; }
    void SetValue(int index, T value) {
        const size_t place = Checked(index);
        std::lock_guard lock(_lock);
        if (SameForOthers(_values[place], value)) return;
        _values[place] = std::move(value);
        _updates[place] = true;
    }

    void Serialize(UdpPacket& packet) {
        std::lock_guard lock(_lock);
        const auto count = static_cast<int32_t>(std::ranges::count(_updates, true));
        packet.Write(count > 0);
        if (count == 0) return;
        packet.Write(count);
        for (int i = 0; i < Length; ++i)
            if (_updates[i]) packet.Write(i);
        for (int i = 0; i < Length; ++i)
            if (_updates[i]) WriteTracked(packet, _values[i]);
        _updates.fill(false);
    }
    void Deserialize(ByteReader& reader) {
        if (!reader.Bool()) return;
        const int32_t count = reader.Count(sizeof(int32_t));
        if (count > Length) throw FormatError("More changes than places");
        std::vector<int> indexes(static_cast<size_t>(count));
        for (int& index : indexes) index = static_cast<int>(Checked(reader.Int32()));
        for (int index : indexes) ReadTracked(reader, _values[static_cast<size_t>(index)]);
        OnValueUpdated.RaiseGuarded(&LogListenerError, indexes);
    }
    void Notify() {
        std::vector<int> all(Length);
        std::iota(all.begin(), all.end(), 0);
        OnValueUpdated.RaiseGuarded(&LogListenerError, all);
    }
    void MarkDataAsDirty() {
        std::lock_guard lock(_lock);
        for (size_t i = 0; i < _values.size(); ++i) _updates[i] = _updates[i] || !SameForOthers(_values[i], T());
    }

private:
    static size_t Checked(int index) {
        if (index < 0 || index >= Length) throw ArgumentError("index");
        return static_cast<size_t>(index);
    }

    std::mutex _lock;
    std::array<bool, Size> _updates{};
    std::array<T, Size> _values{};
};

}  // namespace Vantor::Cubora
