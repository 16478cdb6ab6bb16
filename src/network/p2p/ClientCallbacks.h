#pragma once
#include "network/p2p/GlobalCallbacks.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

// What a guest tells the host and the other guests.
class ClientCallbacks : public GlobalCallbacks {
public:
    void Listen() override;

    void SendChunkRequest(Chunk2i chunkPos);
};

}  // namespace Vantor::Cubora
