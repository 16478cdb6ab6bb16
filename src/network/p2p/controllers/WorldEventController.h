#pragma once
#include "network/p2p/SharedBlocks.h"
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

class Chunk;

// Blocks that others changed. This device's own changes leave through ChangeOutbox.
class WorldEventController : public Engine::Object, public IRelayMessageListener<WorldChangeEvent> {
public:
    using Changes = std::vector<SharedBlocks::Cell>;

    void OnEvent(const WorldChangeEvent& event) override;
    // What isn't loaded is kept for its column.
    static void Write(const Changes& changes);

private:
    static void Write(Chunk2i column, const Changes& changes);
    // What a column that isn't loaded has missed is written into it when it comes.
    static void Record(Chunk2i column, const Changes& changes);
    static void Apply(Chunk& chunk, const Changes& changes);
};

}  // namespace Vantor::Cubora
