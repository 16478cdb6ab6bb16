#pragma once
#include "network/p2p/GlobalCallbacks.h"

namespace Vantor::Cubora {

// What the host of a world tells its guests.
class ServerCallbacks : public GlobalCallbacks {
public:
    void Listen() override;
    bool IsPlayer(int64_t connectionId) const override;

    // The host's tick counter. Nothing while the connection is broken.
    void SendSyncTime(int64_t time);
    // Eternal day and difficulty, as they are now.
    void SendUpdateGameSettings();
    // A chunk has become ready. That is no news for guests: they ask for what they need.
    void SendChunkReady() {}
    // The seconds until the commercial break; at 0 it begins.
    void SendShowAd(int delay);
};

}  // namespace Vantor::Cubora
