#pragma once
#include <cstddef>
#include <cstdint>

#include "shared/types/BlockData.h"
#include "shared/types/Configuration.h"
#include "shared/types/LightData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

// The world library: terrain generation, light, section meshing, culling, packing, legacy chunk stores and file
// streams behind a C interface. All arrays belong to the caller; a missing array is a null pointer.
namespace Vantor::NativePlugin {

using Orbweave::BlockData;
using Orbweave::Configuration;
using Orbweave::FaceConfiguration;
using Orbweave::LightData;
using Orbweave::Vector2i;
using Orbweave::Vector3i;

inline constexpr int ChunkSizeX = 16, ChunkSizeY = 128, ChunkSizeZ = 16;
inline constexpr int ChunkCells = ChunkSizeX * ChunkSizeY * ChunkSizeZ;
inline constexpr int SectionCount = 8, SubmeshCount = 14, SpawnCapacity = 2000;

// The place of a cell in every per-cell array of a column.
constexpr int CellIndex(int x, int y, int z) {
    return z + 16 * x + 256 * y;
}

enum class SpawnCollectorType : uint8_t { Block = 0, CartTNT = 1, Witch = 2 };

// Something that generation asks the game to create.
struct SpawnCollectorElem {
    Vector3i pos;  // world position
    SpawnCollectorType typ;
    uint8_t data;  // for a dispenser: 0 empty, 1 and 2 its loot stacks
};
static_assert(sizeof(SpawnCollectorElem) == 16 && offsetof(SpawnCollectorElem, typ) == 12);

struct nTile {
    float HeightValue, HeatValue, MoistureValue;
};

// The library's view of one column. It is copied by CreateNativeChunk; what it points to stays in place until
// DeleteNativeChunk.
struct nChunk {
    BlockData* _blocks;
    int32_t* _heightMap;     // highest collider of each column, -1 for none
    int32_t* _maxHeightMap;  // highest liquid of each column, -1 for none
    int32_t IsCached;
    const Vector2i* WorldPos;  // the corner's world x and z; the 16-bit dimension follows in memory
    LightData* _light;         // the light processor's helper array
    LightData* _prevLight;     // the light that the game and the mesher read
    int32_t* _increment;
    void** me;                                        // the slot that holds this column's handle
    void *ln, *rn, *fn, *bn, *fln, *frn, *bln, *brn;  // the neighbours' handles, null for a missing one
    int32_t* _chunkletDirtyCount;
    uint8_t* Biomes;
    nTile* Tiles;
    int32_t isSnowy, decSeed, decXOffset, decZOffset;
    int32_t* _isLightDirtyBuf;  // raised for each section whose light changed
    int32_t IsBiomeInited;      // the column's terrain is in place
    int32_t IsSaved;
    int32_t* IsBiomeInitedCounter;  // 15 once the column is complete
    int64_t RandomSeed;
    int32_t Dimension;
    int32_t* _heightMapReverse;  // lowest collider of each column, 128 for none
    int32_t* _hasVillage;
    SpawnCollectorElem* spawns;  // room for SpawnCapacity entries
    int32_t* spawnsLength;
    const Configuration* blocks_cong;

    BlockData* Blocks() const { return _blocks; }
    void SetBlocks(BlockData* blocks) { _blocks = blocks; }
};
static_assert(sizeof(nChunk) == 256);
static_assert(offsetof(nChunk, WorldPos) == 32 && offsetof(nChunk, me) == 64 && offsetof(nChunk, ln) == 72);
static_assert(offsetof(nChunk, _chunkletDirtyCount) == 136 && offsetof(nChunk, isSnowy) == 160);
static_assert(offsetof(nChunk, _isLightDirtyBuf) == 176 && offsetof(nChunk, IsBiomeInitedCounter) == 192);
static_assert(offsetof(nChunk, Dimension) == 208 && offsetof(nChunk, _heightMapReverse) == 216);
static_assert(offsetof(nChunk, blocks_cong) == 248);

// One meshing request: a section of a column with its neighbours, or a model outside the world.
struct MeshBuilderConfig {
    const Configuration* bcfg_ptr;
    const FaceConfiguration* face_ptr;
    const float* tcoord_ptr;
    const uint16_t* remap_ptr;  // 65,536 entries, indexed by GetTileID
    const int32_t* hmap;
    const BlockData *bdat_current_ptr, *bdat_forward_ptr, *bdat_forward_right_ptr, *bdat_forward_left_ptr,
        *bdat_backward_ptr, *bdat_backward_right_ptr, *bdat_backward_left_ptr, *bdat_right_ptr, *bdat_left_ptr;
    const LightData *ldat_current_ptr, *ldat_forward_ptr, *ldat_forward_right_ptr, *ldat_forward_left_ptr,
        *ldat_backward_ptr, *ldat_backward_right_ptr, *ldat_backward_left_ptr, *ldat_right_ptr, *ldat_left_ptr;
    float tile_scale;
    int32_t chunklet_idx;
    int32_t only_light;     // no difference: vertices depend on the cells alone, so a caller may take only the colours
    int32_t min_sky_light;  // how bright darkness is, 1-255; 0 for the upper world's 10, 80 suits the nether
    int32_t max_sky_light, light_scale_b, light_scale_k, night_sky_light, current_sky_light;  // unused
    int32_t simple_light;                                                                     // all bits set or 0
    int32_t req_mesh_indx;
    int32_t sizeX, sizeY, sizeZ;
    int32_t isChunk;
    int32_t customId, customSize;  // -1 for none
    int32_t customOffsX, customOffsZ, customAngle, customFlip;
};
static_assert(sizeof(MeshBuilderConfig) == 272);
static_assert(offsetof(MeshBuilderConfig, bdat_left_ptr) == 104 && offsetof(MeshBuilderConfig, ldat_left_ptr) == 176);
static_assert(offsetof(MeshBuilderConfig, tile_scale) == 184 && offsetof(MeshBuilderConfig, simple_light) == 220);
static_assert(offsetof(MeshBuilderConfig, isChunk) == 240 && offsetof(MeshBuilderConfig, customFlip) == 264);

struct MeshResult {
    int32_t vertex_count;
    int32_t index_count[SubmeshCount];
    int32_t vertex_countCol, index_countCol;
    void* cull_ptr;  // the caller's scratch of 32,768 bytes, null for a model outside the world
    int32_t visibility_flags;
    int32_t vi_reserved;
    int32_t do_not_touch[160];  // the library's own; the caller zeroes it
};
static_assert(sizeof(MeshResult) == 728);
static_assert(offsetof(MeshResult, cull_ptr) == 72 && offsetof(MeshResult, do_not_touch) == 88);

// One legacy chunk store: a buffer of typed sections that the caller owns.
struct StoreXCfg {
    uint8_t* store_ptr = nullptr;  // at least StoreCapacity bytes
    int32_t store_size = 0;
    int32_t do_not_touch[31] = {};  // the coder's own; zero before the store is opened
};
static_assert(sizeof(StoreXCfg) == 136 && offsetof(StoreXCfg, do_not_touch) == 12);
inline constexpr int StoreCapacity = 131'072;

struct ResultPair {
    int32_t error;   // 0, or the system's error number
    int64_t result;  // a byte count, a position or a flag
};
static_assert(sizeof(ResultPair) == 16 && offsetof(ResultPair, result) == 8);

enum class SEEK : uint8_t { SET = 0, CUR = 1, END = 2 };

// What packing `length` bytes takes at most.
constexpr uint32_t PackedCapacity(uint32_t length) {
    return length + 5;
}

using DebugCallback = void (*)(int32_t logType, void* request, int32_t size);

#pragma GCC visibility push(default)
extern "C" {

// --- Set-up
void InitNativePathHelper(const char* streamingAssetsPath);
void ReloadResources();
void InitNativeDebug(DebugCallback callback);

// --- Terrain. The queries refer to the world prepared last.
void nInitServer(int64_t RandomSeed, int16_t dimension, int32_t worldType, const char* options, int32_t ver);
void nProvideChunk(void** chunk, int32_t* biomeId, int32_t type);
void nGetSpawnPosition(Vector3i* spawn);
void nGetTemperature(const Vector3i* pos, float* temp);
void nFindNearestVillage(const Vector2i* pos, int32_t radius, Vector2i* villagePos, int32_t* found);
float nNoiseGenerate(float x, float y, float z, int32_t seed);
void nChangeSettings(void* s);
void nEnterDimension(int16_t dimension);

// --- Native columns and light. The caller holds one lock around these and nProvideChunk.
void CreateNativeChunk(uint8_t SkyStep, uint8_t BlockStep, uint8_t SkyRuby, uint8_t BlockRuby, nChunk Self);
// Does nothing when the slot holds null.
void DeleteNativeChunk(void** chunk);
void nDisposeChunk(int32_t x, int32_t z);
// Brings the light of the whole column and of its neighbours' borders up to date, wherever the change was.
void nUpdateLightInternal(void** chunk, int32_t inc, Vector3i localPos, uint8_t oldLum, int32_t isLite,
                          int32_t* sources, int32_t* iterations);

// --- Meshing and culling: any thread, no lock, while cells and light change.
int32_t CalculateMesh(MeshResult* m_result, const MeshBuilderConfig* mb_cfg);
// `array_type`: 0 positions, 1 colours, 2 texture coordinates, 3 + s the indices of sub-mesh s.
int32_t CopyMeshArray(void* dst_ptr, MeshResult* m_res, int32_t array_type);
// Faces between two leaves of a section stand last, among the vertices and in the sub-mesh of leaves.
int32_t CountInnerLeafFaces(const MeshResult* m_res);
// 16 numbers, one for each pillar of 4 x 4 cells of a section, z fastest: bit y says that its layer y is all opaque.
int32_t CopySolidLayers(uint16_t* dst_ptr, const MeshResult* m_res);
int32_t FreeNativeRes(MeshResult* m_res);
void nCustomMeshesClear(int32_t id);
int32_t ChunkletVisibilityFilter(int32_t alg, int32_t* mask_ptr, int32_t world_size, int32_t start_chunklet);
// The same number in 0-65,535 for the same pair on every call.
int32_t GetTileID(uint16_t itemId, uint8_t decorId);

// --- Packing: any thread, each call with a work buffer of its own of 262,144 bytes.
// The packed form never takes more than PackedCapacity(length) bytes. Unpacking is safe for any bytes and answers a
// negative number for damaged ones.
uint32_t PackBlockData(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                       uint32_t length, uint8_t* workBuffer);
uint32_t PackBytes(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                   uint32_t length, uint8_t* workBuffer);
int32_t UnpackBlockData(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                        int32_t destOffset, uint32_t destSize, uint8_t* workBuffer);
int32_t UnpackBytes(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                    int32_t destOffset, uint32_t destSize, uint8_t* workBuffer);

// --- Legacy chunk stores: any thread, each with its own record and buffer.
// A section that doesn't fit spoils the store: CloseStore then writes nothing and answers a negative number.
int32_t OpenStore(StoreXCfg* x_cfg, const char* f_name);
int32_t CloseStore(StoreXCfg* x_cfg, const char* f_name);
void CodeBlockData(StoreXCfg* x_cfg, const BlockData* b_data, int64_t bd_type);
void CodeBlockData2(StoreXCfg* x_cfg, const BlockData* b_data, int64_t bd_type);
// Turns 32,768 cells of the older 6-byte form into the 8-byte form, in place.
void FormatBlockData2(BlockData* b_data);
// Writes a column's cells as the store NAME.X.Z.lcf; a failure leaves no file.
void ExportTemplate(const uint8_t* name, Vector2i chunkPos, const BlockData* blocks);
void CodeShort(StoreXCfg* x_cfg, int32_t val);
void ResetShortCoder(StoreXCfg* x_cfg, int32_t first_val, int32_t r_offset, int32_t val_type);
void CompleteShortCoder(StoreXCfg* x_cfg);
void Code16x16Int(StoreXCfg* x_cfg, const int32_t* arr_ptr, int32_t arr_type);
void CodeBlob(StoreXCfg* x_cfg, const void* blob_ptr, int32_t blob_size, int32_t blob_type);
// The next section of that type: its size, or a negative number when there is none or it doesn't fit.
int32_t DecodeData(StoreXCfg* x_cfg, void* dst_ptr, int32_t dst_size, int32_t d_type);
void CopyBuf(void* dst_ptr, const void* src_ptr, int32_t src_count);
void CodeLight(StoreXCfg* x_cfg, int32_t r_offset, int32_t val_type, const LightData* light_data);

// --- File streams: each used by one thread at a time. A status is 0, or the system's error number.
uint8_t nIsExists(const char* path);
uint8_t nIsCuboraChunkExist(const char* dirPath, int16_t dimensionType, int32_t x, int32_t y);
// Negative for a missing file.
int64_t nGetFileSize(const char* filename);
void* nCreateFileStream(uint32_t bufferSize);
void nFreeFileStream(void* stream);
int32_t nOpenFile(void* stream, const char* path, const char* mode);
int32_t nCloseFile(void* stream);
ResultPair nReadData(void* stream, void* buffer, uint32_t size);
ResultPair nWriteData(void* stream, const void* buffer, uint32_t size);
ResultPair nGetStreamPos(void* stream);
int32_t nSetStreamPos(void* stream, int64_t pos, uint8_t seekType);
int32_t nFlush(void* stream);
ResultPair nFeof(void* stream);
int32_t nDeleteFile(const char* path);

}  // extern "C"
#pragma GCC visibility pop

}  // namespace Vantor::NativePlugin
