/*
 * Writes a world's record and reads it back, saving what it can from a damaged one. The order is
 * head, players, seed, world, blueprints, then the sections that later versions added, each read
 * only if the record's version has it. Players and blueprints have no length in front, so behind a
 * damaged one the next part is found by trial: a place counts if everything from there can be read
 * up to the very end. A change to a write function needs the same change in its read function and
 * a new version.
 */
#include "world/persistence/WorldRecord.h"

#include <ranges>

#include "blueprints/BlueprintManager.h"
#include "engine/core/Engine.h"
#include "engine/core/Object.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/Errors.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/PlayerSerializer.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora::WorldRecord {

using Engine::Need;

namespace {

// The versions that brought them.
constexpr int WithPeers = 4, WithMinigames = 5, WithTileChanges = 6, WithNewSharingTypes = 8, WithGenerator = 9,
              WithPortalEntities = 10;
// The least that one takes.
constexpr int32_t PlayerBytes = 154, PortalBytes = 33, PositionBytes = 12, EntityBytes = 4;
constexpr int64_t MostPlayerBytes = 1 << 18;  // that are searched behind a damaged one

// Null unless a world is being played.
IEngineEvents* RunningClock(IServiceLocator& container) {
    // Decides whether the time and the last played date come from the running game or stay as they
    // were loaded.
    return container.GameInjected() ? container.EngineEvents() : nullptr;
}

// --- Up to the seed

void WritePlayers(ByteWriter& writer, const GameData& game, IServiceLocator& container) {
    // Only those count that are written: the records don't tell their lengths.
    ByteWriter records;
    int32_t count = 0;
    for (const auto& player : game.GetPlayers()) {
        int32_t before = records.Size();
        container.SaveManager()->SerializePlayer(*player, records);
        // SerializePlayer may write nothing for a player. If the buffer didn't grow, that player
        // isn't counted, or reading would take the seed for one more player.
        count += records.Size() > before;
    }
    writer.Int32(count).Bytes(records.Written());
}

void ReadPlayers(ByteReader& reader, GameData& game, IServiceLocator& container) {
    for (int32_t count = reader.Count(PlayerBytes); count > 0; count--) {
        try {
            auto player = container.SaveManager()->DeserializePlayer(reader);
            // Without a length there is no way to step over this player, so the whole list ends
            // here.
            if (!player) throw FormatError("A player's record can't be read");
            game.SetPlayerData(std::move(player));
        } catch (const DamagedPlayerRecord& damage) {
            // Keeps what could be read of this player, then passes the error on, since the reader
            // no longer stands at the start of the next record.
            game.SetPlayerData(damage.Readable);
            throw;
        }
    }
}

// The version goes first because reading the later parts depends on it, and the seed goes last,
// right behind the players. The zero byte is read back and ignored.
void WriteHead(ByteWriter& writer, const GameData& game, IServiceLocator& container) {
    const WorldData& world = game.WorldData;
    IEngineEvents* clock = RunningClock(container);
    writer.Int32(world.DataVersion).Int32(world.WorldId).Text(world.WorldName).Int32(world.BiomeMapVersion).Byte(0);
    writer.Position(world.WorldSpawnPosition).Int64(clock ? clock->Time() : world.Time);
    WritePlayers(writer, game, container);
    writer.Int64(world.RandomSeed);
}

// Stops before the players so that Read can note where they begin and search from there if one is
// damaged.
void ReadUpToPlayers(ByteReader& reader, GameData& game) {
    WorldData& world = game.WorldData;
    world.DataVersion = reader.Int32();
    world.WorldId = reader.Int32();
    world.WorldName = reader.Text();
    world.BiomeMapVersion = reader.Int32();
    reader.Byte();
    world.WorldSpawnPosition = InsideWorld(reader.Position3());
    world.Time = reader.Int64();
}

// --- What all versions have

void WriteSharing(ByteWriter& writer, const ClientSharedWorldInfo& shared) {
    writer.Text(shared.UniqeId).Bool(shared.IsBenchmark).Bool(shared.IsReviewed).Int32(shared.SharingType);
    writer.Int32(shared.Likes).Int32(shared.Downloads);
}

void ReadSharing(ByteReader& reader, ClientSharedWorldInfo& shared, int32_t version) {
    constexpr SharedWorldSortType OlderTypes[]{SharedWorldSortType::None, SharedWorldSortType::EditorsChoice,
                                               SharedWorldSortType::MyUploads};
    shared.UniqeId = reader.Text();
    // Not stored, but derived from the sharing id. ReadBehindBlueprints needs it later to accept a
    // record that ends early.
    if (shared.IsShared()) shared.IsDownloaded = true;
    shared.IsBenchmark = reader.Bool();
    shared.IsReviewed = reader.Bool();
    int32_t type = reader.Int32();
    // Before version 8 the numbers 0 to 2 were places in OlderTypes: a 1 in a version 7 record
    // means EditorsChoice, while in version 8 it is cast as it is. Other numbers are cast in all
    // versions.
    bool isOlderType = version < WithNewSharingTypes && type >= 0 && type < std::ssize(OlderTypes);
    shared.SharingType = isOlderType ? OlderTypes[type] : SharedWorldSortType(type);
    shared.Likes = reader.Int32();
    shared.Downloads = reader.Int32();
}

void WriteWeather(ByteWriter& writer, const WeatherData& weather) {
    writer.Int32(weather.WeatherType).Int64(weather.TimeWhenStartWeatherEvent).Int64(weather.TimeWhenEndWeatherEvent);
    writer.Int32(weather.CreativeWeatherType);
}

void ReadWeather(ByteReader& reader, WeatherData& weather) {
    weather.WeatherType = reader.Int32<WeatherType>();
    weather.TimeWhenStartWeatherEvent = reader.Int64();
    weather.TimeWhenEndWeatherEvent = reader.Int64();
    weather.CreativeWeatherType = reader.Int32<WeatherType>();
}

void WritePortal(ByteWriter& writer, const PortalData& portal, IServiceLocator& container) {
    writer.Position(portal.Position).Bool(portal.IsDirectionX).Int32(portal.DimensionType);
    writer.Position(portal.PlayerPosition).Int32(portal.Corners.size());
    for (Vector3i corner : portal.Corners) writer.Position(corner);
    writer.Int32(portal.Entities.size());
    for (const auto& entity : portal.Entities) EntitySerializerExtensions::Serialize(*entity, writer, container);
}

// Without a container its creatures are passed over, and nothing is logged.
PortalData ReadPortal(ByteReader& reader, int32_t version, IServiceLocator* container) {
    PortalData portal;
    portal.Position = reader.Position3();
    portal.IsDirectionX = reader.Bool();
    portal.DimensionType = reader.Int32<DimensionType>();
    portal.PlayerPosition = reader.Position3();
    for (int32_t count = reader.Count(PositionBytes); count > 0; count--) portal.Corners.push_back(reader.Position3());
    // Records before version 10 have nothing more for this portal, and the next one follows right
    // behind the corners.
    if (version < WithPortalEntities) return portal;
    std::vector<EntityData> entities;
    for (int32_t count = reader.Count(EntityBytes); count > 0; count--) {
        // Each creature has its length in front, so a trial reading can step over it without
        // building it.
        if (!container)
            reader.Skip(reader.Count(1));
        else if (!EntitySerializerExtensions::Deserialize(reader, entities, *container))
            throw FormatError("The record ends inside a portal's creature");
    }
    for (EntityData& entity : entities) portal.Entities.push_back(std::make_shared<EntityData>(std::move(entity)));
    return portal;
}

void WriteWorld(ByteWriter& writer, const WorldData& world, IServiceLocator& container) {
    writer.Bool(world.AlwaysDay).Int32(world.GameType);
    WriteSharing(writer, world.SharedInfo);
    writer.Int32(world.WorldType).Bool(world.IsNew).Double(world.Size);
    // Outside of play the old date is kept, so merely rewriting a record doesn't make the world
    // look played.
    writer.Int64(RunningClock(container) ? Engine::Clock::LocalTicks() : world.LastTimePlayed);
    WriteWeather(writer, world.WeatherData);
    writer.Int32(world.Portals.size());
    for (const PortalData& portal : world.Portals) WritePortal(writer, portal, container);
    writer.Int32(world.LevelDifficulty).Text(world.IconDigest);
    // Once set, the flag stays: a world that was creative and is now played in another mode still
    // writes true.
    writer.Bool(world.GameType == GameType::Creative || world.WasCreative).Int64(int64_t(world.ChangedBlocksCount));
}

// Needs DataVersion to be set already, as sharing and portals are read by it. Read gets it from
// the head; IsRestOfRecord sets it by hand.
void ReadWorld(ByteReader& reader, WorldData& world, IServiceLocator* container) {
    world.AlwaysDay = reader.Bool();
    world.GameType = reader.Int32<GameType>();
    ReadSharing(reader, world.SharedInfo, world.DataVersion);
    world.WorldType = reader.Int32<WorldType>();
    world.IsNew = reader.Bool();
    world.Size = reader.Double();
    world.LastTimePlayed = reader.Int64();
    ReadWeather(reader, world.WeatherData);
    for (int32_t count = reader.Count(PortalBytes); count > 0; count--)
        world.Portals.push_back(ReadPortal(reader, world.DataVersion, container));
    world.LevelDifficulty = reader.Int32<LevelDifficulty>();
    world.IconDigest = reader.Text();
    world.WasCreative = reader.Bool();
    world.ChangedBlocksCount = reader.Int64();
}

// --- What later versions added

void WritePeers(ByteWriter& writer, const GameData& game) {
    // The flags take four bytes each. Reading takes only 1 for true.
    writer.Text(game.Peer2PeerId).Int32(bool(game.IsPeer2PeerClient)).Int32(bool(game.IsPeer2PeerEnabled));
    game.Diffs->Serialize(writer);
}

void ReadPeers(ByteReader& reader, GameData& game) {
    game.Peer2PeerId = reader.Text();
    game.IsPeer2PeerClient = reader.Int32() == 1;
    game.IsPeer2PeerEnabled = reader.Int32() == 1;
    game.Diffs->Deserialize(reader);
}

// Writes the count, which is one byte, and returns as many entries as it can tell of.
auto Counted(ByteWriter& writer, const auto& list) {
    // 300 entries are cut to 255 with a log line, because a larger number would wrap in the byte
    // and shift all that follows. A range-for calls this once before its first pass, so the count
    // lands in front of the entries. The view refers to the list, which must outlive it.
    auto count = std::min<std::ptrdiff_t>(std::ssize(list), UINT8_MAX);
    if (count < std::ssize(list)) DebugVantor::LogError("A list of the world's record is cut to 255 entries.");
    writer.Byte(count);
    return list | std::views::take(count);
}

void WriteTeamPoints(ByteWriter& writer, const std::map<Team, Vector3i>& points) {
    for (const auto& [team, position] : Counted(writer, points)) writer.Byte(team).Position(position);
}

void ReadTeamPoints(ByteReader& reader, std::map<Team, Vector3i>& points) {
    for (int count = reader.Byte(); count > 0; count--) {
        Team team = reader.Byte<Team>();
        // A second point of the same team would be dropped silently by the map, so it counts as
        // damage. This also helps the trial readings to reject wrong places.
        if (!points.emplace(team, reader.Position3()).second) throw FormatError("A team has two points");
    }
}

// Five lists, each with its own count byte. ReadMinigame must take them in this order.
void WriteMinigame(ByteWriter& writer, const WorldData& world) {
    writer.Byte(world.MultiplayerType).Bool(world.LoadWholeWorld);
    WriteTeamPoints(writer, world.TeamSpawnPoints);
    for (const DropPointData& point : Counted(writer, world.DropPoints))
        writer.Byte(point.Team).Position(point.DropPosition);
    WriteTeamPoints(writer, world.TeamSacredObjectPoints);
    for (const DistributorData& giver : Counted(writer, world.Distributors))
        writer.Byte(giver.Id).Byte(giver.Tier).Position(giver.Position).Position(giver.DropPosition);
    for (const TraderData& trader : Counted(writer, world.Traders))
        writer.Byte(trader.Id).Byte(trader.Team).Position(trader.Position);
}

void ReadMinigame(ByteReader& reader, WorldData& world) {
    world.MultiplayerType = reader.Byte<MultiplayerType>();
    world.LoadWholeWorld = reader.Bool();
    ReadTeamPoints(reader, world.TeamSpawnPoints);
    // Braces evaluate from left to right, so the team is read before its position, as it was
    // written.
    for (int count = reader.Byte(); count > 0; count--)
        world.DropPoints.push_back({reader.Byte<Team>(), reader.Position3()});
    ReadTeamPoints(reader, world.TeamSacredObjectPoints);
    for (int count = reader.Byte(); count > 0; count--) {
        DistributorData giver;
        giver.Id = reader.Byte<EntityId>();
        giver.Tier = reader.Byte();
        giver.Position = reader.Position3();
        giver.DropPosition = reader.Position3();
        world.Distributors.push_back(giver);
    }
    for (int count = reader.Byte(); count > 0; count--) {
        TraderData trader;
        trader.Id = reader.Byte<EntityId>();
        trader.Team = reader.Byte<Team>();
        trader.Position = reader.Position3();
        world.Traders.push_back(trader);
    }
}

void WriteTail(ByteWriter& writer, const WorldData& world) {
    writer.Text(world.SharedInfo.Url).Int64(world.LastAnimalsSpawnPerion).Int32(world.SharedInfo.ServerVersion);
    std::vector<uint8_t> options;
    GeneratorData::Serialize(world.GeneratorData, options);
    // The options have no length in front. Reading takes exactly GeneratorData::SerializationSize
    // bytes, so Serialize has to give that many.
    writer.Int32(world.GeneratorVersion).Bytes(options);
}

void ReadTail(ByteReader& reader, WorldData& world) {
    // An empty address leaves the one that is already there.
    if (std::string url = reader.Text(); !url.empty()) world.SharedInfo.Url = url;
    world.LastAnimalsSpawnPerion = reader.Int64();
    world.SharedInfo.ServerVersion = reader.Int32();
    world.GeneratorVersion = reader.Int32();
    GeneratorData::Deserialize(reader.Bytes(GeneratorData::SerializationSize), 0, world.GeneratorData);
}

void ReadBehindBlueprints(ByteReader& reader, GameData& game) {
    WorldData& world = game.WorldData;
    // A downloaded world may end right behind its blueprints. All that comes later then keeps its
    // defaults.
    if (world.SharedInfo.IsDownloaded && reader.AtEnd()) return;
    // The sections stand in the order of their versions, so an older record simply ends sooner:
    // version 5 has peers and minigame and nothing behind them.
    if (world.DataVersion >= WithPeers) ReadPeers(reader, game);
    if (world.DataVersion >= WithMinigames) ReadMinigame(reader, world);
    if (world.DataVersion >= WithTileChanges) game.Diffs->DeserializeTileEntities(reader);
    if (world.DataVersion >= WithGenerator) ReadTail(reader, world);
}

// --- Behind a damaged blueprint

bool IsEndOfBlueprints(std::span<const uint8_t> bytes, int32_t place, int32_t version) {
    try {
        GameData game;
        game.WorldData.DataVersion = version;
        ByteReader reader(bytes, place);
        ReadBehindBlueprints(reader, game);
        return reader.AtEnd();
    } catch (const std::exception&) {
        return false;
    }
}

// Blueprints don't tell their lengths: the last place from which the rest can be read up to the very end.
std::optional<int32_t> FindEndOfBlueprints(std::span<const uint8_t> bytes, int32_t from, int32_t version) {
    constexpr int32_t LongestRest = 4096;
    const auto end = static_cast<int32_t>(bytes.size());
    // Searches backwards through at most 4096 bytes: in a record of 10,000 it tries 10,000 down to
    // 5,904, or down to where the blueprints start if that is later. Version 3 has no sections
    // behind the blueprints, so the end itself fits at once.
    for (int32_t place = end; place >= std::max(from, end - LongestRest); place--)
        if (IsEndOfBlueprints(bytes, place, version)) return place;
    return {};
}

// False when blueprints were damaged, which costs only them.
bool ReadRest(std::span<const uint8_t> bytes, ByteReader& reader, GameData& game, IServiceLocator& container) {
    ReadWorld(reader, game.WorldData, &container);
    const int32_t start = reader.Position(), version = game.WorldData.DataVersion;
    bool isWhole = false;
    LogErrorsOf([&] { isWhole = BlueprintManager::Deserialize(container, reader, game); });
    // Damaged blueprints may still have left the reader at their end, which is tried before any
    // search.
    if (!isWhole && !IsEndOfBlueprints(bytes, reader.Position(), version)) {
        const auto end = FindEndOfBlueprints(bytes, start, version);
        // The world part stays as read; only what follows the blueprints is missing.
        if (!end) return false;
        // The caller's reader is moved, so the length that Read reports counts from here.
        reader = ByteReader(bytes, *end);
    }
    ReadBehindBlueprints(reader, game);
    return isWhole;
}

// --- Behind a damaged player

// Whether a seed and all that follows it stand here, up to the very end.
bool IsRestOfRecord(std::span<const uint8_t> bytes, int32_t version, IServiceLocator& container) {
    try {
        // A cheap look before the full trial: behind the eight bytes of the seed come one byte and
        // a number that may each be only 0 or 1. Read as unsigned, a negative number is too large
        // as well. The seed can't be checked, since any value is possible.
        ByteReader flags(bytes, sizeof(int64_t));
        if (flags.Byte() > 1 || flags.Int32<uint32_t>() > 1) return false;  // AlwaysDay and GameType
        GameData game;
        game.WorldData.DataVersion = version;
        ByteReader reader(bytes, sizeof(int64_t));
        ReadWorld(reader, game.WorldData, nullptr);
        BlueprintManager::Deserialize(container, reader, game);
        ReadBehindBlueprints(reader, game);
        // Reaching the end alone could be chance, so the world type has to be a known one too.
        return reader.AtEnd() &&
               static_cast<uint32_t>(game.WorldData.WorldType) <= static_cast<uint32_t>(WorldType::Flat);
    } catch (const std::exception&) {
        return false;
    }
}

// Players don't tell their lengths, so the seed is looked for. A doubt is no answer: it would make another world.
std::optional<int32_t> FindSeed(std::span<const uint8_t> bytes, int32_t from, int32_t version,
                                IServiceLocator& container) {
    std::optional<int32_t> found;
    // The sum is 64 bits wide, so it can't overflow for a place near the end of a large record. At
    // most 262,144 places are tried.
    for (int32_t place = from; place < std::min<int64_t>(std::ssize(bytes), from + MostPlayerBytes); place++) {
        if (!IsRestOfRecord(bytes.subspan(static_cast<size_t>(place)), version, container)) continue;
        // The search goes on after a hit to see whether it is the only one. One fit at 900 gives
        // 900; another at 950 gives nothing.
        if (found) return {};
        found = place;
    }
    return found;
}

}  // namespace

Vector3i InsideWorld(Vector3i place) {
    // Each axis is judged alone: if only x is too far out, x becomes 0 while y and z stay. Both
    // limits count as inside.
    auto inside = [](int at) { return at >= -FarthestPlace && at <= FarthestPlace ? at : 0; };
    return {inside(place.x), inside(place.y), inside(place.z)};
}

std::vector<uint8_t> Write(GameData& game, IServiceLocator& container) {
    WorldData& world = game.WorldData;
    // Raised in the game data itself, not just in the bytes, and before the head is written, which
    // stores it. A higher number is kept.
    world.DataVersion = std::max(world.DataVersion, Version);
    ByteWriter writer(1024);
    WriteHead(writer, game, container);
    WriteWorld(writer, world, container);
    BlueprintManager::Serialize(game, writer);
    // From here on the order is that of ReadBehindBlueprints.
    WritePeers(writer, game);
    WriteMinigame(writer, world);
    game.Diffs->SerializeTileEntities(writer);
    WriteTail(writer, world);
    return writer.Take();
}

// Goes in stages, each with its errors logged, so a later failure keeps what earlier stages put
// into `game`. Without the head the version is unknown and nothing more can be read. The result
// tells how far it came: HasSeed, then IsWhole, and in Length where the reader stopped.
Reading Read(std::span<const uint8_t> bytes, GameData& game, IServiceLocator& container) {
    ByteReader reader(bytes);
    Reading reading;
    if (!LogErrorsOf([&] { ReadUpToPlayers(reader, game); })) return reading;
    const int32_t firstPlayer = reader.Position();
    const bool hasPlayers = LogErrorsOf([&] { ReadPlayers(reader, game, container); });
    if (!hasPlayers) {
        // The search starts at the first player, since the place where reading failed may already
        // lie behind the seed.
        const auto seed = FindSeed(bytes, firstPlayer, game.WorldData.DataVersion, container);
        if (!seed) return reading;
        reader = ByteReader(bytes, *seed);
    }
    reading.HasSeed = LogErrorsOf([&] { game.WorldData.RandomSeed = reader.Int64(); });
    // ReadRest stands in front of &&, so it also runs when players were damaged. The record is
    // whole only if both players and blueprints were.
    if (reading.HasSeed) LogErrorsOf([&] { reading.IsWhole = ReadRest(bytes, reader, game, container) && hasPlayers; });
    reading.Length = reader.Position();
    return reading;
}

}  // namespace Vantor::Cubora::WorldRecord
