#pragma once
#include <optional>
#include <span>
#include <vector>

#include "native/NativePlugin.h"

namespace Vantor::Cubora {

// The content of an older chunk file: typed records, coded by the world library.
class ChunkStore {
public:
    using Bytes = std::vector<uint8_t>;

    enum Type : int32_t {
        Header = 0,
        Biomes = 1,
        Heights = 2,
        // Of six bytes each.
        NarrowCells = 3,
        Light = 4,
        DroppedItem = 5,
        Entity = 6,
        TileEntity = 7,
        Cells = 100,
        Generation = 101,
        MainBiome = 102,
        HeightsAreValid = 103,
    };

    // An empty one, to be written.
    ChunkStore();
    // Of a file's bytes; what is no store has a negative Result and no records.
    explicit ChunkStore(std::span<const uint8_t> file);
    ChunkStore(const ChunkStore&) = delete;
    ChunkStore& operator=(const ChunkStore&) = delete;

    int32_t Result() const { return _result; }
    // The next record of a type, until Next is called again. Throws for one that can't be unpacked.
    std::optional<std::span<const uint8_t>> Next(Type type);

    void Add(Type type, std::span<const uint8_t> record);
    // For the library's other coders.
    NativePlugin::StoreXCfg* Coder() { return &_coder; }
    // The file's bytes. Throws when the records don't fit one.
    Bytes Close();

private:
    Bytes _buffer = Bytes(NativePlugin::StoreCapacity), _record;
    NativePlugin::StoreXCfg _coder{.store_ptr = _buffer.data()};
    int32_t _result = -1;
};

}  // namespace Vantor::Cubora
