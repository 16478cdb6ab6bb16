#include "network/p2p/lan/LanWorldData.h"

#include <fmt/format.h>

#include <charconv>

#include "network/transport/KnownValue.h"
#include "network/webapi/records/RecordJson.h"
#include "network/webapi/records/WireText.h"
#include "shared/net/Socket.h"
#include "shared/types/Guid.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace {

// Of the Base64 text, in front of it.
constexpr size_t LengthDigits = 4;

}  // namespace

std::string LanWorldData::GroupAnnouncement() const {
    return RecordJson::Write(*this);
}

std::string LanWorldData::Announcement() const {
    const std::string json = GroupAnnouncement();
    const std::string text = WireText::FromBytes({reinterpret_cast<const uint8_t*>(json.data()), json.size()});
    return fmt::format("{:04}", text.size()) + text;
}

static std::string Unframed(const std::string& text) {
    size_t length = 0;
    std::from_chars(text.data(), text.data() + std::min(text.size(), LengthDigits), length);
    if (text.size() < LengthDigits + length) throw FormatError("It is cut off");
    const auto json = WireText::ToBytes(std::string_view(text).substr(LengthDigits, length));
    if (!json) throw FormatError("It is no Base64");
    return {json->begin(), json->end()};
}

LanWorldData LanWorldData::FromAnnouncement(const std::string& text) {
    auto world = RecordJson::Read<LanWorldData>(text.starts_with('{') ? text : Unframed(text));
    KnownValue<Orbweave::GameType>(static_cast<int64_t>(world.GameType));
    KnownValue<Orbweave::WorldType>(static_cast<int64_t>(world.WorldType));
    world.WorldId = Guid(world.WorldId).ToString();
    Socket::ParseLocalAddress(world.Host);
    return world;
}

}  // namespace Vantor::Cubora
