#pragma once

#include "network/transport/relay/Player.h"
#include "shared/net/MultiplayerSocketStream.h"

namespace Vantor::Cubora::Relay {

// A message for several players, packed anew only for those who speak another version. The message must outlive it.
template <class M>
class Outgoing {
public:
    Outgoing(const M& message, uint8_t version) : _message(message) { Pack(version); }

    const M& Message() const { return _message; }

    // Returns what it cost, see Connection. A version that hasn't got the message isn't sent it.
    size_t SendTo(const Player& player) {
        if (player.Version != _version) Pack(player.Version);
        if (_frame->empty()) return 0;
        if (_frame->size() > LargestCopied)
            player.Session->Send(_frame);
        else
            player.Session->Send(std::span(*_frame));
        return _frame->size() + SendingCost;
    }

private:
    static constexpr size_t SendingCost = 512;  // beside the bytes, in bytes
    static constexpr size_t LargestCopied = 64 << 10;

    void Pack(uint8_t version) {
        Orbweave::MessageBytes bytes = _message.Serialize(version);
        if (!bytes.empty()) bytes = Orbweave::MultiplayerSocketStream::PackMessage(bytes);
        _frame = std::make_shared<const Orbweave::MessageBytes>(std::move(bytes));
        _version = version;
    }

    const M& _message;
    uint8_t _version = 0;
    std::shared_ptr<const Orbweave::MessageBytes> _frame;
};

}  // namespace Vantor::Cubora::Relay
