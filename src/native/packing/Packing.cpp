/*
 * Packs an array of cells into a framed form and takes it out again, for block data and for single
 * bytes, which differ only in the cell type given to the templates. The four public functions
 * apply the caller's offsets and hand on to Pack or Unpack, which run a coder built in the
 * caller's work buffer, or copy the bytes when coding isn't possible. The unpacked length isn't
 * written down: the caller must pass the same one when unpacking.
 */
#include "native/NativePlugin.h"
#include "native/packing/CellCoder.h"
#include "native/packing/CheckNumber.h"

// Packed data: how it is packed (one byte), a check number over what follows (four bytes), the data. Who doesn't know
// this form hands on the bare bytes.
namespace Vantor::NativePlugin {

namespace {

enum Method : uint8_t { Stored = 0, Coded = 1 };
constexpr uint32_t HeaderSize = PackedCapacity(0);
static_assert(HeaderSize == 5);
constexpr size_t WorkSize = 262'144;

// Moves up to the coder's alignment within the buffer; the assertion keeps room for that shift, so
// the buffer must have WorkSize bytes whatever the length of the data.
template <typename Cell>
CellCoder<Cell>& MakeCoder(uint8_t* workBuffer) {
    void* place = workBuffer;
    size_t space = WorkSize;
    static_assert(sizeof(CellCoder<Cell>) + alignof(CellCoder<Cell>) <= WorkSize);
    return *new (std::align(alignof(CellCoder<Cell>), sizeof(CellCoder<Cell>), place, space)) CellCoder<Cell>();
}

// The coder takes whole rows only, so an empty, uneven or too long input is stored instead.
template <typename Cell>
bool IsCodable(uint32_t length) {
    return length > 0 && length % (sizeof(Cell) * CellCoder<Cell>::RowCells) == 0 &&
           length / sizeof(Cell) <= CellCoder<Cell>::MostCells;
}

template <typename Cell>
uint32_t Pack(const uint8_t* source, uint8_t* destination, uint32_t length, uint8_t* workBuffer) {
    uint8_t* data = destination + HeaderSize;
    uint32_t size = 0;
    if (workBuffer && IsCodable<Cell>(length)) {
        // The writer may use no more than the plain data would take, and the same Code call serves
        // writing here and reading in Unpack, hence the cast from const.
        BitWriter writer(data, data + length);
        auto* cells = const_cast<Cell*>(reinterpret_cast<const Cell*>(source));
        if (MakeCoder<Cell>(workBuffer).Code(writer, cells, int(length / sizeof(Cell)))) size = writer.Finish();
    }
    // A size of zero means that coding wasn't tried or failed.
    destination[0] = size ? Coded : Stored;
    if (!size && length) std::memcpy(data, source, size = length);
    uint32_t check = CheckNumber(data, size, length);
    std::memcpy(destination + 1, &check, sizeof check);
    return HeaderSize + size;
}

// Gives 0, or a negative number that tells which step refused the data.
template <typename Cell>
int32_t Unpack(const uint8_t* source, uint32_t sourceSize, uint8_t* destination, uint32_t length, uint8_t* workBuffer) {
    if (sourceSize < HeaderSize) return -1;
    const uint8_t* data = source + HeaderSize;
    uint32_t size = sourceSize - HeaderSize, check;
    std::memcpy(&check, source + 1, sizeof check);
    if (check != CheckNumber(data, size, length)) {
        // Bytes without this form are accepted only at exactly the wanted length: 4096 bare bytes
        // for a length of 4096 are copied, 4095 give -2.
        if (sourceSize != length) return -2;
        std::memcpy(destination, source, length);
        return 0;
    }
    if (source[0] == Stored) {
        if (size != length) return -3;
        if (size) std::memcpy(destination, data, size);
        return 0;
    }
    if (source[0] != Coded || !workBuffer || !IsCodable<Cell>(length)) return -4;
    BitReader reader(data, data + size);
    auto* cells = reinterpret_cast<Cell*>(destination);
    return MakeCoder<Cell>(workBuffer).Code(reader, cells, int(length / sizeof(Cell))) ? 0 : -5;
}

}  // namespace

uint32_t PackBlockData(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                       uint32_t length, uint8_t* workBuffer) {
    return Pack<RawCell<8>>(source + sourceOffset, destination + destOffset, length, workBuffer);
}

uint32_t PackBytes(const uint8_t* source, int32_t sourceOffset, uint8_t* destination, int32_t destOffset,
                   uint32_t length, uint8_t* workBuffer) {
    return Pack<RawCell<1>>(source + sourceOffset, destination + destOffset, length, workBuffer);
}

int32_t UnpackBlockData(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                        int32_t destOffset, uint32_t destSize, uint8_t* workBuffer) {
    return Unpack<RawCell<8>>(source + sourceOffset, sourceSize, destination + destOffset, destSize, workBuffer);
}

int32_t UnpackBytes(const uint8_t* source, int32_t sourceOffset, uint32_t sourceSize, uint8_t* destination,
                    int32_t destOffset, uint32_t destSize, uint8_t* workBuffer) {
    return Unpack<RawCell<1>>(source + sourceOffset, sourceSize, destination + destOffset, destSize, workBuffer);
}

}  // namespace Vantor::NativePlugin
