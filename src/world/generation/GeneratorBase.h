#pragma once
#include <atomic>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "engine/core/Event.h"
#include "world/generation/IGenerator.h"
#include "world/storage/ColumnHash.h"

namespace Vantor::Cubora {

class Chunk;
class INetworkPlayer;
class IServiceLocator;

// Streams chunks around the players. A missing one passes through three stages: its data is asked for, its data is
// ready, it is being made on a worker. Where the data comes from is the derived class's matter.
//
// The one lock is held for looks into the sets, never while chunks are made, destroyed or looked up.
class GeneratorBase : public IGenerator, public Engine::Subscriber {
public:
    explicit GeneratorBase(IServiceLocator* container);

    int PlayerPositionPredictionStrength() const override { return _predictionStrength; }
    int RequiredChunksCountForStart() const override;
    bool IsChunkInMinimalRange(Chunk2i centralPos, Chunk2i pos) const override;
    int WaitingForCreateChunks() const override;
    int GetPotentiallyVisibleChunksCount() const override;

    void BuildWorld(IPlayerController& player) override;
    void BuildOval(IPlayerController& player, Vector3i chunkPos) override;
    void RebuildWorld(IPlayerController& player) override;
    void Destroy(Chunk2i chunkPos) override;
    void DestroyLeftovers(IPlayerController& player) override;
    void AbortBuild() override;

    // Somebody else needs it.
    bool IsKept(Chunk2i chunkPos) const;
    std::vector<Chunk2i> BuildOrKeepChunksInRadius(Chunk2i chunkPos, int radius) override;
    void BuildOrKeepChunks(const std::vector<Chunk2i>& chunks);
    void ClearDontDestroyChunks(const std::vector<Chunk2i>& chunks) override;
    void ClearDontDestroyChunksInRadius(Chunk2i chunkPos, int radius);  // spare
    void ClearAllDontDestroyChunks();                                   // spare
    // Only the guests of a world get such answers.
    void OnChunkResponse(Chunk2i chunkPos, bool isSaved) override {}

protected:
    // How a chunk is made whose data is ready.
    struct ChunkData {
        bool Saved = false;       // from its file, else by the terrain generator
        bool IsOverride = false;  // over one that is loaded already
    };

    // That of the local player; before he is placed, the one where the world begins.
    Chunk2i PlayersChunk() const;
    // Whether nobody needs the chunk: it was far from the local player in the last tick, and isn't kept.
    bool IsUnneeded(Chunk2i chunkPos) const;

    // Notes that the chunk's data is being asked for. False when it is on its way already.
    bool BeginRequest(Chunk2i chunkPos);
    // False when everything was dropped meanwhile.
    bool IsRequested(Chunk2i chunkPos) const;
    void EndRequest(Chunk2i chunkPos);
    // The data is there: the next tick makes the chunk. The newest entry counts.
    void CreateChunkData(Chunk2i chunkPos, ChunkData data);
    // On a worker, once its turn has come.
    virtual void CreateChunk(Chunk2i chunkPos, ChunkData data);

    IServiceLocator* const _container;

private:
    using Addresses = std::unordered_set<Chunk2i>;
    // Where the local player is, and will be in a moment. Workers know the player only through this.
    struct PlayerPlace {
        Chunk2i Chunk, Predicted;
        int SideSize = 0;
        bool IsFar(Chunk2i address) const;
        // The same, with the chunk moved as far as the player will.
        bool IsFarWithOffset(Chunk2i address) const;
        // To the predicted chunk, squared. Other dimensions are at the least distance.
        int64_t Distance(Chunk2i address) const;
    };

    void OnWorldPreGenerationFinished();
    void OnPlayerRegistered(INetworkPlayer* player);
    void OnRenderDistanceChanged(int oldValue, int newValue);
    void OnTick(int64_t tick);
    void OnEjectedGame();

    // Null while there is none, or its record isn't there yet.
    IPlayerController* PlacedPlayer() const;
    void SetFocus(const IPlayerController& player);
    Vector2i PredictedStep(const IPlayerController& player) const;
    PlayerPlace Focus() const;

    bool IsBeingMade(Chunk2i chunkPos) const;
    // How many are under way near the local player, or only for others.
    int CountBeingMade(bool forOthers) const;
    bool MaxCreateOperationCountReached() const;
    bool MaxDestroyOperationCountReached() const;
    void DestroyLeftovers();
    void BuildKept();
    void ShowWhatIsNear();
    static void SetShown(const Chunk* chunk, bool isShown);
    void StartDestroying();
    void StartCreating();
    void DestroyChunk(Chunk2i chunkPos);

    // Times the render distance: how much is under way at once.
    const float _createChunksThreshold, _destroyChunksThreshold;
    std::atomic<int> _renderDistance{0}, _predictionStrength{0};
    bool _isWorldPreGenerationFinished = false;
    bool _isLandNearHidden = false;  // more than a tick shows

    mutable std::mutex _lock;  // of everything below
    PlayerPlace _focus;
    Addresses _requests;
    std::unordered_map<Chunk2i, ChunkData> _buildDatas;
    Addresses _waitingForCreate;
    Addresses _deleteDatas, _waitingForDestroy;
    std::unordered_map<Chunk2i, int, ColumnHash> _dontDestroyChunks;  // by how many who need it
};

}  // namespace Vantor::Cubora
