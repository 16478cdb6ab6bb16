#pragma once
#include <mutex>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Event.h"
#include "shared/messages/WorldChangesRepository.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Orbweave {
struct ChunkDiffMessage;
struct SetBlockMessage;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class IMultiplayerClient;
class IServiceLocator;

// Keeps a world as the game server knows it. The server tells how each column differs from the world as it was loaded,
// and what others change; own changes are seen at once, and taken back when a new line begins before the server has
// confirmed them. Main thread, unless said.
class ServerWorldMirror : public Engine::Subscriber {
public:
    ServerWorldMirror(IServiceLocator& container, IMultiplayerClient& client);

    // How the world differs. Any thread.
    WorldChangesRepository& Changes() { return _changes; }

    // The changes of a player who may build are sent from now on.
    void Start(int64_t userId, bool mayBuild);
    void Stop();

    // --- Columns wait with their light until they are as the server knows them, or for a few seconds. Any thread.
    void Subscribe(Chunk2i column);
    // The server has greeted the player, and has forgotten all subscriptions.
    void SubscribeAgain();
    void CheckTimeouts();

    // --- What the server tells
    void Apply(const ChunkDiffMessage& message);
    void Apply(const SetBlockMessage& message);

    // What a sign says. Any thread.
    void SendTileEntity(ItemId itemId, Vector3i position, const BlockData& cell);
    // The line is made anew: what wasn't confirmed never happened.
    void RollBack();

private:
    using Blocks = WorldChangesRepository::Blocks;
    // The cell that the server has confirmed, and what was built there since.
    using Unconfirmed = std::vector<BlockData>;

    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions, const std::vector<BlockData>& before,
                        const std::vector<BlockData>& now);
    void OnChunkDisposed(Chunk* chunk);
    void Release(Chunk2i column);

    WorldChagesData ApplyBlocks(Chunk& chunk, const WorldChagesData& known, WorldChagesData changes);
    void KeepOwnChanges(const Chunk& chunk, const Blocks& known, Blocks& told);
    void DropItems(const WorldChangesRepository::Items& items);
    void Record(Vector3i position, const MinigameBlock& original, const MinigameBlock& now, DimensionType dimension);
    bool IsChanged(Vector3i position);
    void Refuse(Vector3i position);
    bool Confirm(Vector3i position, const BlockData& cell);
    bool WaitsForAnswer(Vector3i position, const BlockData& told);
    void Write(Chunk& chunk, Vector3i position, const BlockData& cell, bool isWholeColumn);
    void WriteSign(Vector3i position, int16_t dimension, const MinigameBlock& block);
    void Send(const SetBlockMessage& message);

    IServiceLocator& _container;
    IMultiplayerClient& _client;
    int64_t _userId = 0;
    WorldChangesRepository _changes;

    std::mutex _lock;                                    // of what follows
    std::unordered_map<Vector3i, Unconfirmed> _changed;  // by the player
    std::unordered_map<Chunk2i, int64_t> _waiting;       // columns, and the tick since when
    std::unordered_set<Chunk2i> _upToDate;               // what happens there is told
};

}  // namespace Vantor::Cubora
