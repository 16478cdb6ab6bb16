/*
 * Keeps one store file in memory and lets the world library code its records. To write, start an
 * empty store, add records and call Close for the bytes; to read, construct it from a file's bytes
 * and call Next for a type until it returns nothing.
 */
#include "world/persistence/legacy/ChunkStore.h"

#include <algorithm>
#include <cerrno>

#include "shared/util/Errors.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// Room for one BlockData for each block of a chunk.
constexpr int32_t LongestStoreRecord = Chunk::BLOCKS_COUNT * sizeof(BlockData);
// Added to the type when light is asked for.
constexpr int32_t LightDecoding = 1 << 27;

}  // namespace

ChunkStore::ChunkStore() : _result(NativePlugin::OpenStore(&_coder, nullptr)) {}

ChunkStore::ChunkStore(std::span<const uint8_t> file) : _record(LongestStoreRecord) {
    // Leaves the result at -1, so Next returns nothing without calling the library.
    if (file.empty() || file.size() > _buffer.size()) return;
    std::ranges::copy(file, _buffer.begin());
    _coder.store_size = int32_t(file.size());
    _result = NativePlugin::OpenStore(&_coder, nullptr);
}

std::optional<std::span<const uint8_t>> ChunkStore::Next(Type type) {
    if (_result < 0) return {};
    const int32_t size = NativePlugin::DecodeData(&_coder, _record.data(), int32_t(_record.size()),
                                                  type == Light ? type | LightDecoding : type);
    // Only this code means that no record of the type is left; other negative sizes are damage.
    if (size == -ENOENT) return {};
    if (size < 0) throw FormatError("A record of type " + std::to_string(type) + " can't be unpacked");
    return std::span(_record).first(size_t(size));
}

void ChunkStore::Add(Type type, std::span<const uint8_t> record) {
    NativePlugin::CodeBlob(&_coder, record.data(), int32_t(record.size()), type);
}

ChunkStore::Bytes ChunkStore::Close() {
    if (NativePlugin::CloseStore(&_coder, nullptr) < 0) throw std::runtime_error("The records don't fit a store");
    return {_buffer.begin(), _buffer.begin() + _coder.store_size};
}

}  // namespace Vantor::Cubora
