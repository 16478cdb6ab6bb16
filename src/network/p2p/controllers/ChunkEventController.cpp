#include "network/p2p/controllers/ChunkEventController.h"

#include <filesystem>

#include "entities/ai/SpawnManagerBase.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/PlayerCodes.h"
#include "network/transport/KnownValue.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/CreateAndSendChunkTask.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/generation/IGenerator.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeChunkSerializer.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/WorldRecord.h"
#include "world/storage/Chunk.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

constexpr size_t MostAwaited = 1024;  // columns of one guest
// With more on the way to a guest, what he asks for again is among it.
constexpr size_t MuchUnsent = 64 << 10;  // bytes

static std::string FileOf(Chunk2i chunkPos) {
    return SafeChunkSerializer::GetChunkPath(IServiceLocator::Current().GameData()->WorldData.WorldId, chunkPos);
}

// What the disk doesn't take stays in memory until it does.
static void Keep(const std::string& path, const std::vector<uint8_t>& file) {
    SaveStore& files = IServiceLocator::Current().SaveManager()->Files();
    if (!files.IsUnwritten(path) && LogErrorsOf([&] { SafeFile::Write(path, file); })) return;
    files.Write(path, file);
    LogErrorsOf([&] { files.Commit(std::filesystem::path(path).parent_path()); });
}

static Chunk2i CheckedColumn(int32_t x, int32_t z, DimensionType dimension) {
    const bool isInWorld = std::max(std::abs(int64_t{x}), std::abs(int64_t{z})) <= WorldRecord::FarthestPlace;
    if (!isInWorld || x % Chunk::SIZE_X || z % Chunk::SIZE_Z) throw FormatError("No corner of a column");
    return Chunk2i(x, z, int16_t(dimension));
}

// --- The host

// He plays there as soon as he has it, and so may others. The host holds land only where he is himself.
static bool IsAround(int64_t guest, Chunk2i column) {
    const IServiceLocator& locator = IServiceLocator::Current();
    GameData& game = *locator.GameData();
    const std::string id = Helper::DecodePlayerId(guest);
    const auto host = locator.LocalPlayer();
    if (!host || column.Dimension != int16_t(host->PlayerData()->DimensionType) || !game.HasPlayerData(id))
        return false;
    const Vector2i way = BlockHelper::WorldToChunkPosition(game.GetPlayerData(id)->SpawnPosition) - column.Pos;
    return std::max(std::abs(way.x), std::abs(way.z)) <= Chunk::SIZE_X;
}

void ChunkEventController::OnEvent(const RequestChunkEvent& event) {
    if (event.RaisedBy == 0) return DebugVantor::LogError("Unexpected RequestChunkEvent from server!");
    const Chunk2i column = CheckedColumn(event.X, event.Z, event.Dimension);
    // Anybody in the room is heard. Whoever has shaken hands is in the world's record, also after the host was away.
    if (!IServiceLocator::Current().GameData()->HasPlayerData(Helper::DecodePlayerId(event.RaisedBy))) return;
    auto answer = ResponseChunkEvent::Create(event.RaisedBy);
    answer.X = event.X;
    answer.Z = event.Z;
    answer.Dimension = event.Dimension;
    answer.IsSaved = true;
    answer.Send();
    {
        std::lock_guard lock(_lock);
        Guest& guest = _guests[event.RaisedBy];
        if (guest.Awaited.size() >= MostAwaited || guest.Awaited.contains(column)) return;
        if (guest.Sent.contains(column) && RelayNetwork::UnsentTo(event.RaisedBy) > MuchUnsent) return;
        guest.Awaited.insert(column);
    }
    auto task = std::make_shared<CreateAndSendChunkTask>(Priority::High);
    task->ConnectionId = event.RaisedBy;
    task->ChunkPos = column;
    task->HasToBeLoaded = IsAround(event.RaisedBy, column);
    task->ChunkEventController = this;
    ThreadProcessor::Instance().AddTask(task);
}

void ChunkEventController::SendChunk(int64_t connectionId, Chunk2i chunkPos, bool isSaved,
                                     const std::vector<ChunkDiff>& diffs) {
    {
        std::lock_guard lock(_lock);
        const auto guest = _guests.find(connectionId);
        if (guest == _guests.end() || !guest->second.Awaited.erase(chunkPos)) return;
        guest->second.Sent.insert(chunkPos);
    }
    ByteWriter data;
    data.Int32(chunkPos.Pos.x).Int32(chunkPos.Pos.z).Int32(chunkPos.Dimension).Int32(int32_t(diffs.size()));
    for (const ChunkDiff& diff : diffs) DiffController::WriteDiff(data, diff);
    if (isSaved) data.Bytes(IServiceLocator::Current().SaveManager()->Files().Read(FileOf(chunkPos)));
    auto event = ChunkDataEvent::Create(connectionId);
    event.X = chunkPos.Pos.x;
    event.Z = chunkPos.Pos.z;
    event.Dimension = DimensionType(chunkPos.Dimension);
    event.Data = data.Take();
    event.Send();
    InvokeInMainThread([chunkPos] {
        if (const auto spawner = IServiceLocator::Current().SpawnManager()) spawner->TellWhoWaitsIn(chunkPos);
    });
}

bool ChunkEventController::WasSent(int64_t connectionId, Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    const auto guest = _guests.find(connectionId);
    return guest != _guests.end() && (guest->second.HasStayed || guest->second.Sent.contains(chunkPos));
}

bool ChunkEventController::IsAwaited(int64_t connectionId, Chunk2i chunkPos) const {
    std::lock_guard lock(_lock);
    const auto guest = _guests.find(connectionId);
    return guest != _guests.end() && guest->second.Awaited.contains(chunkPos);
}

void ChunkEventController::Forget(int64_t connectionId) {
    std::lock_guard lock(_lock);
    _guests.erase(connectionId);
}

void ChunkEventController::NoteStayed(int64_t connectionId) {
    std::lock_guard lock(_lock);
    _guests[connectionId].HasStayed = true;
}

void ChunkEventController::ForgetAll() {
    std::lock_guard lock(_lock);
    _guests.clear();
}

// --- A guest

void ChunkEventController::SendChunkRequest(Chunk2i chunkPos) {
    auto event = RequestChunkEvent::Create(GlobalTargets::OnlyServer);
    event.X = chunkPos.Pos.x;
    event.Z = chunkPos.Pos.z;
    event.Dimension = DimensionType(chunkPos.Dimension);
    event.Send();
}

// The host's changes are older than those that came since the request.
void ChunkEventController::OnEvent(const ChunkDataEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.Generator()) return;
    ByteReader reader(event.Data);
    const int32_t x = reader.Int32(), z = reader.Int32(), dimension = reader.Int32();
    const Chunk2i column = CheckedColumn(x, z, KnownValue<DimensionType>(dimension));
    if (!GeneratorClientRemote::IsAwaited(column)) return;  // it was asked for twice, and is there
    DiffController& diffs = *locator.GameData()->Diffs;
    std::vector<ChunkDiff> hosts(size_t(reader.Count(20)));
    for (ChunkDiff& diff : hosts) {
        diff = DiffController::ReadDiff(reader);
        DiffController::FillPlaces(diff);
        diff.ChunkPos.Dimension = column.Dimension;
        if (diff.ChunkPos != column) throw FormatError("A change of another column");
    }
    for (const ChunkDiff& diff : diffs.GetDiffs(column)) hosts.push_back(diff);
    diffs.ResetDiffs(column);
    for (const ChunkDiff& diff : hosts) diffs.Add(diff);

    auto keep = [column, path = FileOf(column), file = reader.Bytes(reader.Remaining())] {
        Keep(path, file);
        if (const auto generator = IServiceLocator::Current().Generator()) generator->OnChunkResponse(column, true);
    };
    Schedule(std::move(keep), Priority::High);
}

}  // namespace Vantor::Cubora
