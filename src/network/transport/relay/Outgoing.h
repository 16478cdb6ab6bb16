#pragma once

#include "network/transport/relay/Player.h"
#include "shared/net/MultiplayerSocketStream.h"

namespace Vantor::Cubora::Relay {

// A message for several players, packed anew only for those who speak another version. The message must outlive it.
template <class M>
class Outgoing {
public:
    explicit Outgoing(const M& message) : _message(message) {}

    // Returns what it cost, see Connection. A version that hasn't got the message isn't sent it.
    size_t SendTo(const Player& player) {
        if (player.Version != _version) {
            _frame = _message.Serialize(player.Version);
            if (!_frame.empty()) _frame = Orbweave::MultiplayerSocketStream::PackMessage(_frame);
            _version = player.Version;
        }
        if (_frame.empty()) return 0;
        player.Session->Send(_frame);
        return _frame.size() + SendingCost;
    }

private:
    static constexpr size_t SendingCost = 512;  // beside the bytes, in bytes

    const M& _message;
    int32_t _version = -1;
    Orbweave::MessageBytes _frame;
};

}  // namespace Vantor::Cubora::Relay
