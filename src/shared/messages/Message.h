#pragma once

#include <span>
#include <string>
#include <vector>

#include "shared/messages/MessageType.h"

namespace Vantor::Orbweave {

// The protocol version in which the game writes to its servers and to other players.
constexpr uint8_t MessageVersion = 4;

// What every message begins with, filled in by reading. Writing puts in the version asked for, the message's own type
// and the current time.
//
// Serialize(version) returns the whole message in the layout of that protocol version, or nothing when the version has
// none. Deserialize(data) goes by the version in the data, whatever type the data names; data that is cut off or
// contradicts itself throws, and bytes after the last field are ignored.
struct Message {
    uint8_t Version = 0;
    MessageType MsgType = MessageType::Hello;
    int64_t Timestamp = 0;  // see util/Ticks.h
};

using MessageBytes = std::vector<uint8_t>;
using MessageSource = std::span<const uint8_t>;

}  // namespace Vantor::Orbweave
