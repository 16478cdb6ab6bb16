/*
 * Applies what the server tells to the loaded chunks and to the record of changes, and sends the
 * player's own changes the other way. A column subscribes and waits in _waiting; its diff, or a
 * timeout, releases it to be lit. An own change is written to _changed and sent at once, then
 * confirmed, refused or rolled back later. Every map under _lock can be touched from several
 * threads, and the mutex isn't recursive, so chunk writes and Release happen outside it.
 */
#include "network/minigames/ServerWorldMirror.h"

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/minigames/IMultiplayerClient.h"
#include "network/minigames/MultiplayerClient.h"
#include "player/IClientPlayerController.h"
#include "redstone/IRedstoneManager.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/types/PlayerData.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/SignManager.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// A column is released only when more than this has passed: one waiting since tick 500 still waits
// at 600 and goes at 601.
constexpr int64_t DiffTimeout = 100;  // ticks

// The position counted from the column's corner, as Chunk's cell access wants it. It may lie
// outside the column, so callers test it with IsInRange where it comes from a message.
static Vector3i PlaceIn(const Chunk& chunk, Vector3i position) {
    return position - chunk.WorldPos().Pos;
}

static MinigameBlock BlockAt(Vector3i position, const BlockData& cell) {
    return {.WorldPos = position, .BlockData = DataMapper::ConvertToMinigameBlock(cell), .TileEntityData = {}};
}

ServerWorldMirror::ServerWorldMirror(IServiceLocator& container, IMultiplayerClient& client)
    : _container(container), _client(client) {}

void ServerWorldMirror::Start(int64_t userId, bool mayBuild) {
    _userId = userId;
    _container.EventManager()->ChunkDisposed.Add(this, &ServerWorldMirror::OnChunkDisposed);
    // Without the right to build, no block handler is attached, so _changed stays empty and
    // nothing of the kind is sent.
    if (!mayBuild) return;
    _container.World()->BlockChanged.Subscribe(this, &ServerWorldMirror::OnBlockChanged);
    _container.World()->LiquidBlockChanged.Subscribe(this, &ServerWorldMirror::OnBlockChanged);
}

void ServerWorldMirror::Stop() {
    // The handlers go first, so that no event fills the maps again after they are cleared.
    DropSubscriptions();
    std::lock_guard lock(_lock);
    _waiting.clear();
    _changed.clear();
}

// --- Columns

void ServerWorldMirror::Subscribe(Chunk2i column) {
    bool isUpToDate;
    {
        std::lock_guard lock(_lock);
        isUpToDate = _upToDate.contains(column);
        // A column that asks twice keeps its first tick, so asking again doesn't lengthen the
        // wait.
        if (!isUpToDate) _waiting.try_emplace(column, _container.EngineEvents()->Time());
    }
    // One that gets its light anew, since more land has come around it.
    if (isUpToDate) return Schedule([this, column] { Release(column); }, Priority::High);
    _client.AddSubscription(_userId, column);
}

void ServerWorldMirror::SubscribeAgain() {
    {
        // Both sets must be empty before the loop below: a column still in _upToDate would merely
        // be released by Subscribe, and the server would never hear of it.
        std::lock_guard lock(_lock);
        _waiting.clear();
        _upToDate.clear();
    }
    // Comes before the new subscriptions, which it would otherwise wipe out.
    _client.ClearSubscriptions();
    // The others ask when they are there.
    for (const Chunk* chunk : _container.World()->GetAllChunks())
        if (chunk->State().IsBiomeInited()) Subscribe(chunk->WorldPos());
}

void ServerWorldMirror::OnChunkDisposed(Chunk* chunk) {
    {
        // A column that is loaded again later must ask the server anew, as nothing is known of
        // what happened there meanwhile.
        std::lock_guard lock(_lock);
        _waiting.erase(chunk->WorldPos());
        _upToDate.erase(chunk->WorldPos());
    }
    _client.RemoveSubscription(_userId, chunk->WorldPos());
}

void ServerWorldMirror::CheckTimeouts() {
    const int64_t now = _container.EngineEvents()->Time();
    std::lock_guard lock(_lock);
    // Release takes this same lock and erases from the map being walked, so it is scheduled and
    // not called here. Until it has run, the entry stays and a further check may schedule it
    // again.
    for (const auto& [column, since] : _waiting)
        if (now - since > DiffTimeout) Schedule([this, column = column] { Release(column); }, Priority::High);
}

void ServerWorldMirror::Release(Chunk2i column) {
    // The chunk may be gone by the time this runs; then only its entry is removed. A column
    // released by the timeout isn't put into _upToDate, and a diff that comes late is still
    // applied.
    if (Chunk* chunk = _container.World()->GetChunk(column)) chunk->State().OnChunkReadyToLight();
    std::lock_guard lock(_lock);
    _waiting.erase(column);
}

// --- How a column differs

void ServerWorldMirror::Apply(const ChunkDiffMessage& message) {
    // The upper half holds x and the lower half z. The casts bring the sign back: an upper half of
    // 0xFFFFFFF0 is x = -16.
    const auto x = static_cast<int32_t>(message.Filter >> 32), z = static_cast<int32_t>(message.Filter);
    const Chunk2i column(x, z, static_cast<int16_t>(message.Dimension));
    ComplexFilter key;
    key.Filter = message.Filter;
    key.Dimension = static_cast<uint8_t>(message.Dimension);

    WorldChagesData changes{message.Blocks, message.Items};
    Chunk* chunk = _container.World()->GetChunk(column);
    if (chunk && chunk->State().IsBiomeInited()) {
        // The old record is taken out and handed over as what was known; the new one is stored at
        // the end, once it has its original cells. If the chunk isn't ready, the diff is only
        // recorded and the column doesn't count as up to date.
        changes = ApplyBlocks(*chunk, _changes.Replace(key, {}), std::move(changes));
        {
            std::lock_guard lock(_lock);
            _upToDate.insert(column);
        }
        Schedule([this, column] { Release(column); }, Priority::High);
    }
    DropItems(message.Items);
    _changes.Replace(key, std::move(changes));
}

// Returns the changes with the cells that stood there before any of them.
WorldChagesData ServerWorldMirror::ApplyBlocks(Chunk& chunk, const WorldChagesData& known, WorldChagesData changes) {
    // Cells outside the column go first, since the code below reads and writes the chunk at each
    // position that is left.
    std::erase_if(changes.Blocks, [&](const auto& entry) { return !Chunk::IsInRange(PlaceIn(chunk, entry.first)); });
    // Must come before any writing, so that the diff already holds the player's unconfirmed cells
    // and doesn't overwrite them.
    KeepOwnChanges(chunk, known.Blocks, changes.Blocks);
    // A cell that was recorded as changed but is missing from the diff stands as in the beginning
    // again. If stone was recorded as dug away and the diff is silent about it, the stone is put
    // back.
    for (const auto& [position, state] : known.Blocks) {
        const auto& original = state.ReferenceBlock;
        if (changes.Blocks.contains(position) || !original || !original->BlockData) continue;
        Write(chunk, position, BlockData(*original->BlockData), true);
    }
    for (auto& [position, state] : changes.Blocks) {
        // The earlier record knows the original best, because the chunk may already show a changed
        // cell. Only when no original is known is the present cell taken, and that has to be read
        // before Write replaces it.
        if (const auto before = known.Blocks.find(position); before != known.Blocks.end())
            state.ReferenceBlock = before->second.ReferenceBlock;
        if (!state.ReferenceBlock || !state.ReferenceBlock->BlockData)
            state.ReferenceBlock = BlockAt(position, chunk.GetBlock(PlaceIn(chunk, position)));
        if (!state.CurrentBlock.BlockData) continue;
        Write(chunk, position, BlockData(*state.CurrentBlock.BlockData), true);
        WriteSign(position, chunk.WorldPos().Dimension, state.CurrentBlock);
    }
    return changes;
}

// The server packed the column before it heard of what the player has changed there since.
void ServerWorldMirror::KeepOwnChanges(const Chunk& chunk, const Blocks& known, Blocks& told) {
    std::lock_guard lock(_lock);
    for (auto& [position, cells] : _changed) {
        if (!Chunk::IsInRange(PlaceIn(chunk, position))) continue;
        const MinigameBlock now = BlockAt(position, cells.back());
        const auto record = known.find(position);
        const bool isRecorded = record != known.end() && record->second.ReferenceBlock;
        // The server's state becomes the one to roll back to, while the record keeps the player's
        // cell. With stone originally, wood placed by the player and dirt in the diff, the front
        // becomes dirt and the record says stone to wood.
        const MinigameBlock original = isRecorded ? *record->second.ReferenceBlock : now;  // as in the beginning
        // If the diff doesn't mention the cell, the server has it as in the beginning, so the
        // original stands in for its answer.
        const auto entry = told.try_emplace(position, BlockState{original, original}).first;
        if (const auto& cell = entry->second.CurrentBlock.BlockData) cells.front() = BlockData(*cell);
        entry->second = {original, now};
        // The player has restored the original, so there is nothing to record. ApplyBlocks may
        // then write the original, which changes nothing.
        if (original == now) told.erase(entry);
    }
}

void ServerWorldMirror::DropItems(const WorldChangesRepository::Items& items) {
    IDropManager& drops = *_container.DropManager();
    for (const auto& [guid, drop] : items) {
        const auto& [position, record] = drop;
        // Items already lying there are known by their guid, so a diff told twice doesn't drop
        // them twice.
        if (guid == Guid::Empty || drops.GetItem(guid)) continue;
        if (const auto item = DataMapper::CreateItem(record, record.StackCount))
            drops.Drop(Utils::ToV3(position), item, DropType::InstantPlace, guid);
    }
}

// --- Single cells

void ServerWorldMirror::Apply(const SetBlockMessage& message) {
    const auto dimension = static_cast<int16_t>(message.Dimension);
    const Vector3i position = message.WorldPos;
    const MinigameBlock& told = message.CurrentBlock;
    Chunk* chunk = _container.World()->GetChunk(position, dimension);
    // A chunk that isn't stable is treated as absent: the message is recorded, but nothing is
    // written to the world.
    if (chunk && (!chunk->IsStable() || !Chunk::IsInRange(PlaceIn(*chunk, position)))) chunk = nullptr;
    // Read before any Write below, because it serves as the original when the message brings none.
    const MinigameBlock before =
        chunk ? BlockAt(position, chunk->GetBlock(PlaceIn(*chunk, position))) : MinigameBlock();

    if (told.BlockData) {
        const BlockData cell(*told.BlockData);
        const bool isOwn = message.UserId == _userId;
        // A message under the id 0 discards the player's waiting changes at this cell. Nothing
        // waits there afterwards, so the told cell is written and recorded like anyone else's.
        if (message.UserId == 0) Refuse(position);
        // Own changes were recorded when they were made. While one waits, what others did there before is overtaken.
        if (isOwn && IsChanged(position))
            return Confirm(position, cell) && chunk ? Write(*chunk, position, cell, false) : void();
        if (WaitsForAnswer(position, cell)) return;
        if (chunk) Write(*chunk, position, cell, false);
    }
    if (chunk) WriteSign(position, dimension, told);
    Record(position, message.ReferenceBlock.value_or(before), told, message.Dimension);
}

// A cell that stands as in the beginning has no record.
void ServerWorldMirror::Record(Vector3i position, const MinigameBlock& original, const MinigameBlock& now,
                               DimensionType dimension) {
    MinigameBlock known;
    if (original != now || _changes.ContainsBlock(position, dimension, known))
        _changes.SetBlock(position, original, now, dimension);
}

bool ServerWorldMirror::IsChanged(Vector3i position) {
    std::lock_guard lock(_lock);
    return _changed.contains(position);
}

void ServerWorldMirror::Refuse(Vector3i position) {
    std::lock_guard lock(_lock);
    _changed.erase(position);
}

// False while a later change of the player's waits there.
bool ServerWorldMirror::Confirm(Vector3i position, const BlockData& cell) {
    std::lock_guard lock(_lock);
    const auto found = _changed.find(position);
    // An entry holds at least two cells, the confirmed one and a change, so index 1 is the oldest
    // unanswered change. From stone, dirt, wood the answer dirt leaves dirt, wood and gives false;
    // the answer wood then removes the entry and gives true. An answer that doesn't match changes
    // nothing.
    if (found == _changed.end() || found->second[1] != cell) return false;
    Unconfirmed& cells = found->second;
    cells.erase(cells.begin());
    if (cells.size() > 1) return false;
    _changed.erase(found);
    return true;
}

// The server will answer to the player's own change there, which came later than what it tells now.
bool ServerWorldMirror::WaitsForAnswer(Vector3i position, const BlockData& told) {
    std::lock_guard lock(_lock);
    const auto found = _changed.find(position);
    if (found == _changed.end()) return false;
    // What others built becomes the state to roll back to, while the player goes on seeing his own
    // change.
    found->second.front() = told;
    return true;
}

// The world doesn't announce it, so it isn't sent back.
void ServerWorldMirror::Write(Chunk& chunk, Vector3i position, const BlockData& cell, bool isWholeColumn) {
    const Vector3i place = PlaceIn(chunk, position);
    const BlockData before = chunk.GetBlock(place);
    if (before == cell) return;
    const Vector3iD address(position, chunk.WorldPos().Dimension);
    ITileEntityManager& entities = *_container.TileEntityManager();
    // The old tile entity goes before the cell is replaced and the new one comes after it. If only
    // the state of the same item changes, the old one isn't unregistered.
    if (before.ItemId() != cell.ItemId()) entities.UnregisterTileEntity(before, address);
    chunk.SetBlock(place, cell, {.Render = true, .Deferred = isWholeColumn});
    if (cell.ItemId() != ItemId::Air) entities.RegisterTileEntity(cell.ItemId(), address, cell, "");
    _container.RedstoneManager()->OnBlockChanged(&chunk, {position}, {before}, {cell});
}

void ServerWorldMirror::WriteSign(Vector3i position, int16_t dimension, const MinigameBlock& block) {
    // Only signs are handled; other tile entity data is passed over.
    if (!block.TileEntityData || !Is::Sign(ItemId(block.TileEntityData->ItemId))) return;
    LogErrorsOf([&] {
        _container.TileEntityManager()->SignManager()->UpdateSignText({position, dimension},
                                                                      block.TileEntityData->Deserialize());
    });
}

// --- What the player does

void ServerWorldMirror::Send(const SetBlockMessage& message) {
    _client.AddGlobalMessageToSendQueue(message.Serialize(MessageVersion));
}

void ServerWorldMirror::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                       const std::vector<BlockData>& before, const std::vector<BlockData>& now) {
    SetBlockMessage message;
    message.UserId = _userId;
    message.Dimension = static_cast<DimensionType>(chunk->WorldPos().Dimension);
    std::lock_guard lock(_lock);  // what waits is in the order of the messages
    for (size_t i = 0; i < positions.size(); i++) {
        message.WorldPos = positions[i];
        message.CurrentBlock = BlockAt(positions[i], now[i]);
        message.ReferenceBlock.reset();
        MinigameBlock known;
        // The original goes along only with the first recorded change of a cell. Later ones keep
        // the original already on record, so the record spans from the beginning to now.
        if (!_changes.ContainsBlock(positions[i], message.Dimension, known))
            message.ReferenceBlock = BlockAt(positions[i], before[i]);
        _changes.SetBlock(positions[i], message.ReferenceBlock.value_or(known), message.CurrentBlock,
                          message.Dimension);
        Unconfirmed& cells = _changed[positions[i]];
        // The cell before the first unanswered change is the confirmed one. Stone turned to dirt
        // and then to wood gives stone, dirt, wood.
        if (cells.empty()) cells.push_back(before[i]);
        cells.push_back(now[i]);
        Send(message);
    }
}

void ServerWorldMirror::SendTileEntity(ItemId itemId, Vector3i position, const BlockData& cell) {
    SetBlockMessage message;
    message.UserId = _userId;
    message.Dimension = _container.LocalPlayer()->PlayerData()->DimensionType;
    message.WorldPos = position;
    message.CurrentBlock = BlockAt(position, cell);
    // This is only sent, neither recorded nor put among the unconfirmed changes, so RollBack
    // doesn't take it back.
    if (Is::Sign(itemId)) {
        if (const auto sign = _container.TileEntityManager()->GetSign(position, itemId))
            message.CurrentBlock.TileEntityData =
                MinigameTileEntityData().Serialize(static_cast<uint8_t>(itemId), sign->Text());
    }
    Send(message);
}

void ServerWorldMirror::RollBack() {
    std::unordered_map<Vector3i, Unconfirmed> changed;
    {
        // The map is swapped out so that the lock is free while cells are written: a block change
        // set off by Write would come to OnBlockChanged, which takes the same lock.
        std::lock_guard lock(_lock);
        changed.swap(_changed);
    }
    for (const auto& [position, cells] : changed) {
        Record(position, BlockAt(position, cells.back()), BlockAt(position, cells.front()), DimensionType::Upper);
        Chunk* chunk = _container.World()->GetChunk(position);
        // Straight back to the confirmed cell, whatever the number of changes: stone, dirt, wood
        // becomes stone. Where no stable chunk is loaded, only the record is adjusted.
        if (chunk && chunk->IsStable()) Write(*chunk, position, cells.front(), false);
    }
}

}  // namespace Vantor::Cubora
