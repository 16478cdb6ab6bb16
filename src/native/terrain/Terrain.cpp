/*
 * Exports the terrain generator as plain functions around one shared world. nInitServer builds a
 * world from seed, type and options and swaps it in under a lock. Calls that need the world take a
 * shared pointer to it through CurrentWorld, so a call already running finishes on the world it
 * began with. Providing a chunk fills the column first and then measures its height maps from the
 * finished cells.
 */
#include "native/Columns.h"
#include "native/terrain/World.h"

namespace Vantor::NativePlugin {

namespace {

struct Prepared {
    std::mutex lock;
    // A world with seed 0 stands ready from the start, so a call that comes before nInitServer
    // finds one instead of a null pointer.
    std::shared_ptr<Terrain::World> world = std::make_shared<Terrain::World>(0, false, Terrain::Options(), 31);
};

Prepared& State() {
    static Prepared prepared;
    return prepared;
}

std::shared_ptr<Terrain::World> CurrentWorld() {
    // The pointer is copied before the lock is released, and the copy keeps the world alive if
    // nInitServer replaces it meanwhile.
    std::lock_guard lock(State().lock);
    return State().world;
}

/// The highest and lowest colliders and the highest liquid of every column of cells.
void MeasureHeights(const nChunk& record) {
    for (int x = 0; x < 16; x++)
        for (int z = 0; z < 16; z++) {
            int top = -1, liquid = -1, bottom = ChunkSizeY;
            // Goes down until both a collider and a liquid are found, so a dry column is read to
            // the bottom. What isn't found stays -1.
            for (int y = ChunkSizeY - 1; y >= 0 && (top < 0 || liquid < 0); y--) {
                const BlockData cell = LoadCell(record._blocks[CellIndex(x, y, z)]);
                const Orbweave::ItemId id = cell.InnerItemId();
                if (id == Orbweave::ItemId::Air) continue;
                if (id == Orbweave::ItemId::Flowing_Water || id == Orbweave::ItemId::Flowing_Lava) {
                    liquid = std::max(liquid, y);
                    continue;
                }
                if (top < 0 && record.blocks_cong[Configuration::SlotOf(cell._itemId, cell._decorId)].is_collider)
                    top = y;
            }
            // A column without colliders keeps ChunkSizeY as its lowest one.
            for (int y = 0; y < ChunkSizeY && bottom == ChunkSizeY; y++) {
                const BlockData cell = LoadCell(record._blocks[CellIndex(x, y, z)]);
                if (cell._itemId && record.blocks_cong[Configuration::SlotOf(cell._itemId, cell._decorId)].is_collider)
                    bottom = y;
            }
            const int at = z + 16 * x;
            record._heightMap[at] = top;
            record._maxHeightMap[at] = liquid;
            record._heightMapReverse[at] = bottom;
        }
}

}  // namespace

void InitNativePathHelper(const char*) {}
void ReloadResources() {}
void InitNativeDebug(DebugCallback) {}

void nInitServer(int64_t RandomSeed, int16_t, int32_t worldType, const char* options, int32_t ver) {
    // Built before the lock is taken, so other calls don't wait for it.
    auto world = std::make_shared<Terrain::World>(RandomSeed, worldType == 1,
                                                  Terrain::Options::Read(options ? options : ""), ver);
    std::lock_guard lock(State().lock);
    State().world = std::move(world);
}

void nProvideChunk(void** chunk, int32_t* biomeId, int32_t) {
    Column* column = ColumnOf(chunk);
    if (!column) return;
    *biomeId = int32_t(CurrentWorld()->Fill(column->Record));
    MeasureHeights(column->Record);
    *column->Record.IsBiomeInitedCounter = 15;
}

void nGetSpawnPosition(Vector3i* spawn) {
    const Vector2i place = CurrentWorld()->SpawnPlace();
    *spawn = {place.x, ChunkSizeY - 2, place.z};
}

void nGetTemperature(const Vector3i* pos, float* temp) {
    *temp = CurrentWorld()->TemperatureAt(*pos);
}

void nFindNearestVillage(const Vector2i* pos, int32_t radius, Vector2i* villagePos, int32_t* found) {
    const std::optional<Vector2i> village = CurrentWorld()->NearestVillage(*pos, radius);
    *found = village.has_value();
    // Without a village villagePos keeps its old value, so callers must look at found first.
    if (village) *villagePos = *village;
}

float nNoiseGenerate(float x, float y, float z, int32_t seed) {
    // Independent of the current world. A negative seed is widened with its sign.
    return Terrain::Noise(uint64_t(seed), 0, 1).At(x, y, z);
}
void nChangeSettings(void*) {}
void nEnterDimension(int16_t) {}

}  // namespace Vantor::NativePlugin
