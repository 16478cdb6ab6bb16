/*
 * Plans how a requested column gets ready to be sent. OnEvent turns what is known of the column
 * into a sum of flags, looks up the steps for it in a table and moves to the first. A plan that
 * begins with Create waits in _creating until ColumnAwoke reports its column, then moves on and is
 * dropped from the list; any other plan isn't kept.
 */
#include "network/spare/Peer2PeerChunkManager.h"

#include <array>

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/transport/RelayEvents.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ChunkAction;

// Pipelines hold spans over these arrays, not copies, so the arrays have to outlive them, as they
// do at namespace scope.
constexpr ChunkAction SendOnly[] = {Send};
constexpr ChunkAction SaveSend[] = {Save, Send};
constexpr ChunkAction ApplySaveSend[] = {Apply, Save, Send};
constexpr ChunkAction LoadApplySaveSend[] = {Load, Apply, Save, Send};
constexpr ChunkAction CreateSaveSend[] = {Create, Save, Send};
constexpr ChunkAction CreateApplySaveSend[] = {Create, Apply, Save, Send};

// By the sum of the state's flags.
constexpr std::array<std::array<SendChunkPipeline::Actions, 4>, 4> Pipelines = {{
    {CreateSaveSend, CreateApplySaveSend, CreateSaveSend, CreateApplySaveSend},  // not there
    {SaveSend, ApplySaveSend, SaveSend, ApplySaveSend},                          // loaded
    {SendOnly, LoadApplySaveSend, SendOnly, LoadApplySaveSend},                  // saved
    {SendOnly, ApplySaveSend, SaveSend, ApplySaveSend},                          // both
}};

// A column that is still being generated counts as missing, so it can neither be reported as
// loaded nor end a Create early.
const Chunk* FindComplete(Chunk2i column, IServiceLocator& container) {
    const Chunk* chunk = container.World()->GetChunk(column);
    return IsStable(chunk) && chunk->BiomeInitedCounter == Chunk::CompleteBiome ? chunk : nullptr;
}

}  // namespace

void SendChunkPipeline::Run(IServiceLocator& container) {
    _action++;
    if (!IsCreating() || !FindComplete(ChunkPos, container)) return;
    DebugVantor::LogWarning("Chunk already created!");
    // Goes no deeper than this: in the table Create is only ever the first step, so the second
    // call can't land on it again.
    Run(container);
}

bool SendChunkPipeline::IsCreating() const {
    // _action is -1 before the first Run and can pass the end, so both bounds are checked before
    // indexing.
    return _action >= 0 && size_t(_action) < SendActions.size() && SendActions[size_t(_action)] == Create;
}

void SendChunkPipeline::OnChunkBuilded(Chunk2i chunkPos, IServiceLocator& container) {
    if (IsCreating() && chunkPos == ChunkPos) Run(container);
}

Peer2PeerChunkManager::Peer2PeerChunkManager(IServiceLocator& container) : _container(container) {
    container.World()->ColumnAwoke.Add(this, [this](Chunk& chunk) {
        for (SendChunkPipeline& pipeline : _creating) pipeline.OnChunkBuilded(chunk.WorldPos(), _container);
        std::erase_if(_creating, [](const SendChunkPipeline& pipeline) { return !pipeline.IsCreating(); });
    });
}

void Peer2PeerChunkManager::OnEvent(const RequestChunkEvent& event) {
    const Chunk2i column(event.X, event.Z, int16_t(event.Dimension));
    SendChunkPipeline pipeline(column, PipelineFor(StateOf(column)));
    pipeline.Run(_container);
    if (pipeline.IsCreating()) _creating.push_back(pipeline);
}

ChunkState Peer2PeerChunkManager::StateOf(Chunk2i chunkPos) const {
    using enum ChunkState;
    ChunkState state = None;
    if (_container.SaveManager()->IsChunkSaved(chunkPos)) state |= IsSaved;
    // IsChanged is set only along with Loaded, so the table's entries for changed columns that
    // aren't loaded are not reached from here.
    if (const Chunk* chunk = FindComplete(chunkPos, _container))
        state |= chunk->IsChanged() ? Loaded | IsChanged : Loaded;
    if (!_container.GameData()->Diffs->GetDiffs(chunkPos).empty()) state |= HasDiffs;
    return state;
}

SendChunkPipeline::Actions Peer2PeerChunkManager::PipelineFor(ChunkState state) {
    // The quotient picks the row and the remainder the place in it: saved with diffs is 8 + 1 = 9,
    // so row 2, place 1, LoadApplySaveSend. A state of 16 asks for row 4, and at() throws.
    return Pipelines.at(size_t(state) / 4)[size_t(state) % 4];
}

}  // namespace Vantor::Cubora
