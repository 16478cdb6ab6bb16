#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <span>
#include <vector>

#include "engine/core/Event.h"
#include "shared/types/Chunk2i.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct RequestChunkEvent;
class IServiceLocator;

// What a host knows of a column that a guest asks for; a sum of these.
NAMED_ENUM(ChunkState, int32_t, None = 0, HasDiffs = 1, IsChanged = 2, Loaded = 4, IsSaved = 8)
ENUM_FLAGS(ChunkState)

// What he does before he can send it, and the sending.
NAMED_ENUM(ChunkAction, int32_t, Apply = 0, Save = 1, Create = 2, Load = 3, Send = 4)

// Leads one column through its steps. Only Create does something here, which is to wait for the land; at any other step
// the pipeline stops, for whoever takes it over.
class SendChunkPipeline {
public:
    using Actions = std::span<const ChunkAction>;

    SendChunkPipeline(Chunk2i chunkPos, Actions sendActions) : ChunkPos(chunkPos), SendActions(sendActions) {}

    // The next step.
    void Run(IServiceLocator& container);
    bool IsCreating() const;
    void OnChunkBuilded(Chunk2i chunkPos, IServiceLocator& container);

    Chunk2i ChunkPos;
    Actions SendActions;

private:
    int _action = -1;
};

// Plans by a table how a host answers requests for columns. Main thread.
class Peer2PeerChunkManager : public Engine::Subscriber {
public:
    explicit Peer2PeerChunkManager(IServiceLocator& container);

    void OnEvent(const RequestChunkEvent& event);
    ChunkState StateOf(Chunk2i chunkPos) const;
    // The steps from a state; throws for none of the sixteen.
    static SendChunkPipeline::Actions PipelineFor(ChunkState state);

private:
    IServiceLocator& _container;
    std::vector<SendChunkPipeline> _creating;
};

}  // namespace Vantor::Cubora
