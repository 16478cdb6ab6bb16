#pragma once
#include <cstdint>

#include "network/p2p/GlobalCallbacks.h"

namespace Vantor::Cubora {

// What the host of a world tells its players.
class ServerCallbacks : public GlobalCallbacks {
public:
    // The host's tick counter.
    void SendSyncTime(int64_t time);
    // Eternal day and difficulty, as they are now.
    void SendUpdateGameSettings();
    // A chunk has become ready.
    void SendChunkReady();
    // The seconds until the commercial break; at 0 it begins.
    void SendShowAd(int delay);
};

}  // namespace Vantor::Cubora
