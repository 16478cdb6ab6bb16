#include "world/persistence/WorldSerializer.h"

#include <array>
#include <filesystem>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "ui/menu/DataCache.h"
#include "world/persistence/SafeFile.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

namespace {

void WritePortals(ByteWriter& writer, const std::vector<PortalData>& portals) {
    writer.Int32(portals.size());
    for (const PortalData& portal : portals) {
        writer.Position(portal.Position)
            .Bool(portal.IsDirectionX)
            .Int32(portal.DimensionType)
            .Position(portal.PlayerPosition);
        writer.Int32(portal.Corners.size());
        for (Vector3i corner : portal.Corners) writer.Position(corner);
        writer.Int32(0);  // waiting creatures: none yet
    }
}

PortalData ReadPortal(ByteReader& reader, int32_t version) {
    PortalData portal;
    portal.Position = reader.Position3();
    portal.IsDirectionX = reader.Bool();
    portal.DimensionType = reader.Int32<DimensionType>();
    portal.PlayerPosition = reader.Position3();
    for (int32_t corners = reader.Count(12); corners > 0; corners--) portal.Corners.push_back(reader.Position3());
    if (version >= 10) {
        for (int32_t entities = reader.Count(4); entities > 0; entities--) reader.Skip(reader.Int32());
    }
    return portal;
}

void WriteTeamPoints(ByteWriter& writer, const std::map<Team, Vector3i>& points) {
    writer.Byte(points.size());
    for (const auto& [team, position] : points) writer.Byte(team).Position(position);
}

void ReadTeamPoints(ByteReader& reader, std::map<Team, Vector3i>& points) {
    for (int count = reader.Byte(); count > 0; count--) {
        Team team = reader.Byte<Team>();
        points[team] = reader.Position3();
    }
}

void WriteMinigame(ByteWriter& writer, const WorldData& world) {
    writer.Byte(world.MultiplayerType).Bool(world.LoadWholeWorld);
    WriteTeamPoints(writer, world.TeamSpawnPoints);
    writer.Byte(world.DropPoints.size());
    for (const DropPointData& point : world.DropPoints) writer.Byte(point.Team).Position(point.DropPosition);
    WriteTeamPoints(writer, world.TeamSacredObjectPoints);
    writer.Byte(world.Distributors.size());
    for (const DistributorData& d : world.Distributors)
        writer.Byte(d.Id).Byte(d.Tier).Position(d.Position).Position(d.DropPosition);
    writer.Byte(world.Traders.size());
    for (const TraderData& trader : world.Traders) writer.Byte(trader.Id).Byte(trader.Team).Position(trader.Position);
}

void ReadMinigame(ByteReader& reader, WorldData& world) {
    world.MultiplayerType = reader.Byte<MultiplayerType>();
    world.LoadWholeWorld = reader.Bool();
    ReadTeamPoints(reader, world.TeamSpawnPoints);
    for (int count = reader.Byte(); count > 0; count--) {
        Team team = reader.Byte<Team>();
        world.DropPoints.push_back({team, reader.Position3()});
    }
    ReadTeamPoints(reader, world.TeamSacredObjectPoints);
    for (int count = reader.Byte(); count > 0; count--) {
        DistributorData distributor;
        distributor.Id = reader.Byte<EntityId>();
        distributor.Tier = reader.Byte();
        distributor.Position = reader.Position3();
        distributor.DropPosition = reader.Position3();
        world.Distributors.push_back(distributor);
    }
    for (int count = reader.Byte(); count > 0; count--) {
        TraderData trader;
        trader.Id = reader.Byte<EntityId>();
        trader.Team = reader.Byte<Team>();
        trader.Position = reader.Position3();
        world.Traders.push_back(trader);
    }
}

// Records before version 8 number the sharing types otherwise.
SharedWorldSortType SharingTypeOf(int32_t value, int32_t version) {
    if (version < 8 && value >= 0 && value <= 2) {
        constexpr SharedWorldSortType Older[]{SharedWorldSortType::None, SharedWorldSortType::EditorsChoice,
                                              SharedWorldSortType::MyUploads};
        return Older[value];
    }
    return static_cast<SharedWorldSortType>(value);
}

}  // namespace

std::vector<uint8_t> WorldSerializer::Compose(GameData& gameData) const {
    WorldData& world = gameData.WorldData;
    const ClientSharedWorldInfo& shared = world.SharedInfo;
    world.DataVersion = std::max(world.DataVersion, DATA_VERSION);
    bool playing = _container.GameInjected() && _container.EngineEvents();
    ByteWriter writer(1024);
    writer.Int32(world.DataVersion).Int32(world.WorldId).Text(world.WorldName).Int32(world.BiomeMapVersion).Byte(0);
    writer.Position(world.WorldSpawnPosition).Int64(playing ? _container.EngineEvents()->Time() : world.Time);
    writer.Int32(0);  // players: none yet
    writer.Int64(world.RandomSeed).Bool(world.AlwaysDay).Int32(world.GameType);
    writer.Text(shared.UniqeId).Bool(shared.IsBenchmark).Bool(shared.IsReviewed).Int32(shared.SharingType);
    writer.Int32(shared.Likes).Int32(shared.Downloads);
    writer.Int32(world.WorldType).Bool(world.IsNew).Double(world.Size);
    writer.Int64(playing ? Engine::Clock::LocalTicks() : world.LastTimePlayed);
    writer.Int32(world.WeatherData.WeatherType)
        .Int64(world.WeatherData.TimeWhenStartWeatherEvent)
        .Int64(world.WeatherData.TimeWhenEndWeatherEvent)
        .Int32(world.WeatherData.CreativeWeatherType);
    WritePortals(writer, world.Portals);
    writer.Int32(world.LevelDifficulty).Text(world.IconDigest);
    writer.Bool(world.GameType == GameType::Creative || world.WasCreative).Int64(world.ChangedBlocksCount);
    writer.Int64(gameData.BlueprintsLastUpdated).Int32(0);  // blueprints: none yet
    writer.Text(gameData.Peer2PeerId).Int32(gameData.IsPeer2PeerClient).Int32(gameData.IsPeer2PeerEnabled);
    gameData.Diffs->Serialize(writer);
    WriteMinigame(writer, world);
    gameData.Diffs->SerializeTileEntities(writer);
    writer.Text(shared.Url)
        .Int64(world.LastAnimalsSpawnPerion)
        .Int32(shared.ServerVersion)
        .Int32(world.GeneratorVersion);
    std::vector<uint8_t> options;
    GeneratorData::Serialize(world.GeneratorData, options);
    writer.Bytes(options);
    return writer.Take();
}

void WorldSerializer::Parse(std::span<const uint8_t> data, GameData& gameData) const {
    WorldData& world = gameData.WorldData;
    ClientSharedWorldInfo& shared = world.SharedInfo;
    ByteReader reader(data);
    int32_t version = world.DataVersion = reader.Int32();
    world.WorldId = reader.Int32();
    world.WorldName = reader.Text();
    world.BiomeMapVersion = reader.Int32();
    reader.Byte();
    world.WorldSpawnPosition = reader.Position3();
    world.Time = reader.Int64();
    if (reader.Int32() != 0) throw std::runtime_error("The world's record holds players that can't be read yet");
    world.RandomSeed = reader.Int64();
    world.AlwaysDay = reader.Bool();
    world.GameType = reader.Int32<GameType>();
    shared.UniqeId = reader.Text();
    if (shared.IsShared()) shared.IsDownloaded = true;
    shared.IsBenchmark = reader.Bool();
    shared.IsReviewed = reader.Bool();
    shared.SharingType = SharingTypeOf(reader.Int32(), version);
    shared.Likes = reader.Int32();
    shared.Downloads = reader.Int32();
    world.WorldType = reader.Int32<WorldType>();
    world.IsNew = reader.Bool();
    world.Size = reader.Double();
    world.LastTimePlayed = reader.Int64();
    world.WeatherData.WeatherType = reader.Int32<WeatherType>();
    world.WeatherData.TimeWhenStartWeatherEvent = reader.Int64();
    world.WeatherData.TimeWhenEndWeatherEvent = reader.Int64();
    world.WeatherData.CreativeWeatherType = reader.Int32<WeatherType>();
    for (int32_t portals = reader.Count(33); portals > 0; portals--)
        world.Portals.push_back(ReadPortal(reader, version));
    world.LevelDifficulty = reader.Int32<LevelDifficulty>();
    world.IconDigest = reader.Text();
    world.WasCreative = reader.Bool();
    world.ChangedBlocksCount = reader.Int64();
    gameData.BlueprintsLastUpdated = reader.Int64();
    if (reader.Int32() != 0) throw std::runtime_error("The world's record holds blueprints that can't be read yet");
    if (version <= 3) UpdateFurniture(world.WorldName, world.WorldId);
    if ((shared.IsDownloaded && reader.AtEnd()) || version < 4) return;

    gameData.Peer2PeerId = reader.Text();
    gameData.IsPeer2PeerClient = reader.Int32() == 1;
    gameData.IsPeer2PeerEnabled = reader.Int32() == 1;
    gameData.Diffs->Deserialize(reader);
    if (version < 5) return;
    ReadMinigame(reader, world);
    if (version < 6) return;
    gameData.Diffs->DeserializeTileEntities(reader);
    if (version < 9) return;
    std::string url = reader.Text();
    if (!url.empty()) shared.Url = url;
    world.LastAnimalsSpawnPerion = reader.Int64();
    shared.ServerVersion = reader.Int32();
    world.GeneratorVersion = reader.Int32();
    GeneratorData::Deserialize(data, reader.Position(), world.GeneratorData);
}

void WorldSerializer::InvalidateWorldList() const {
    if (DataCache* cache = _container.DataCache()) cache->InvalidateAllCache();
}

bool WorldSerializer::Serialize(GameData& gameData) {
    std::lock_guard lock(_lock);
    const WorldData& world = gameData.WorldData;
    std::vector<uint8_t> record;
    try {
        record = Compose(gameData);
    } catch (...) {
        DebugVantor::LogException();
        return false;
    }
    bool written = true;
    auto write = [&](const char* name, const char* failure) {
        try {
            SafeFile::Write(PathHelper::WorldFilePath(name, world.WorldName, world.WorldId), record);
        } catch (const std::exception& error) {
            DebugVantor::LogError(std::string(failure) + error.what());
            written = false;
        }
    };
    if (PathHelper::WorldExists(world.WorldName, world.WorldId)) write(SECONDARY, "Cant save secondary");
    written = true;
    write(PRIMARY, "Cant save primary");
    InvalidateWorldList();
    return written;
}

// Both copies of the record, the newer one first: either of them may have missed the last save.
static std::array<std::string, 2> Copies(const std::string& worldName, int worldId, bool worldNameFromFS) {
    namespace fs = std::filesystem;
    std::array copies{PathHelper::WorldFilePath(WorldSerializer::SECONDARY, worldName, worldId, worldNameFromFS),
                      PathHelper::WorldFilePath(WorldSerializer::PRIMARY, worldName, worldId, worldNameFromFS)};
    std::error_code missing;  // counts as the oldest
    if (fs::last_write_time(copies[0], missing) < fs::last_write_time(copies[1], missing))
        std::swap(copies[0], copies[1]);
    return copies;
}

std::vector<uint8_t> WorldSerializer::ReadBinaryGameData(const std::string& worldName, int worldId,
                                                         bool worldNameFromFS) {
    std::lock_guard lock(_lock);
    auto [newer, older] = Copies(worldName, worldId, worldNameFromFS);
    try {
        return SafeFile::Read(newer);
    } catch (const std::exception&) {
        return SafeFile::Read(older);
    }
}

bool WorldSerializer::Deserialize(std::span<const uint8_t> data, GameData& gameData) {
    bool whole = true;
    try {
        Parse(data, gameData);
    } catch (...) {
        DebugVantor::LogException();
        whole = false;
    }
    InvalidateWorldList();
    return whole;
}

void WorldSerializer::Deserialize(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS) {
    const auto copies = Copies(worldName, worldId, worldNameFromFS);
    GameData rest;
    for (const std::string& copy : copies) {
        std::vector<uint8_t> record;
        try {
            std::lock_guard lock(_lock);
            record = SafeFile::Read(copy);
        } catch (const std::exception&) {
            continue;
        }
        GameData read;
        bool isWhole = Deserialize(record, read);
        if (isWhole || rest.WorldData.RandomSeed == 0) rest = read;
        if (!isWhole) continue;
        gameData = rest;
        return;
    }
    // Without its seed the world would go on as another one.
    if (rest.WorldData.RandomSeed == 0)
        throw std::runtime_error("There is no readable record of the world " + worldName);
    // What is left is saved again, so what can't be read goes aside first. One copy stays until the new one is there.
    std::lock_guard lock(_lock);
    SafeFile::MoveAside(copies[1]);
    SafeFile::Write(copies[1], Compose(rest));
    SafeFile::MoveAside(copies[0]);
    gameData = rest;
}

void WorldSerializer::UpdateFurniture(const std::string& worldName, int worldId) {
    namespace fs = std::filesystem;
    fs::path own = PathHelper::GetFurnitureSavePath(worldName, worldId),
             shared = PathHelper::GetSharedFurnitureSavePath();
    if (fs::exists(own) || !fs::exists(shared)) return;
    PathHelper::CopyDirectory(shared, own, true, false);
}

}  // namespace Vantor::Cubora
