/*
 * Saves a world's record in up to two files and loads it from the better one. A save composes the
 * record once, puts a check number behind it, hands it to the SaveStore for each path and commits
 * the folder, either in one go or split into Keep and CommitKept. A load tries the tag files
 * first; when these don't serve, Examine settles on one binary record, which is then parsed into
 * the caller's game data. Copies found damaged are replaced on the way, so loading writes to the
 * disk too. Saves and finished loads both drop the cached world list.
 */
#include "world/persistence/WorldSerializer.h"

#include <zlib.h>

#include <filesystem>

#include "common/PathHelper.h"
#include "common/nbt/NbtFile.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/WorldRecord.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/persistence/legacy/LegacyWorldRecord.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

constexpr int WithOwnFurniture = 4;  // the version of the record that brought it

// Catches only what derives from std::exception, so the caller goes on to its next step after a
// failed write.
void LogFailureOf(const char* message, auto write) {
    try {
        write();
    } catch (const std::exception& error) {
        DebugVantor::LogError(std::string(message) + error.what());
    }
}

// Either copy may have missed the last save.
std::array<std::string, 2> NewerCopyFirst(const fs::path& folder, const SaveStore& files) {
    std::string primary = folder / WorldSerializer::PRIMARY, secondary = folder / WorldSerializer::SECONDARY;
    std::error_code missing;  // counts as the oldest
    // On an error last_write_time gives the smallest time, so a copy that isn't on the disk sorts
    // last. Equal times put SECONDARY first. An unwritten PRIMARY goes first whatever the times
    // are.
    if (files.IsUnwritten(primary) || fs::last_write_time(secondary, missing) < fs::last_write_time(primary, missing))
        return {primary, secondary};
    return {secondary, primary};
}

// Behind the record stand a mark and its check number. Readers of older versions never look that far.
constexpr int32_t SealMark = 0x5345414C;
// The mark fills the first 4 bytes and the check number the other 4, so a record of 100 bytes
// becomes 108.
constexpr size_t MarkBytes = 4, SealBytes = 8;

// The number covers the record alone, not the mark. Saving and checking both build the seal here,
// so a changed layout would make existing files count as unsealed or broken.
std::vector<uint8_t> SealOf(std::span<const uint8_t> record) {
    ByteWriter writer;
    writer.Int32(SealMark).Int32(int32_t(crc32_z(0, record.data(), record.size())));
    return writer.Take();
}

std::vector<uint8_t> Sealed(std::vector<uint8_t> record) {
    std::vector<uint8_t> seal = SealOf(record);
    record.insert(record.end(), seal.begin(), seal.end());
    return record;
}

enum class Seal { Missing, Whole, Broken };

// Cuts off a broken seal as well as a whole one, so that the record's reader meets only the
// record. With the mark at byte 100, 108 bytes shrink to 100; without a mark there they stay 108
// and count as unsealed.
Seal TakeSealOff(std::vector<uint8_t>& bytes) {
    if (bytes.size() < SealBytes) return Seal::Missing;
    std::span record = std::span(bytes).first(bytes.size() - SealBytes), found = std::span(bytes).last(SealBytes);
    const std::vector<uint8_t> due = SealOf(record);
    if (!std::equal(due.begin(), due.begin() + MarkBytes, found.begin())) return Seal::Missing;
    const Seal seal = std::ranges::equal(due, found) ? Seal::Whole : Seal::Broken;
    // Both spans look into these bytes, so the comparison has to be over before they shrink.
    bytes.resize(record.size());
    return seal;
}

struct Copy {
    std::string path;
    std::vector<uint8_t> record;
    Seal seal = Seal::Missing;
    GameData game;
    WorldRecord::Reading reading;

    // A record without a seal passes if it reads whole; a wrong number rules it out even then.
    bool IsSound() const { return reading.IsWhole && seal != Seal::Broken; }
};

// Throws an error of the system, lest the older copy take the place of a sound one.
Copy ReadCopy(const std::string& path, const SaveStore& files, IServiceLocator& container) {
    Copy copy{.path = path};
    try {
        copy.record = files.Read(path);
    } catch (const std::exception& error) {
        if (SafeFile::IsErrorOfSystem(error)) throw;
        // The record stays empty after such a failure, and the copy goes through the steps below
        // like an empty file.
        DebugVantor::LogException();
    }
    copy.seal = TakeSealOff(copy.record);
    if (copy.seal == Seal::Broken) DebugVantor::LogError("The check number is wrong: " + path);
    copy.reading = WorldRecord::Read(copy.record, copy.game, container);
    return copy;
}

// What the two copies in a folder are good for.
struct Copies {
    std::vector<uint8_t> record;       // complete, also where it had to be made of a damaged copy
    std::vector<std::string> damaged;  // their paths
};

// Stops at the first sound copy that isn't a guest's. If SECONDARY is newer but broken and PRIMARY
// is sound, PRIMARY's record is returned and SECONDARY is listed as damaged, for the caller to
// rewrite.
Copies Examine(const fs::path& folder, const SaveStore& files, IServiceLocator& container) {
    Copies copies;
    std::vector<Copy> others;  // damaged, or telling of a guest's world
    for (const std::string& path : NewerCopyFirst(folder, files)) {
        if (!files.Has(path)) continue;
        Copy copy = ReadCopy(path, files, container);
        if (copy.IsSound() && !copy.game.IsPeer2PeerClient) return {std::move(copy.record), std::move(copies.damaged)};
        // A sound copy that tells of a guest's world is listed too, since the other copy may
        // contradict it.
        copies.damaged.push_back(path);
        others.push_back(std::move(copy));
    }
    // A copy dropped here stays in the damaged list, so the two sizes differ and the guest check
    // below fails: a copy without a seed leaves a doubt.
    std::erase_if(others, [](const Copy& copy) { return !copy.reading.HasSeed; });
    if (others.empty()) throw std::runtime_error("There is no readable record in " + folder.string());

    // A guest's world is deleted, so no doubt may be left: both copies say so, or the only one with its check number.
    const bool isGuests = std::ranges::all_of(others, &Copy::IsSound) && others.size() == copies.damaged.size() &&
                          (others.size() > 1 || others[0].seal == Seal::Whole);
    // The damaged list is empty here, so the caller rewrites neither file.
    if (isGuests) return {std::move(others[0].record), {}};

    // Soundness outweighs length: a sound copy of length 500 beats a damaged one of 900. Among
    // equals max_element keeps the first, which is the newer.
    Copy& best = *std::ranges::max_element(
        others, {}, [](const Copy& copy) { return std::pair(copy.IsSound(), copy.reading.Length); });
    // In doubt the world counts as the player's own and is kept. Composing it anew gives a
    // complete record from whatever fields were filled.
    best.game.IsPeer2PeerClient = false;
    copies.record = WorldRecord::Write(best.game, container);
    return copies;
}

// --- The tag files of older versions

struct TaggedCopy {
    std::string path;
    std::optional<NbtFile> tags;  // none for a binary or damaged one
};

// None once a copy was saved in the current form, since the other may have missed that save.
std::vector<TaggedCopy> TaggedCopiesIn(const fs::path& folder, const SaveStore& files) {
    std::vector<TaggedCopy> copies;
    for (const char* name : {WorldSerializer::SECONDARY, WorldSerializer::PRIMARY}) {
        const std::string path = folder / name;
        if (!files.Has(path)) continue;
        // Listed before it is read, so a file that fails below stays in the list without tags and
        // can be replaced.
        copies.push_back({path, {}});
        try {
            std::vector<uint8_t> bytes = files.Read(path);
            // A whole seal on either file sends the load to the binary reader, even if the other
            // still holds tags.
            if (TakeSealOff(bytes) == Seal::Whole) return {};
            copies.back().tags = NbtFile::Load(bytes);
        } catch (const std::exception& error) {
            if (SafeFile::IsErrorOfSystem(error)) throw;
        }
    }
    return copies;
}

// The next save would write over it. It stays in its place until both its copy and its successor are written.
void ReplaceDamagedCopy(const std::string& path, const std::vector<uint8_t>& record, SaveStore& files) {
    // A failure is only logged, since the load has its record already and can go on.
    LogErrorsOf([&] {
        files.CopyAside(path, files.Read(path));
        SafeFile::Write(path, Sealed(record));
    });
}

}  // namespace

void WorldSerializer::Write(const WorldData& world, const std::function<SaveStore::Bytes()>& record) {
    // A world that WorldExists doesn't find yet gets only PRIMARY.
    if (PathHelper::WorldExists(world.WorldName, world.WorldId))
        _files->Write(PathHelper::WorldFilePath(SECONDARY, world.WorldName, world.WorldId), record);
    _files->Write(PathHelper::WorldFilePath(PRIMARY, world.WorldName, world.WorldId), record);
}

void WorldSerializer::Serialize(GameData& gameData) {
    SaveStore::Bytes record;
    // A record that can't be composed ends the save before either file is handed over.
    if (!LogErrorsOf([&] { record = Sealed(WorldRecord::Write(gameData, _container)); })) return;
    Write(gameData.WorldData, [&] { return record; });
    Commit(gameData.WorldData.WorldId);
}

void WorldSerializer::Keep(const GameData& gameData) {
    GameData now = gameData;
    now.CopyPlayers();
    // Deferred, so the record is composed when it is first asked for, and once for both files; the
    // second request gets the stored result or the stored exception. It works on its own copy, so
    // the raised data version doesn't reach the caller's game data, unlike in Serialize. The
    // serializer has to live until then.
    std::shared_future record = std::async(
        std::launch::deferred, [this, now]() mutable { return Sealed(WorldRecord::Write(now, _container)); });
    Write(now.WorldData, [record] { return record.get(); });
    _files->Gather(PathHelper::WorldPath("", now.WorldData.WorldId));
}

void WorldSerializer::CommitKept(int worldId) {
    LogFailureOf("Cant save primary", [&] { _files->CommitGathered(PathHelper::WorldPath("", worldId)); });
    InvalidateWorldList();
}

void WorldSerializer::Commit(int worldId) {
    // Stands outside the catch in CommitKept, so what it throws reaches the caller.
    _files->Gather(PathHelper::WorldPath("", worldId));
    CommitKept(worldId);
}

void WorldSerializer::Deserialize(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS) {
    if (!DeserializeNbt(worldName, worldId, gameData, worldNameFromFS))
        DeserializeBinary(worldName, worldId, gameData, worldNameFromFS);
}

// Takes the tags of SECONDARY if it has some, else those of PRIMARY. When neither has any it
// returns false with gameData untouched, and Deserialize turns to the binary reader.
bool WorldSerializer::DeserializeNbt(const std::string& worldName, int worldId, GameData& gameData,
                                     bool worldNameFromFS) {
    {
        std::lock_guard lock(_lock);
        const std::string folder = PathHelper::WorldPath(worldName, worldId, worldNameFromFS);
        _files->Finish(folder);
        const auto copies = TaggedCopiesIn(folder, *_files);
        const auto read = std::ranges::find_if(copies, [](const TaggedCopy& copy) { return copy.tags.has_value(); });
        if (read == copies.end()) return false;
        const bool isWhole = LegacyWorldRecord::Read(read->tags->Root, worldName, gameData, _container);
        // Rewrites the files without tags and the one that was read with losses; a second tag file
        // that wasn't needed stays. The new record is made of gameData, so this has to follow the
        // read.
        for (const TaggedCopy& copy : copies)
            if (!copy.tags || (&copy == &*read && !isWhole))
                ReplaceDamagedCopy(copy.path, WorldRecord::Write(gameData, _container), *_files);
    }
    // The record is in gameData by now, so a failure here is logged and the world still loads.
    LogErrorsOf([&] { _container.SaveManager()->LegacyChunkSerializer().PortalEntitiesLoad(); });
    InvalidateWorldList();
    return true;
}

void WorldSerializer::DeserializeBinary(const std::string& worldName, int worldId, GameData& gameData,
                                        bool worldNameFromFS) {
    // Examine parsed the copies into game data of its own, only to judge them, so the chosen
    // record is parsed again here. The temporary bytes live until the call returns.
    Deserialize(ReadBinaryGameData(worldName, worldId, worldNameFromFS), gameData);
}

bool WorldSerializer::Deserialize(std::span<const uint8_t> data, GameData& gameData) {
    const WorldRecord::Reading reading = WorldRecord::Read(data, gameData, _container);
    const WorldData& world = gameData.WorldData;
    // The version is the one just read: 3 gets the furniture copied, 4 doesn't. A damaged record
    // starts no copying.
    if (reading.IsWhole && world.DataVersion < WithOwnFurniture)
        LogErrorsOf([&] { UpdateFurniture(world.WorldName, world.WorldId); });
    InvalidateWorldList();
    return reading.HasSeed;
}

std::vector<uint8_t> WorldSerializer::ReadBinaryGameData(const std::string& worldName, int worldId,
                                                         bool worldNameFromFS) {
    std::lock_guard lock(_lock);
    const std::string folder = PathHelper::WorldPath(worldName, worldId, worldNameFromFS);
    _files->Finish(folder);
    Copies copies = Examine(folder, *_files, _container);
    // Every damaged file gets the same chosen record. If Examine throws, this isn't reached and no
    // file is replaced.
    for (const std::string& path : copies.damaged) ReplaceDamagedCopy(path, copies.record, *_files);
    return std::move(copies.record);
}

void WorldSerializer::UpdateFurniture(const std::string& worldName, int worldId) {
    fs::path own = PathHelper::GetFurnitureSavePath(worldName, worldId),
             shared = PathHelper::GetSharedFurnitureSavePath();
    // Furniture the world already has is left alone, so a repeated call changes nothing.
    if (fs::exists(own) || !fs::exists(shared)) return;
    PathHelper::CopyDirectory(shared, own, true, false);
}

// Never under the lock: the list holds its own while it reads worlds.
void WorldSerializer::InvalidateWorldList() const {
    // Without a cache there is nothing to drop.
    if (DataCache* cache = _container.DataCache()) cache->InvalidateAllCache();
}

}  // namespace Vantor::Cubora
