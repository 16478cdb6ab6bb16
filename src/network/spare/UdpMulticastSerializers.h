#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <map>
#include <vector>

#include "engine/text/RichText.h"
#include "network/webapi/records/RecordJson.h"

namespace Vantor::Cubora {

// Records as JSON.
template <class T>
struct UdpMulticastMessageStringSerializer {
    static std::string Serialize(const T& message) { return RecordJson::Write(message); }
    static T Deserialize(const std::string& text) { return RecordJson::Read<T>(text); }
};

// The same in UTF-16, the low byte first; each text is coded once.
template <class T>
class UdpMulticastMessageSerializer {
public:
    const std::vector<uint8_t>& Serialize(const T& message) {
        const auto [entry, isNew] = _cache.try_emplace(RecordJson::Write(message));
        if (isNew)
            for (const char16_t unit : Engine::ToUtf16(entry->first)) {
                entry->second.push_back(uint8_t(unit));
                entry->second.push_back(uint8_t(unit >> 8));
            }
        return entry->second;
    }
    static T Deserialize(const std::vector<uint8_t>& bytes) {
        std::u16string text;
        for (size_t i = 1; i < bytes.size(); i += 2) text += char16_t(bytes[i - 1] | bytes[i] << 8);
        return RecordJson::Read<T>(Engine::ToUtf8(text));
    }

private:
    std::map<std::string, std::vector<uint8_t>> _cache;
};

}  // namespace Vantor::Cubora
