/*
 * Turns a column of blocks into one file of typed records and back. Compose fills a ChunkStore and
 * WriteNow puts the closed store on the disk; Deserialize opens the file and LoadChunkData takes
 * the records out by type. Facts and cells are read first, since the heights and the light flag
 * build on them, and Chunk::Init comes last with the items and entities. A bad cell record fails
 * the whole column, a bad item, entity or tile record costs only itself. Saving and loading a
 * column both hold its lock.
 */
#include "world/persistence/legacy/ChunkSerializer.h"

#include <fmt/format.h>

#include "common/PathHelper.h"
#include "common/Utils.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "items/DropableItem.h"
#include "items/LegacyRecords.h"
#include "shared/util/Errors.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/persistence/BlockRegistration.h"
#include "world/persistence/BlocksSerializerExtensions.h"
#include "world/persistence/EntitySerializerExtensions.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveStore.h"
#include "world/persistence/TileEntitySerializerExtensions.h"
#include "world/persistence/legacy/ChunkStore.h"
#include "world/persistence/legacy/ItemEntitySerializer.h"
#include "world/persistence/legacy/LegacyEntityBodies.h"
#include "world/storage/Chunk.h"
#include "world/storage/NativeFileIO.h"

namespace Vantor::Cubora {

namespace {

constexpr const char* PortalEntitiesFile = "pe";
constexpr size_t NarrowCellSize = 6;
// Of the header: the tick, the world's version and the column's corner, which no reader needs.
constexpr int UnreadHeaderBytes = 20;
// Where the search for a column's height begins, in files without valid heights.
constexpr int HighestOldLayer = 124;

// --- Up to the cells

void WriteColumnFacts(ChunkStore& store, const Chunk& chunk, IServiceLocator& container) {
    store.Add(ChunkStore::Generation, ByteWriter().Int32(chunk.BiomeInitedCounter).Int32(chunk._hasVillage).Written());
    store.Add(ChunkStore::MainBiome, ByteWriter().Int32(chunk._biomeId).Written());
    // Only the presence of this record counts; ReadColumnMaps never looks at the 0.
    store.Add(ChunkStore::HeightsAreValid, ByteWriter().Int32(0).Written());
    IEngineEvents* events = container.EngineEvents();
    ByteWriter header;
    // Without engine events the tick is stored as 0. The game data has to be there.
    header.Int64(events ? events->Time() : 0).Int32(container.GameData()->WorldData.DataVersion);
    header.Position(chunk.WorldPos().Pos).Int32(chunk.WaterHeight).Bool(chunk.IsLightReady());
    store.Add(ChunkStore::Header, header.Written());
}

void ReadColumnFacts(ChunkStore& store, Chunk& chunk) {
    // These two stand where the Generation record is missing: the column then counts as complete
    // and without a village.
    chunk.BiomeInitedCounter = Chunk::CompleteBiome;
    chunk._hasVillage = 0;
    if (const auto generation = store.Next(ChunkStore::Generation)) {
        ByteReader reader(*generation);
        chunk.BiomeInitedCounter = reader.Int32();
        chunk._hasVillage = reader.Int32();
    }
    const auto biome = store.Next(ChunkStore::MainBiome);
    // A column without this record gets -1.
    chunk._biomeId = biome ? ByteReader(*biome).Int32() : -1;
    // Without a header the water height and the light flag keep the values the chunk came with.
    if (const auto header = store.Next(ChunkStore::Header)) {
        ByteReader reader(*header, UnreadHeaderBytes);
        chunk.WaterHeight = reader.Int32();
        chunk.LightProcessor().IsLightPopulated = reader.Byte() != 0;
    }
}

// --- Cells, heights, biomes and light

std::vector<BlockData> CellsOf(const Chunk& chunk) {
    // The coder takes one unbroken array, so the cells are copied out of the chunk first.
    std::vector<BlockData> cells(Chunk::BLOCKS_COUNT);
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) cells[size_t(i)] = chunk.GetBlockUnsafe(i);
    return cells;
}

void WriteColumnArrays(ChunkStore& store, const Chunk& chunk) {
    using namespace NativePlugin;
    // The first biome goes in with the reset, so the loop starts at the second; otherwise the
    // first would be coded twice.
    ResetShortCoder(store.Coder(), chunk.Biomes[0], 0, ChunkStore::Biomes);
    for (uint8_t biome : std::span(chunk.Biomes).subspan(1)) CodeShort(store.Coder(), biome);
    CompleteShortCoder(store.Coder());
    Code16x16Int(store.Coder(), chunk.HeightMap.data(), ChunkStore::Heights);
    CodeBlockData2(store.Coder(), CellsOf(chunk).data(), ChunkStore::Cells);
}

void ReadColumnCells(ChunkStore& store, Chunk& chunk) {
    auto record = store.Next(ChunkStore::NarrowCells);
    const bool isNarrow = record.has_value();
    if (!isNarrow) record = store.Next(ChunkStore::Cells);
    // The memcpy below relies on this exact match: 1000 cells would need 6000 bytes if narrow,
    // else 1000 times sizeof(BlockData). The throw comes before the chunk's cells are touched and
    // makes Deserialize return Failed.
    if (!record || record->size() != Chunk::BLOCKS_COUNT * (isNarrow ? NarrowCellSize : sizeof(BlockData)))
        throw FormatError("LoadChunkData.BlockData2 fail: ");
    std::vector<BlockData> cells(Chunk::BLOCKS_COUNT);
    // Narrow cells lie packed at the front of the buffer until FormatBlockData2 reworks them in
    // place.
    std::memcpy(static_cast<void*>(cells.data()), record->data(), record->size());
    if (isNarrow) {
        DebugVantor::Log("[LegacyChunkSerializer] - LoadChunkData reformat block data");
        NativePlugin::FormatBlockData2(cells.data());
    }
    // The cells are decoded by now, so this lock is held only while they are stored.
    std::lock_guard lock(chunk.SyncBlocks);
    for (size_t i = 0; i < cells.size(); i++) StoreCell(chunk.Blocks()[i], cells[i]);
}

void RebuildHeightMap(Chunk& chunk) {
    for (int column = 0; column < Chunk::COLUMNS_COUNT; column++) {
        // Layers lie one after another, so a cell's index is y times COLUMNS_COUNT plus the
        // column. The search goes down to the first collider: if that is at 63, the height is 63.
        // A column without one ends at -1.
        int y = HighestOldLayer;
        while (y >= 0 && !BlockOf(chunk.GetBlockUnsafe(y * Chunk::COLUMNS_COUNT + column)).IsCollider()) y--;
        chunk.HeightMap[size_t(column)] = y;
    }
}

void ReadColumnMaps(ChunkStore& store, Chunk& chunk) {
    // Outside the Upper dimension stored heights count as they are. In it they need the
    // HeightsAreValid record; without it they are found from the cells, which therefore have to be
    // loaded before.
    const bool areValid =
        chunk.WorldPos().Dimension != int16_t(DimensionType::Upper) || store.Next(ChunkStore::HeightsAreValid);
    if (const auto heights = store.Next(ChunkStore::Heights); heights && areValid) {
        ByteReader reader(*heights);
        BlocksSerializerExtensions::DeserializeHeightMap(reader, chunk);
    } else {
        RebuildHeightMap(chunk);
    }
    chunk.UpdateMaxHeight();
    BlocksSerializerExtensions::FindLiquidHeights(chunk);
    // A short record fills only the first biomes and the others keep their values; what is too
    // long is cut.
    if (const auto biomes = store.Next(ChunkStore::Biomes))
        std::copy_n(biomes->begin(), std::min(biomes->size(), chunk.Biomes.size()), chunk.Biomes.begin());
    // Light that is missing or of another size clears the flag even where the header had set it,
    // so the header has to be read before this.
    if (const auto light = store.Next(ChunkStore::Light); light && light->size() == Chunk::BLOCKS_COUNT)
        BlocksSerializerExtensions::SetLights(chunk, *light);
    else
        chunk.LightProcessor().IsLightPopulated = false;
}

// --- What is in the column besides blocks

void WriteColumnTiles(ChunkStore& store, const Chunk& chunk, IServiceLocator& container) {
    // Every cell is tried with its block's id, and one for which SerializeTileEntity returns false
    // leaves no record. The position handed over is the cell's place in the world: its place in
    // the column plus the column's own.
    for (int i = 0; i < Chunk::BLOCKS_COUNT; i++) {
        const Vector3i cell = Utils::ToV3i(i) + chunk.WorldPos().Pos;
        ByteWriter record;
        if (ChunkSerializer::SerializeTileEntity(record, chunk.GetBlockUnsafe(i).ItemId(),
                                                 {cell, chunk.WorldPos().Dimension}, container))
            store.Add(ChunkStore::TileEntity, record.Written());
    }
}

void WriteColumnInhabitants(ChunkStore& store, Chunk& chunk, IServiceLocator& container) {
    for (const auto& item : chunk.ChunkItems().Items()) {
        // Empty stacks are left out of the file.
        if (item->StackCount() < 1) continue;
        ByteWriter record;
        ItemEntitySerializer::Serialize_U(record, *item);
        store.Add(ChunkStore::DroppedItem, record.Written());
    }
    // An entity for which SerializeMobEntityData returns false is left out, and the others are
    // still written.
    for (const EntityData& entity : EntitySerializerExtensions::RecordsOf(chunk, container))
        if (ByteWriter record; ChunkSerializer::SerializeMobEntityData(record, entity))
            store.Add(ChunkStore::Entity, record.Written());
}

// A record that can't be read costs only itself. False when there was one.
bool ReadEachRecord(ChunkStore& store, ChunkStore::Type type, const auto& read) {
    // A failure doesn't end the loop, which runs until Next has no more. Of three records with a
    // broken second, the first and third are read and the result is false.
    bool isSound = true;
    while (const auto record = store.Next(type)) isSound &= LogErrorsOf([&] { read(*record); });
    return isSound;
}

}  // namespace

// --- The bytes

std::vector<uint8_t> ChunkSerializer::Compose(Chunk& chunk) const {
    // The whole column is composed in memory, so a throw in one of these steps comes before the
    // file is written.
    ChunkStore store;
    WriteColumnFacts(store, chunk, _container);
    WriteColumnArrays(store, chunk);
    WriteColumnTiles(store, chunk, _container);
    NativePlugin::CodeLight(store.Coder(), 0, ChunkStore::Light, chunk.LightProcessor().GetLightDataInner());
    WriteColumnInhabitants(store, chunk, _container);
    return store.Close();
}

// False means that some item, entity or tile record was lost, while the rest of the column is in
// place. Missing or misshapen cells throw instead, before anything is registered.
bool ChunkSerializer::LoadChunkData(ChunkStore& store, Chunk& chunk) {
    ReadColumnFacts(store, chunk);
    ReadColumnCells(store, chunk);
    BlockRegistration::RegisterBlocks(chunk);
    ReadColumnMaps(store, chunk);

    std::vector<std::shared_ptr<DropableItem>> items;
    bool isSound = ReadEachRecord(store, ChunkStore::DroppedItem, [&](std::span<const uint8_t> record) {
        ByteReader reader(record);
        auto item = ItemEntitySerializer(_container).Deserialize_U(reader);
        // Thrown inside the reading of one record, so an item that comes back null costs only
        // itself and makes the result false.
        if (!item) throw FormatError("LoadChunkData.Item fail: ");
        items.push_back(std::move(item));
    });
    std::vector<EntityData> entities;
    isSound &= ReadEntities(store, entities);
    for (EntityData& entity : entities) {
        entity.dimension = DimensionType(chunk.WorldPos().Dimension);  // the earliest records don't tell it
        LegacyEntityBodies::CompleteNumbers(entity);
    }
    isSound &= ReadEachRecord(store, ChunkStore::TileEntity, [&](std::span<const uint8_t> record) {
        // The record is read twice: here for its position, then by DeserializeTileEntity, which
        // needs that position.
        const TileCfg header = Item::Deserialize_TC(record);
        DeserializeTileEntity(record, {header.pos_x, header.pos_y, header.pos_z}, chunk, _container);
    });
    // Has to follow the tile records, since only then is it known what is missing.
    TileEntitySerializerExtensions::RegisterMissing(chunk, _container);

    chunk.Init(std::move(items), entities);
    chunk.StartDisposeProtectionTimer();
    return isSound;
}

// Also serves the portal entities. What was read from the records before a broken one stays in the
// list.
bool ChunkSerializer::ReadEntities(ChunkStore& store, std::vector<EntityData>& entities) {
    return ReadEachRecord(store, ChunkStore::Entity, [&](std::span<const uint8_t> record) {
        ByteReader reader(record);
        DeserializeMobEntityData(reader, entities);
    });
}

// --- The files

std::string ChunkSerializer::PathInWorld(const std::string& name) const {
    // The id alone picks the world, as the name is left empty. The game data has to be there,
    // which IsWorldPlayed tells.
    return PathHelper::WorldFilePath(name, "", _container.GameData()->WorldData.WorldId);
}

std::string ChunkSerializer::LCFChunkPath(Chunk2i chunkPos) const {
    return PathInWorld(PathHelper::GetChunkName(chunkPos) + ".lcf");
}

void ChunkSerializer::WriteNow(const std::string& path, std::vector<uint8_t> content) {
    _files->Write(path, std::move(content));
    // Commit is given the folder and not the file, so other writes waiting for that folder may go
    // along.
    _files->Commit(std::filesystem::path(path).parent_path());
}

bool ChunkSerializer::Serialize(Chunk& chunk) {
    // Held until the file is written, so nobody who takes the same lock can change the column
    // between two of its records.
    std::lock_guard lock(chunk.Lock);
    return LogErrorsOf([&] { WriteNow(LCFChunkPath(chunk.WorldPos()), Compose(chunk)); });
}

SerializationResult ChunkSerializer::Deserialize(Chunk& chunk) {
    std::lock_guard lock(chunk.Lock);
    // A column without a saved file is no error, so nothing is logged.
    if (!IsSaved(chunk.WorldPos())) return SerializationResult::Failed;
    const std::string path = LCFChunkPath(chunk.WorldPos());
    try {
        ChunkStore store(_files->Read(path));
        // A store that can't be opened tells so by a negative result, which has to be checked
        // before records are taken from it.
        if (store.Result() < 0) {
            DebugVantor::LogError(fmt::format("LoadChunkData.OpenStore fail: res: {0} file_path: {1} IsSaved: {2}",
                                              store.Result(), path, IsSaved(chunk.WorldPos())));
            return SerializationResult::Failed;
        }
        // The file stays as it is, so nothing needs to be kept aside.
        if (!LoadChunkData(store, chunk)) _files->Trouble.Raise(SaveTrouble::DamagedFile);
        // Lost records still make a success; the trouble raised above is what tells of them.
        return SerializationResult::Success;
    } catch (const std::exception& error) {
        // Damage ends as Failed, but an error of the system goes on to the caller, lest a column
        // that exists be taken for an unreadable one.
        if (SafeFile::IsErrorOfSystem(error)) throw;
        DebugVantor::LogError(std::string("LoadChunkData fail: ") + error.what());
        return SerializationResult::Failed;
    }
}

bool ChunkSerializer::IsSaved(Chunk2i chunkPos) const {
    return _files->HasChunkFile(LCFChunkPath(chunkPos));
}

bool ChunkSerializer::IsSaved(const std::string& worldPath, Chunk2i chunkPos) const {
    return NativeFileIO::IsCuboraChunkExist(worldPath, chunkPos.Dimension, chunkPos.Pos.x, chunkPos.Pos.z) &&
           NativeFileIO::GetFileSize(LCFChunkPath(chunkPos)) > 0;
}

bool ChunkSerializer::IsChunkSaveValid(const std::string& path) {
    // Only opens the store. The records in it aren't read, so a file that passes can still hold
    // damaged ones.
    return NativeFileIO::IsExists(path) && ChunkStore(SafeFile::Read(path)).Result() >= 0;
}

void ChunkSerializer::SafeDelete(Chunk& chunk) {
    // The file is handed to MoveAside and not erased here.
    _files->MoveAside(LCFChunkPath(chunk.WorldPos()));
}

bool ChunkSerializer::IsWorldPlayed() const {
    return _container.GameData() && !_container.GameData()->WorldData.WorldName.empty();
}

void ChunkSerializer::PortalEntitiesSave() {
    // Writes a store without records, so a later load can open the file but finds no entities in
    // it.
    if (IsWorldPlayed()) WriteNow(PathInWorld(PortalEntitiesFile), ChunkStore().Close());
}

bool ChunkSerializer::PortalEntitiesLoad() {
    // IsWorldPlayed has to come first, since PathInWorld reads the game data.
    if (!IsWorldPlayed() || !NativeFileIO::IsExists(PathInWorld(PortalEntitiesFile))) return false;
    ChunkStore store(_files->Read(PathInWorld(PortalEntitiesFile)));
    std::vector<EntityData> entities;
    ReadEntities(store, entities);
    return store.Result() >= 0;
}

}  // namespace Vantor::Cubora
